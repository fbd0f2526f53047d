import { messageTexts } from '@/shared/messages/message-texts'
import type { ControllerMessage } from '@/shared/wire/messages'
import { state } from '@/store'
import { nameText, t, tr } from '@/texts'

/** What the controller means by a code, with "{}" for each argument. */
export const textOf = (code: number) => (state.data.ErrorInfo ?? messageTexts)[code]

/** The operator has used an input, and knows it. */
export const isExpected = ({ code }: ControllerMessage) => textOf(code) === 'IO trigger'

/** What a message says, in the operator's language. Its values too, unless a script has made them. */
export function messageText({ code, args }: ControllerMessage, isFromScript = false) {
  const text = textOf(code)
  if (!text) return `${code}:${t('Unknown error!')}`
  return tr(text, ...(isFromScript ? args : args.map(nameText)))
}
