/*
 * Starts a box for each test, 30 times as fast as real time, and talks to it as pages do: ask goes
 * to the log center's own port, backend to the general routes. The tests lean on the eleven
 * examples of a fresh box, whose ids run from 1 for the oldest to 11 for the newest. Since
 * reports, issues and copies finish on timers, results are polled.
 */
import { strFromU8, unzipSync } from 'fflate'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { PORTS } from '@/shared/wire/ports'
import { MsgTypeEnum } from '@/shared/wire/socket'
import { freeAddress } from '@test/helpers/address'
import { clientOf } from '@test/helpers/box-client'
import { startBox, type Box } from '../../box'

const address = await freeAddress()
let box: Box
beforeEach(async () => {
  box = await startBox({ address, pace: 30 })
})
// All tests share one address, so the box must be gone before the next one starts there.
afterEach(() => box.stop())

async function ask(path: string, data?: object) {
  const response = await fetch(`http://${address}:${PORTS.logCenter}/api/${path}`, {
    method: data ? 'POST' : 'GET',
    body: JSON.stringify(data),
    headers: { connection: 'close' },
  })
  return (await response.json()) as { Code: number; Data: any }
}
const backend = (method: string, path: string, data?: object) =>
  clientOf(box).call(method, `/api/report/${path}`, data)

/**
 * A valid order for the log of the last 5 minutes; a test overrides just the fields it cares
 * about.
 */
const create = (fields: object = {}) =>
  ask('report/create', {
    eventTime: '',
    source: 5,
    code: 140005,
    type: 'User Report',
    name: 'Other',
    info: '',
    description: '',
    logTime: 5,
    attchmentPaths: [],
    autoUpload: false,
    ...fields,
  })

test('a report holds the log of its period and what the box has stored for it, one at a time', async () => {
  box.log.pass('INFO', 'Long ago')
  // Moves the clock on by 10 minutes, so the first entry falls outside the 5 minutes and the
  // second inside.
  box.clock.offset = 600_000
  box.log.pass('INFO', 'Just now')
  // The index itself, a path that climbs out of the folder, and a number that was never stored.
  for (const foreign of ['/index.json', '/attachments/../../settings.json', '/attachments/9.json'])
    expect((await create({ attchmentPaths: [foreign] })).Code, foreign).toBe(-1)

  const { data: stored } = await backend('POST', 'assemble-attachment', { jsonStr: '{"a":1}' })
  // Keeps the report unfinished, so that the second order meets a busy log center and delete-all
  // has to spare it.
  box.switches.holdLogCenter(true)
  const { Id } = (await create({ attchmentPaths: [stored], autoUpload: true })).Data
  expect((await create()).Code).toBe(3002)
  await ask('report/delete-all', {})
  expect(box.eventReports.all.map(({ record }) => record.Id)).toEqual([Id])

  box.switches.holdLogCenter(false)
  const issue = async () => (await ask(`issue/query-issue-by-id?id=${Id}`)).Data
  // The examples have used the issue numbers 101 and 102.
  await expect.poll(issue).toMatchObject({ Status: 4, Iid: 103 })
  const files = unzipSync(box.eventReports.archiveOf(box.eventReports.find(Id)))
  // The stored address loses its leading slash inside the zip, and attachments are written ahead
  // of the report and the log.
  expect(Object.keys(files)).toEqual([stored.slice(1), 'report.json', 'log.txt'])
  expect(strFromU8(files['log.txt'])).toContain('Just now')
  expect(strFromU8(files['log.txt'])).not.toContain('Long ago')
  // Report 1 was an example, and delete-all has removed it.
  expect((await ask('report/query-report-by-id?id=1')).Code).toBe(3001)
})

test('a collision makes a report and alerts the page; a restart fails it and keeps the others', async () => {
  const page = await clientOf(box).connect()
  // Without this the report could be finished before the restart.
  box.switches.holdLogCenter(true)
  box.reports.send(30014, 'ERROR', 'Safety', 4)
  const { code, args } = await page.hear(MsgTypeEnum.ALERT_MSG)
  expect(code).toBe(7)
  await ask('report/update-description', { id: 1, description: 'Kept' })
  await box.restart()
  // A limit below 0 lists the newest first, so the collision comes at 0 and example 1 last. That
  // one is 28 days old and outlives the retention of 30 days.
  const { Data: reports } = await ask('report/query-report-list?limit=-3000&start=0')
  expect(reports[0]).toMatchObject({ Id: args[0], Args: '4', Status: 4 })
  expect(reports.at(-1).Description).toBe('Kept')
})

test('reports go when they are older than the settings allow, and the rules count what is left', async () => {
  const counts = async () =>
    (await backend('GET', 'export-rule')).data.map((rule: any) => rule.fileNumber)
  // Five finished examples are 6, 5, 4, 2 and 1.5 days old; two older ones count as having an
  // archive too, which makes 7.
  expect(await counts()).toEqual([7, 0, 2, 5])
  // Takes away all that is older than a week, so only the rule without a limit drops, from 7 to 5.
  await ask('setting/change', { ...box.settings.now.logCenter, FileMaxDay: 7 })
  expect(await counts()).toEqual([5, 0, 2, 5])
})

test('an export writes only a bare name, and only onto a mounted drive', async () => {
  // The newest example, which is finished and so can be packed.
  const { data: realFileName } = await backend('POST', 'compress-reports', { ids: [11] })
  await expect.poll(() => box.archives.percent(realFileName)).toBe(100)
  const start = async (outputName: string) =>
    (await backend('POST', 'export-reports', { realFileName, outputName, path: '/media/usb' })).code
  box.switches.plugDrive('USB', true) // not mounted yet
  expect(await start('a.zip')).not.toBe(200)
  box.switches.mountDrive('USB')
  expect(await start('../a.zip')).not.toBe(200)
  expect(await start('a.zip')).toBe(200)
  // The file appears in the last step: at pace 30 a tick brings 3000 of 5000 ms, so the second one
  // writes it.
  await expect.poll(() => box.usb.all[0].files.exists('/a.zip')).toBe(true)
})
