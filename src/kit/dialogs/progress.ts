import { shallowReactive } from 'vue'
import { writeLog } from '@/host/log'
import { Unanswered } from '@/shared/waiting/handled'
import { t } from '@/texts'
import { lateDialog } from '../fetch-ahead'
import { openDialog } from './open'

const ProgressDialog = lateDialog(() => import('./ProgressDialog.vue'))

const SHOWN_AFTER = 200 // ms

export interface ProgressTexts {
  title: string
  failure: string
  /** For want of an answer, if it makes a difference whether it was done. */
  unanswered?: string
}

const loading = (): ProgressTexts => ({ title: t('File Load'), failure: t('File load failed') })
export const savingTexts = (): ProgressTexts => ({
  title: t('File save'),
  failure: t('File save failed'),
  unanswered: t('No answer has come. It may have been done all the same.'),
})

/** A failure that comes with its reason, in the operator's language. */
export class Failure extends Error {}

export interface Progress {
  hasFailed: boolean
  isUnanswered: boolean
  reason: string
}

/**
 * Covers the screen while a file is loaded or saved, unless that is quick. Gives what `work` gives, or `undefined`
 * after a failure: that stays on screen until the operator has read it.
 */
export async function showProgress<Result>(work: Promise<Result>, texts = loading()) {
  const progress = shallowReactive<Progress>({
    hasFailed: false,
    isUnanswered: false,
    reason: '',
  })
  const life = new AbortController()
  let isShown = false
  const show = () => {
    isShown = true
    void openDialog(ProgressDialog, { texts, progress }, { signal: life.signal })
  }
  const timer = setTimeout(show, SHOWN_AFTER)

  try {
    const result = await work
    life.abort()
    return result
  } catch (error) {
    const isTold = !(error instanceof Failure) // by whoever made the request
    if (isTold) writeLog(String(error), { level: 'ERROR', module: 'FILE' })
    else progress.reason = error.message
    progress.isUnanswered = error instanceof Unanswered
    progress.hasFailed = true
    if (!isShown && !isTold) show()
  } finally {
    clearTimeout(timer)
  }
}
