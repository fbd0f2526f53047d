/*
 * Drives the log center's export, download and report actions against a test box, and checks what
 * is left in the dialogs, the toasts and the store when the link or the whole connection goes away
 * midway. Every test gets a new box at the same address. The actions are started without being
 * awaited, so a test can step in while they run, and await them at the end to see that they really
 * finish.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { startBox, type Box } from '../../box/box'
import { dialogs } from '@/kit/dialogs/open'
import { passing } from '@/kit/toasts/passing'
import { beginConnection, endConnection } from '@/link/connection/connection'
import { createReport } from '@/screens/log-center/overlay/create-report'
import type { Delivery } from '@/screens/log-center/overlay/delivery'
import { downloadToPad } from '@/screens/log-center/overlay/download-to-pad'
import { exportToDrive } from '@/screens/log-center/overlay/export-to-drive'
import { EVENT_TYPES, PERIODS } from '@/screens/log-center/overlay/report-request'
import type { ControllerInfo } from '@/shared/robot/machine'
import { serveDownloads } from '@/shell/services/downloads'
import { dispatch, state } from '@/store'
import { emit } from '@/store/bus'
import { freeAddress } from '@test/helpers/address'

const address = await freeAddress()
let box: Box
serveDownloads()

beforeEach(async () => {
  box = await startBox({ address, pace: 100 })
  // Begun anew for each test, as ending the connection is itself one of the cuts that are tried.
  beginConnection({ ip: address } as ControllerInfo, 0)
  dispatch('ipConnect/backendIP', address)
  dispatch('ipConnect/backendWsRes', true)
})
afterEach(() => {
  endConnection()
  // Notices live outside the box, so those still showing would be counted by toasts() in the next
  // test.
  for (const notice of passing.values()) notice.close()
  box.stop()
})

const toasts = () => [...passing.values()].map(({ text }) => text)
const isShown = () => dialogs.value.length > 0
const loseLink = () => dispatch('ipConnect/backendWsRes', false)

/**
 * The answer has the code of a success but the same 40 percent each time, so the work neither ends
 * nor fails and a test can cut it at a known point.
 */
function standStill(path: string) {
  const data = { percent: 40, time: 9 }
  box.faults.calls[`/api/report/${path}`] = { refuse: { code: 200, message: '', data } }
}

/** Opens the entry's dialog and answers it. */
function start(entry: () => Promise<void>, choice: unknown) {
  // The dialog is already open when the call returns its promise, so it is the last in the list
  // and can be answered at once.
  const ended = entry()
  dialogs.value.at(-1)!.answer(choice)
  return ended
}
const startExport = () =>
  start(exportToDrive, { rule: 'All', drive: box.usb.entries[0], ejects: true })

// The box reports 40 in each row, but the store shows 1 while the box is still compressing. Only a
// link lost during the export itself is told as a failure; an ended connection is told in neither
// phase.
test.each([
  // what happens, while the box is at, the progress then, what is told
  [loseLink, 'compress-process', 1, []],
  [loseLink, 'export-progress', 40, ['Failed to export the file.']],
  [endConnection, 'compress-process', 1, []],
  [endConnection, 'export-progress', 40, []],
])(
  'an export that is cut short leaves no dialog and no progress (%#)',
  async (cut, path, percent, told) => {
    standStill(path)
    const ended = startExport()
    await expect.poll(() => state.logCenter.exportingUSBVal).toBe(percent)
    expect(isShown()).toBe(true)
    cut()
    await ended
    expect([isShown(), state.logCenter.exportingUSBVal, toasts()]).toEqual([false, 0, told])
    // The operator had chosen to eject the drive, but that must not happen after an export that
    // didn't finish.
    expect(box.usb.all[0].isMounted).toBe(true)
  },
)

test.each([loseLink, endConnection])(
  'a download that is cut short frees the tablet (%#)',
  async (cut) => {
    standStill('compress-process')
    const ended = start(downloadToPad, 'All')
    await expect.poll(() => state.logCenter.logDownloadingPadVal).toBe(1)
    cut()
    await ended
    const { isPadDownloading, logDownloadingPadVal } = state.logCenter
    expect([isShown(), isPadDownloading, logDownloadingPadVal]).toEqual([false, 0, 0])
  },
)

test('an export goes on when the operator is sent home, and after a failed look', async () => {
  box.faults.calls['/api/report/export-progress'] = { refuse: 1 }
  const ended = startExport()
  await expect.poll(() => dialogs.value[0]?.props).toHaveProperty('delivery')
  // Kept now because the dialog is about to close, and the name is needed to find the file on the
  // drive at the end.
  const { delivery } = dialogs.value[0].props as { delivery: Delivery }
  emit('clearLogViewEleDlg')
  expect(isShown()).toBe(false)
  // The refusal has to be seen before the calls are mended, or the test could pass without any
  // failed look.
  await expect.poll(() => toasts().join()).toContain('Refused')
  box.faults.mendCalls()
  await ended
  expect(toasts()).toContain('Log exported to USB drive')
  expect(box.usb.all[0].files.exists(`/${delivery.name}`)).toBe(true)
})

test.each([
  ['fails', () => box.switches.failNextReport(), () => box.switches.holdLogCenter(false)],
  ['loses its link', () => {}, loseLink],
])('a report that %s is told as failed, and frees the button', async (_, before, meanwhile) => {
  // Holds the report so that it is still being made when meanwhile runs. The first row then lets
  // it go on and fail; the second cuts the link while it is held.
  box.switches.holdLogCenter(true)
  before()
  const problem = { type: EVENT_TYPES[0], period: PERIODS[0], description: '', autoUpload: false }
  const ended = createReport(problem, new AbortController().signal, {
    whenSent() {},
    whenTaken() {},
  })
  await expect.poll(() => toasts().join()).toContain('New report generating')
  meanwhile()
  await ended
  // The whole list is compared, so the notice about generating must be gone as well.
  expect(toasts()).toEqual(['Failed to generate the report.'])
  expect(state.logCenter.logReportCreating).toBe(false)
})
