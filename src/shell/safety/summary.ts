import { openDialog } from '@/kit/dialogs/open'
import { lateDialog } from '@/kit/fetch-ahead'
import { dispatch } from '@/store'
import { t } from '@/texts'

const SafetySummary = lateDialog(() => import('./SafetySummary.vue'))

/** The safety settings in force, to be read. */
export const showSafety = () =>
  openDialog(SafetySummary, {
    source: 'inForce',
    buttons: { close: t('Close') },
    canClose: true,
  })

/** Those of a new installation, which took the place of the old ones. */
export const tellSafetyReset = () =>
  openDialog(SafetySummary, {
    source: 'edited',
    buttons: { ok: t('Confirm') },
    canClose: false,
  })

/** Whether the operator agrees to apply the edited ones. A change of mode that waited for that is dropped otherwise. */
export async function confirmSafety() {
  const answer = await openDialog<string>(SafetySummary, {
    source: 'edited',
    title: t('Please confirm changes to safety settings'),
    buttons: { cancel: t('Cancel'), confirm: t('Confirm') },
    canClose: false,
  })
  if (answer === 'confirm') return true
  dispatch('data/operationContinue', { saveFinished: false, action: '' })
  return false
}
