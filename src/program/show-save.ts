import { ask } from '@/kit/ask'
import { savingTexts, showProgress } from '@/kit/dialogs/progress'
import { t } from '@/texts'
import { RefusedPoses } from './open-document'

/** Shows how a save of the document goes on. Positions that the box refuses are left out, if the operator wants that. */
export async function showSave(save: () => Promise<unknown>) {
  for (;;) {
    const outcome = save().then(
      () => true,
      (error: unknown) => {
        if (error instanceof RefusedPoses) return error
        throw error
      },
    )
    const saved = await showProgress(outcome, savingTexts())
    if (!(saved instanceof RefusedPoses)) return !!saved
    if (!(await mayLeaveOut(saved.names))) return false
    saved.leaveOut()
  }
}

async function mayLeaveOut(names: string[]) {
  const answer = await ask({
    owner: 'program',
    title: t('Warning'),
    type: 'warning',
    text: t(
      'These positions can’t be saved, and would have to be taught again: %1. Save the program without them?',
      [...new Set(names)].join(', '),
    ),
    buttons: { cancel: t('Cancel'), save: t('Save without them') },
  })
  return answer === 'save'
}
