import { t } from '@/texts'
import type { DialogLook } from './dialogs/look'
import { openDialog, type Order } from './dialogs/open'
import StandardDialog from './dialogs/StandardDialog.vue'

export interface Question<Answer extends string = string> extends Pick<
  DialogLook<Answer>,
  'title' | 'text' | 'type' | 'countdown' | 'canClose' | 'isModal' | 'staysOnTop'
> {
  buttons: Record<Answer, string>
  /** What must only be read queues, what offers a choice stacks. */
  order?: Order
  /** Takes the question away when nobody wants to know any more. */
  signal?: AbortSignal
}

/**
 * Asks the operator: `(await ask({ text, buttons: { no: t('Cancel'), yes: t('OK') } })) === 'yes'`.
 * Without an answer it gives `undefined`.
 */
export function ask<Answer extends string>({ order, signal, ...question }: Question<Answer>) {
  const isNotice = Object.keys(question.buttons).length === 1 && !question.countdown
  return openDialog<Answer>(StandardDialog, question, {
    order: order ?? (isNotice ? 'queue' : 'stack'),
    signal,
  })
}

/** Tells something that must be read, and waits until it was. */
export const tell = (
  text: string,
  { title = t('Prompt'), button = t('OK'), type = 'warning' as Question['type'] } = {},
) => ask({ title, text, type, buttons: { ok: button } })
