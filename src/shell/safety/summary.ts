import { openDialog } from '@/kit/dialogs/open'
import { lateDialog } from '@/kit/fetch-ahead'
import { state } from '@/store'
import { t } from '@/texts'

const SafetySummary = lateDialog(() => import('./SafetySummary.vue'))

/** The safety settings in force, to be read. */
export const showSafety = () =>
  openDialog(SafetySummary, {
    source: 'inForce',
    title: `${t('Safety settings')} ${state.data.checkSum}`.trim(),
    buttons: { close: t('Close') },
    canClose: true,
  })

/** Shows the safety settings of a new installation, which took the place of the old ones. */
export const tellSafetyReset = () =>
  openDialog(SafetySummary, {
    source: 'edited',
    buttons: { ok: t('Confirm') },
    canClose: false,
  })

/** What the operator says to the edited ones. Nothing when the dialog was taken away. */
export const confirmSafety = () =>
  openDialog<'cancel' | 'confirm'>(
    SafetySummary,
    {
      source: 'edited',
      title: t('Please confirm changes to safety settings'),
      buttons: { cancel: t('Cancel'), confirm: t('Confirm') },
      canClose: false,
    },
    { owner: 'installation' },
  )
