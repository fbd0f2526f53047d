import { t } from '@/texts'
import type { DialogLook } from './dialogs/look'
import { openDialog, type Ending, type Order } from './dialogs/open'
import StandardDialog from './dialogs/StandardDialog.vue'
import type { Owner } from './owner'

export interface Question<Answer extends string = string>
  extends
    Ending,
    Pick<
      DialogLook<Answer>,
      'title' | 'text' | 'type' | 'hasMain' | 'countdown' | 'canClose' | 'isModal' | 'staysOnTop'
    > {
  buttons: Record<Answer, string>
  /** What must only be read queues, what offers a choice stacks. */
  order?: Order
}

/**
 * Asks the operator: `(await ask({ text, buttons: { no: t('Cancel'), yes: t('OK') } })) === 'yes'`.
 * Without an answer it gives `undefined`.
 */
export function ask<Answer extends string>({
  order,
  owner,
  signal,
  ...question
}: Question<Answer>) {
  const isNotice = Object.keys(question.buttons).length === 1 && !question.countdown
  return openDialog<Answer>(StandardDialog, question, {
    order: order ?? (isNotice ? 'queue' : 'stack'),
    owner,
    signal,
  })
}

/** Tells something that must be read, and waits until it was. */
export const tell = (
  text: string,
  {
    title = t('Prompt'),
    button = t('OK'),
    type = 'warning' as Question['type'],
    owner = undefined as Owner | undefined,
  } = {},
) => ask({ title, text, type, buttons: { ok: button }, owner })
