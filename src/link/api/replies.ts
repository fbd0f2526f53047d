import { tell } from '@/kit/ask'
import { toast } from '@/kit/toast'
import type { ApiReply } from '@/shared/wire/api'
import { dispatch, state } from '@/store'
import { emit } from '@/store/bus'
import { t } from '@/texts'
import { HttpError } from './http'

declare global {
  interface BusEvents {
    /** The control box has no robot for us: how many replies said so in a row. The shell leads home. */
    robotNotAvailable: number
  }
}

type Show = (reply: ApiReply) => void

/** What the backend says, in the language of the page. */
export const replyText = ({ message, message_cn }: Pick<ApiReply, 'message' | 'message_cn'>) =>
  (state.app.i18N === 'zh_CN' && message_cn) || message

const unexpected: Show = () =>
  void toast(t('Unexpected error in robot data access, please try again later'), 'error')
const notice: Show = (reply) => void toast(replyText(reply), 'error')
/** The box words it in two languages only. */
const outOfStep: Show = () =>
  void toast(t('The program data is out of step with the control box. Please try again.'), 'error')
const box =
  (type: 'error' | 'warning'): Show =>
  (reply) =>
    void tell(replyText(reply), { type })
const nameUsed: Show = () =>
  void tell(t('Current name is already in use, please choose another one'), {
    title: t('Name Already Used'),
    button: t('Confirm'),
    type: 'error',
  })

export type Layer = 'service' | 'request'

const REFUSALS: Record<number, Record<Layer, Show>> = {
  500: { service: unexpected, request: unexpected },
  5105: { service: nameUsed, request: notice },
  5106: { service: outOfStep, request: outOfStep },
  6010: { service: box('warning'), request: notice },
  60001: { service: box('error'), request: box('error') },
}

/** Without a text there is nothing to show. */
export function showRefusal(reply: ApiReply, layer: Layer = 'service') {
  if (reply.message) (REFUSALS[reply.code]?.[layer] ?? notice)(reply)
}

/** What went wrong on the way: the browser's own words are in one language. */
export function failureText(error: Error) {
  if (error instanceof HttpError) return t('Request failed with status code %1', error.status)
  return t(error.name === 'TimeoutError' ? 'Request timed out' : 'Network error')
}

export function showFailure(error: Error, layer: Layer) {
  const reply = error instanceof HttpError ? error.reply : undefined
  if (reply?.message) showRefusal(reply, layer)
  else toast(failureText(error), 'error')
}

/** The home screen warns of the first reply in a row that says so. */
export function countNotAvailable({ code }: ApiReply) {
  if (code !== 5404) return dispatch('data/req5404Count', 0)
  dispatch('data/req5404Count', state.data.req5404Count + 1)
  emit('robotNotAvailable', state.data.req5404Count)
}
