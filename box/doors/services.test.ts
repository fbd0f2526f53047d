/*
 * Plays pages and their HTTP calls against a running box: who is heard, who holds the box, how
 * programs are stored and run, and what a restart keeps. The tests share one box, and its state
 * carries over from one to the next. A page left connected would keep its place, so the tests that
 * connect end with the page gone.
 */
import { setTimeout as wait } from 'node:timers/promises'
import { afterAll, expect, test } from 'vitest'
import { RobotStatus } from '@/shared/robot/constants'
import { MsgTypeEnum, WsCloseCodeEnum } from '@/shared/wire/socket'
import { freeAddress } from '@test/helpers/address'
import { clientOf } from '@test/helpers/box-client'
import { powerUp } from '@test/helpers/power'
import { startBox } from '../box'

const box = await startBox({ address: await freeAddress(), pace: 20, restartTime: 50 })
const { call, connect } = clientOf(box)
afterAll(box.stop)

test('only pages of this machine are heard, and nonsense breaks nothing', async () => {
  const asked = (headers: object) => call('GET', '/api/health', undefined, headers)
  expect(await asked({ origin: 'http://localhost:4173' })).toMatchObject({ code: 200 })
  // `openServer` turns this away before any route is looked up, so there is a bare status and no
  // reply with a code.
  expect(await asked({ origin: 'http://elsewhere.example' })).toBe(403)
  expect(await asked({ 'sec-fetch-site': 'cross-site' })).toBe(403)
  // The body is broken JSON. Parsing fails while the route's argument is read, which still gives a
  // proper reply.
  expect(await call('POST', '/api/file/save', '{')).toMatchObject({ code: 500 })
  // A lone percent sign can't be decoded. That happens outside the part that makes replies, so the
  // connection breaks and the call rejects.
  await expect(call('GET', '/%')).rejects.toThrow()
  expect(await asked({})).toMatchObject({ code: 200 })
})

test('one page holds the box for as long as it answers; the others see who does', async () => {
  const page = await connect()
  const id = await page.hear(MsgTypeEnum.SEND_ID)
  const info = (query: string) => call('GET', `/api/settings/robot-name/info${query}`)
  expect(await info(`?id=${id}`)).toMatchObject({ data: { status: RobotStatus.CONNECTED } })
  expect(await info('')).toMatchObject({
    data: { status: RobotStatus.BUSY, occupiedIp: '127.0.0.1' },
  })
  // The first page still answers the link check that a newcomer sets off, so it keeps its place
  // and the newcomer is closed.
  expect(await (await connect()).closed).toBe(WsCloseCodeEnum.EXCEEDS_LIMIT)
  // From here the page no longer answers. The next connection finds that out in `makeRoom`, which
  // removes the silent page and gives its place away.
  page.fallSilent()
  const next = await connect()
  expect(await next.hear(MsgTypeEnum.SEND_ID)).not.toBe(id)
  await next.leave()
})

test('another device takes the box over, with consent or by force', async () => {
  const device = { deviceName: 'Tablet', appIp: '127.0.0.9', uuid: 'a' }
  let page = await connect()
  box.clients.requestTakeOver(device)
  expect(await page.hear(MsgTypeEnum.OCCUPIED_MESSAGE)).toEqual(device)
  // Consent comes as an HTTP call and not over the page's socket, which is then closed with the
  // code for an agreed takeover.
  await call('POST', '/api/robot/reply-occupied-request', { uuid: 'a', reply: true })
  expect(await page.closed).toBe(WsCloseCodeEnum.AGREE_OCCUPIED)

  page = await connect()
  box.clients.forceTakeOver(device)
  // The message is sent before the socket closes, so the page can still learn which device took
  // the box.
  expect(await page.hear(MsgTypeEnum.CONNECT_CLOSE)).toMatchObject({ deviceName: 'Tablet' })
  expect(await page.closed).toBe(WsCloseCodeEnum.FORCE_KICKED)
})

test('a program is opened, run, saved and uploaded as a document and as a tree', async () => {
  await powerUp(box)
  const { data: tree } = await call('GET', '/api/program-v2/all-program')
  expect(tree).toMatchObject({ name: 'pick-and-place', saveProgramStatus: true })
  const main = tree.children.find(({ id }: { id: string }) => id === tree.mainNodeId)
  expect(main.programNode.startWaypoint.value).toBe('#IGNORE')

  const { data: script } = await call('POST', '/api/program-v2/generate-script', {
    fileName: tree.name,
  })
  // Each label in the script carries a line number and a title. Asking for the node at that line
  // has to give the same title, which ties the script to the tree.
  for (const [, line, title] of script.matchAll(/setLabel\((\d+), "(.*)"\)/g)) {
    const node = await call('GET', `/api/program-v2/query-node-by-line-number?lineNumber=${line}`)
    expect(node.data.title).toBe(title)
  }
  expect(await call('POST', '/api/program-v2/execute-script', {})).toMatchObject({ data: true })
  expect(box.program.state).toBe('Running')
  box.program.abort()

  const file = { name: 'ask-first', type: 'PROGRAM' }
  const { data: loaded } = await call('POST', '/api/file/load', file)
  loaded.VuroProgram.Nodes[0].title = 'Changed'
  // The dot in `copy.v2` tests that the end of a name isn't cut off as if it were a file suffix.
  const copy = { ...file, name: 'copy.v2', program: { VuroProgram: loaded.VuroProgram } }
  await call('POST', '/api/file/save', copy)
  // `toMatchObject` compares the length of arrays, so the empty object also demands a second node
  // and no third.
  expect(await call('POST', '/api/file/load', { ...file, name: 'copy.v2' })).toMatchObject({
    data: {
      fileName: 'copy.v2',
      VuroProgram: { name: 'copy.v2', Nodes: [{ title: 'Changed' }, {}] },
    },
  })

  const form = new FormData()
  // The file is called `sent.pro` and the `name` field says `sent`. The reply gives the suffix
  // apart from the name, while the load below asks for both together.
  form.set('file', new File([JSON.stringify({ VuroProgram: loaded.VuroProgram })], 'sent.pro'))
  form.set('name', 'sent')
  form.set('type', 'PROGRAM')
  expect(await call('POST', '/api/file/simple-upload', form)).toMatchObject({
    data: { fileName: 'sent', fileSuffix: '.pro', relativePath: '/' },
  })
  expect(await call('POST', '/api/program-v2/load', { name: 'sent.pro', path: '/' })).toMatchObject(
    {
      data: { name: 'sent' },
    },
  )
})

test('after a restart it is a new start, with all that was saved', async () => {
  // Copied out now because the same `box` object lives through the restart and gets new values.
  const { serverId, startedAt } = box
  const crc = (fileName: string) => call('POST', '/api/installation/safety/check-crc', { fileName })
  const { safety } = box.installation.data
  // Changes the safety settings in memory only. The check therefore fails for `MEMORY` but still
  // holds for `default.ins`.
  box.installation.set({ safety: { ...safety, safetyHome: [0, 0, 0, 0, 0, 0] } })
  expect(await crc('MEMORY')).toMatchObject({ data: false })
  expect(await crc('default.ins')).toMatchObject({ data: true })
  await call('PATCH', '/api/settings/preferences/language', { lang: 'ko' })

  await call('GET', '/api/settings/preferences/reboot')
  // Waits for the port to close first. Waiting for an open `sdk` alone could end at once, before
  // the restart has begun.
  while (box.isOpen('http')) await wait(5)
  await expect(call('GET', '/api/health')).rejects.toThrow()
  while (!box.isOpen('sdk')) await wait(5)

  expect(box.serverId).not.toBe(serverId)
  expect(box.startedAt).toBeGreaterThan(startedAt)
  // Memory passes the check again, so the unsaved safety home is gone, while the language set
  // above has stayed.
  expect(await crc('MEMORY')).toMatchObject({ data: true })
  expect(await call('GET', '/api/settings/preferences/language')).toMatchObject({
    data: { lang: 'ko' },
  })
})
