import { t } from '@/texts'
import { ask } from './ask'
import type { Ending } from './dialogs/open'

/** Before something closes in which the operator has typed or taught what would take him minutes to do again. */
export async function mayDiscard(ending: Ending = {}) {
  const buttons = { cancel: t('Cancel'), discard: t('Discard') }
  const question = { title: t('Discard changes?'), type: 'warning', buttons, ...ending } as const
  return (await ask(question)) === 'discard'
}
