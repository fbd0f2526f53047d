import { once } from 'node:events'
import { createConnection, createServer, type Socket } from 'node:net'
import type { Box, BoxOptions } from '@box/box'
import { PORTS } from '@/shared/wire/ports'
import { freeAddress } from './address'
import { openStart, untilConnected } from './browser'
import { openHost } from './host'

const { rpc, topics, script, ...others } = PORTS
const LINKS = { backend: Object.values(others), controller: [rpc, topics, script] }
type Link = keyof typeof LINKS
const ALL = Object.keys(LINKS) as Link[]

/**
 * Leads from an address of its own to a box. Like a radio out of reach, it can fall silent and close nothing, and all
 * can take `delay` ms on its way.
 */
export async function cableTo(box: Box, { delay = 0 } = {}) {
  const address = await freeAddress()
  const silent = new Set<Link>()
  const ends: Record<Link, Set<Socket>> = { backend: new Set(), controller: new Set() }
  const all = new Set<Socket>()

  const later = (act: () => unknown) => (delay ? setTimeout(act, delay) : act())

  /** What comes in at one end leaves by the other. */
  function lead(link: Link, from: Socket, to: Socket) {
    all.add(from)
    ends[link].add(from)
    from.on('data', (data) => later(() => to.writable && to.write(data)))
    from.on('error', () => to.destroy())
    from.on('close', () => {
      all.delete(from)
      ends[link].delete(from)
      later(() => to.destroy())
    })
    if (silent.has(link)) from.pause()
  }

  const servers = ALL.flatMap((link) =>
    LINKS[link].map((port) =>
      createServer((near) => {
        const far = createConnection(port, box.options.address)
        lead(link, near, far)
        lead(link, far, near)
      }).listen(port, address),
    ),
  )
  await Promise.all(servers.map((server) => once(server, 'listening')))

  return {
    address,
    silence(...links: Link[]) {
      for (const link of links.length ? links : ALL) {
        silent.add(link)
        for (const end of ends[link]) end.pause()
      }
    },
    /** What was on its way arrives late. */
    speak(...links: Link[]) {
      for (const link of links.length ? links : ALL) {
        silent.delete(link)
        for (const end of ends[link]) end.resume()
      }
    },
    /** Only new connections work: those of before stay silent for good. */
    speakAnew(...links: Link[]) {
      for (const link of links.length ? links : ALL) {
        silent.delete(link)
        ends[link].clear()
      }
    },
    close() {
      for (const server of servers) server.close()
      for (const end of all) end.destroy()
    },
  }
}

async function connectPage({ page }: Awaited<ReturnType<typeof openStart>>, address: string) {
  await page.evaluate((ip) => (localStorage.prveInputControlBoxIp = ip), address)
  await page.reload()
  await page.getByRole('dialog').getByRole('button', { name: 'Connect', exact: true }).tap()
  return page
}

/** Who holds the links: the page itself, or a host that reports on them in one of these ways. */
export const HOLDERS = ['page', 'each second', 'changes'] as const
type Holder = (typeof HOLDERS)[number]

/** The built page, connected to its box by such a cable. */
export async function openByCable(
  options: Partial<BoxOptions> = {},
  how: { delay?: number; holder?: Holder } = {},
) {
  const { holder = 'page' } = how
  // A box may take a while to miss a link of the host's that has died.
  const open = await openStart({ clientLimit: holder === 'page' ? 1 : 2, ...options })
  const cable = await cableTo(open.box, how)
  const { address } = cable
  const page =
    holder === 'page'
      ? await connectPage(open, address)
      : await openHost(open, { sdkType: 'nativeSdk' }, { address, reports: holder })
  await untilConnected(page)
  return {
    ...open,
    page,
    cable,
    async close() {
      cable.close()
      await open.close()
    },
  }
}
