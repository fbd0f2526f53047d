import { FolderInUse } from './backend/folder'
import { startBox, type BoxOptions } from './box'
import { reportFailure } from './timers'

const BUSY = ['EADDRINUSE', 'EADDRNOTAVAIL']

/**
 * A box that ends with this process, at the first of these addresses that has its ports free. If another process runs
 * the one of its folder, it only says where.
 */
export async function runBox(addresses: string[], options: Partial<BoxOptions> = {}) {
  let taken: number | undefined
  for (const address of addresses) {
    try {
      const box = await startBox({ ...options, address })
      process.once('exit', box.stop)
      process.on('unhandledRejection', reportFailure)
      for (const signal of ['SIGINT', 'SIGTERM']) process.once(signal, () => process.exit())
      return console.log(`${box.options.name} on ${address}`)
    } catch (error) {
      if (error instanceof FolderInUse) return console.log(error.message)
      const { code, port } = error as { code?: string; port?: number }
      if (!BUSY.includes(code!)) throw error
      taken ??= port
    }
  }
  const place = addresses.length > 1 ? 'every loopback address' : addresses[0]
  console.error(`The simulated control box needs port ${taken}, which is taken on ${place}.`)
  process.exit(1)
}
