import { shallowReactive } from 'vue'
import { tell } from '@/kit/ask'
import { openDialog } from '@/kit/dialogs/open'
import type { AskOptions } from '@/link/api/options'
import { followWork } from '@/link/api/work'
import { currentArm } from '@/link/connection/connection'
import { Handled, isHandled, Unanswered } from '@/shared/waiting/handled'
import { pause } from '@/shared/waiting/pause'
import type { JobProgress } from '@/shared/wire/update'
import { t } from '@/texts'
import JobDialog from './JobDialog.vue'
import { linesOf } from './messages'

const STALLED_AFTER = 60 // looks without progress, one a second

export interface Job {
  /** Firmware can't be left while it gets on. */
  kind: 'download' | 'install' | 'firmware'
  start(): Promise<unknown>
  look(options: AskOptions): Promise<JobProgress>
  translate?(line: string): string
}

export interface JobView {
  kind: Job['kind']
  state: 'running' | 'failed' | 'finished'
  percent: number
  message: string
  isStalled: boolean
}

/**
 * Starts work of the box and shows how it goes. `isDone` is false after a failure and after Exit; `closed` waits
 * until the dialog is gone.
 */
export function showJob(job: Job) {
  const view = shallowReactive<JobView>({
    kind: job.kind,
    state: 'running',
    percent: 0,
    message: '',
    isStalled: false,
  })
  const life = new AbortController()
  const close = () => life.abort(new Handled('The dialog was closed'))
  const signal = AbortSignal.any([life.signal, currentArm().signal])
  const closed = openDialog(JobDialog, { view }, { signal }).then(close)

  const isDone = follow(job, view, signal)
    .catch((error) => {
      if (!isHandled(error)) throw error
      return false
    })
    .then((hasSucceeded) => {
      Object.assign(view, hasSucceeded ? { state: 'finished', percent: 100 } : { state: 'failed' })
      return hasSucceeded
    })
  return { isDone, closed, close }
}

async function follow(job: Job, view: JobView, signal: AbortSignal) {
  let looksInVain = 0
  let hasFailed = false

  function note(percent: number) {
    looksInVain = percent === view.percent ? looksInVain + 1 : 0
    view.percent = percent
    if (job.kind !== 'firmware' || looksInVain < STALLED_AFTER || view.isStalled) return
    view.isStalled = true
    void tell(t('Firmware update may fail. Please try again.'), {
      title: t('Update Warning'),
      button: t('Confirm'),
    })
  }

  async function look() {
    const told = await job.look({ signal, silent: true }).catch(() => undefined)
    signal.throwIfAborted()
    const { status = 1, number = view.percent, endTag, msg } = told ?? {}
    if (msg)
      view.message = linesOf(msg)
        .map(job.translate ?? String)
        .join('\n')
    hasFailed = status !== 1 && status !== true
    if (hasFailed) return -1
    if (job.kind === 'download' ? number >= 100 : endTag) return 100
    note(number)
    return 0
  }

  // Without an answer or a link nothing has failed yet: the box goes on, and must not be switched off.
  await job.start().catch((error) => {
    if (!(error instanceof Unanswered)) throw error
  })
  while (!(await followWork(look, signal))) {
    if (hasFailed) return false
    await pause(1000, signal)
    note(view.percent)
  }
  return true
}
