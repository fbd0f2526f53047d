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
export const inLanguage = ({ message, message_cn }: Pick<ApiReply, 'message' | 'message_cn'>) =>
  (state.app.i18N === 'zh_CN' && message_cn) || message

const unexpected: Show = () =>
  void toast(t('Unexpected error in robot data access, please try again later'), 'error')
const notice: Show = (reply) =>
  reply.message ? void toast(inLanguage(reply), 'error') : unexpected(reply)
const chineseNotice: Show = ({ message, message_cn }) => void toast(message_cn || message, 'error')
const box =
  (type: 'error' | 'warning'): Show =>
  (reply) =>
    void tell(inLanguage(reply), { type })
const nameUsed: Show = () =>
  void tell(t('Current name is already in use, please choose another one'), {
    title: t('Name Already Used'),
    button: t('Confirm'),
    type: 'error',
  })
const nothing: Show = () => {}

/** Who gets the reply: `$service`, or `$request` with the data or with the whole reply. */
export type Layer = 'service' | 'request' | 'whole'

const REFUSALS: Record<number, Record<Layer, Show>> = {
  500: { service: unexpected, request: unexpected, whole: unexpected },
  5105: { service: nameUsed, request: notice, whole: notice },
  5106: { service: chineseNotice, request: notice, whole: notice },
  6010: { service: box('warning'), request: notice, whole: notice },
  60001: { service: box('error'), request: box('error'), whole: nothing },
}

/** Without a text there is something to show only for who gets the whole reply. */
export function showRefusal(reply: ApiReply, layer: Layer) {
  if (reply.message || layer === 'whole') (REFUSALS[reply.code]?.[layer] ?? notice)(reply)
}

/** What went wrong on the way. Without a word of the backend about it, `$request` is silent. */
export function showFailure(error: Error, layer: Layer) {
  const { status, reply } = error instanceof HttpError ? error : {}
  if (reply?.message) return showRefusal(reply, layer)
  if (layer !== 'service') return
  const isLate = error.name === 'TimeoutError'
  const text = status
    ? t('Request failed with status code %1', status)
    : t(isLate ? 'Request timed out' : 'Network error')
  toast(text, 'error')
}

/** The home screen warns of the first reply in a row that says so. */
export function countNotAvailable({ code }: ApiReply, layer: Layer) {
  if (code === 5404) {
    dispatch('data/req5404Count', state.data.req5404Count + 1)
    emit('robotNotAvailable', state.data.req5404Count)
  } else if (layer !== 'service') {
    dispatch('data/req5404Count', 0)
  }
}
