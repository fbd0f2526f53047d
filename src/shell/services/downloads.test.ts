/*
 * Sends download steps over the bus to the real handlers and compares the toasts that they raise.
 * The toast is a mock that returns a mock closer, so the tests see both what was shown and when
 * the standing warning was taken away.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { toast } from '@/kit/toast'
import type { DownloadStep, DownloadTask, DownloadTaskConfig } from '@/link/transfer/downloads'
import { emit } from '@/store/bus'
import { serveDownloads } from './downloads'

vi.mock('@/link/carriers', () => import('@test/helpers/fake-robot'))
/**
 * Hoisted because vitest moves the mock factory below above the imports, where an ordinary
 * constant would not exist yet.
 */
const closeWarning = vi.hoisted(() => vi.fn())
vi.mock('@/kit/toast', () => ({ toast: vi.fn(() => closeWarning) }))
serveDownloads()

const taskOf = (config: DownloadTaskConfig, outputName = '') =>
  ({ config, data: { outputName, outputFileName: '' }, errorHandled: false }) as DownloadTask
const told = () => vi.mocked(toast).mock.calls.map(([text, type]) => [text, type])
/**
 * The steps share one task object, so a failure that was marked as told in one step is still
 * marked in the next.
 */
const tell = (task: DownloadTask, ...steps: DownloadStep[]) => {
  for (const step of steps) emit('download', { step, task })
}
beforeEach(() => vi.clearAllMocks())

test('a task that fails in more than one way is told once, a cancelled one each time', () => {
  tell(taskOf({}), 'downloadError', 'taskError')
  expect(told()).toEqual([['Task failed: Download task', 'error']])
  vi.clearAllMocks()
  tell(taskOf({}, 'a.zip'), 'taskCancelled', 'taskCancelled')
  expect(told()).toEqual(Array(2).fill(['Task cancelled: a.zip', 'warning']))
})

test.each([
  ['Could not save %1!', 'a.zip', 'Could not save a.zip!'],
  ['Could not save', 'a.zip', 'a.zip Could not save'],
  ['Could not save', '', 'Could not save'],
])('"%s" for "%s"', (text, name, wanted) => {
  tell(taskOf({ downloadErrorMsgData: { text } }, name), 'downloadError')
  expect(told()).toEqual([[wanted, 'error']])
})

test('a notification takes the place of a message; the warning to stay ends with the download', () => {
  const config = { downloadNotifyData: {}, downloadSuccMsgData: {} }
  tell(taskOf(config), 'androidDownloadStart')
  expect(vi.mocked(toast).mock.calls[0][2]).toBe(0)
  expect(closeWarning).not.toHaveBeenCalled()
  tell(taskOf(config), 'downloadComplete')
  // One call of the closer, and still one toast: the warning from the start. Completion raised a
  // notification, so the success message was skipped although it was configured.
  expect([closeWarning.mock.calls.length, told().length]).toEqual([1, 1])
})
