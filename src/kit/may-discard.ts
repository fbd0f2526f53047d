import { t } from '@/texts'
import { ask, type Question } from './ask'

/** Before something closes in which the operator has typed or taught what would take him minutes to do again. */
export async function mayDiscard({
  title = t('Discard changes?'),
  button = t('Discard'),
  ...question
}: Pick<Question, 'title' | 'text' | 'owner' | 'signal'> & { button?: string } = {}) {
  const buttons = { cancel: t('Cancel'), discard: button }
  return (await ask({ title, type: 'warning', buttons, ...question })) === 'discard'
}
