import type { JobProgress } from '@/shared/wire/update'
import type { Box } from '../../box'
import { Refusal } from '../../doors/refusal'

export type JobTrouble = 'fails' | 'standsStill'

export const JOB_FAILURES = {
  damaged: 'The package is damaged',
  brokenOff: 'The operation was broken off',
}

const DURATION = 4000 // ms
const STEP = 5 // %
const VERIFIED_AT = 20 // %
const TROUBLE_AT = 40 // %

export interface Work {
  name: string
  /** Otherwise it installs the package. */
  isDownload?: boolean
  /** False: it fails while its package is verified. */
  isSound?: boolean
  message?(percent: number): string
  /** Words the reason of a failure. */
  say?(text: string): string
  done(): void
  failed?(): void
}

/** One download, installation or firmware update at a time. */
export class Jobs {
  private last?: { work: Work; percent: number; failure?: string; isOver: boolean }
  private stop = () => {}

  constructor(private box: Box) {}

  begin(work: Work) {
    const { timers, options, updates } = this.box
    // What stands still gives way: trying again is all that the operator can do about it.
    if (this.last?.isOver === false && updates.trouble !== 'standsStill')
      throw new Refusal(6010, 'Another update is under way', '正在进行其他更新')
    this.stop()
    const job: Jobs['last'] & {} = (this.last = { work, percent: 0, isOver: false })
    const end = (failure?: string) => {
      this.stop()
      Object.assign(job, { failure, isOver: true })
      if (failure) work.failed?.()
      else work.done()
    }
    this.stop = timers.every((DURATION * STEP) / 100 / options.pace, () => {
      const trouble = job.percent >= TROUBLE_AT && updates.trouble
      if (work.isSound === false && job.percent >= VERIFIED_AT) return end(JOB_FAILURES.damaged)
      if (trouble === 'fails') return end(JOB_FAILURES.brokenOff)
      if (trouble !== 'standsStill') job.percent += STEP
      if (job.percent === 100) end()
    })
    return true
  }

  cancel(name: string) {
    if (this.last?.work.name !== name) return
    this.stop()
    this.last = undefined
  }

  progress(name: string, { isDownload = false } = {}): JobProgress {
    const { last } = this
    if (last?.work.name !== name || !!last.work.isDownload !== isDownload)
      return { status: 0, number: 0, endTag: false, msg: '' }
    const { work, percent, failure } = last
    const msg = [work.message?.(percent), failure && (work.say?.(failure) ?? failure)]
      .filter(Boolean)
      .join('<br>')
    return { status: failure ? 0 : 1, number: percent, endTag: percent === 100, msg }
  }
}

/** What the backend says while it installs a package. */
export const installMessage = (percent: number) =>
  percent <= VERIFIED_AT
    ? `Verifying ${Math.round((100 * percent) / VERIFIED_AT)}%`
    : `Uncompressing ${Math.round((100 * (percent - VERIFIED_AT)) / (100 - VERIFIED_AT))}%`
