import { ask } from '../kit/ask'
import { toast } from '../kit/toast'
import type { ApiReply } from '../shared/wire/api'
import { dispatch, state } from '../store'
import { emit } from '../store/bus'
import { t } from '../texts'
import { HttpError } from './http'

declare global {
  interface BusEvents {
    /** The control box has no robot for us: how many replies said so in a row. The shell leads home. */
    robotNotAvailable: number
  }
}

type Show = (reply: ApiReply) => void

const inLanguage = ({ message, message_cn }: ApiReply) =>
  (state.app.i18N === 'zh_CN' && message_cn) || message

const notice: Show = (reply) => void toast(inLanguage(reply), 'error')
const chineseNotice: Show = ({ message, message_cn }) => void toast(message_cn || message, 'error')
const unexpected: Show = () =>
  void toast(t('Unexpected error in robot data access, please try again later'), 'error')
const box =
  (type: 'error' | 'warning'): Show =>
  (reply) =>
    void ask({ title: t('Prompt'), text: inLanguage(reply), type, buttons: { ok: t('OK') } })
const nameUsed: Show = () =>
  void ask({
    title: t('Name Already Used'),
    text: t('Current name is already in use, please choose another one'),
    type: 'error',
    buttons: { ok: t('Confirm') },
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

/** One without a text says nothing. */
export function showRefusal(reply: ApiReply, layer: Layer) {
  if (reply.message) (REFUSALS[reply.code]?.[layer] ?? notice)(reply)
}

/** What went wrong on the way. `$request` shows only what the backend says about it. */
export function showFailure(error: unknown, layer: Layer) {
  const status = error instanceof HttpError && error.status
  if (error instanceof HttpError && error.reply?.message) showRefusal(error.reply, layer)
  else if (layer !== 'service') return
  else if (status) toast(t('Request failed with status code %1', status), 'error')
  else toast(t(isLate(error) ? 'Request timed out' : 'Network error'), 'error')
}

const isLate = (error: unknown) => (error as Error).name === 'TimeoutError'

/** The home screen warns of the first reply in a row that says so. */
export function countNotAvailable({ code }: ApiReply, layer: Layer) {
  if (code === 5404) {
    dispatch('data/req5404Count', state.data.req5404Count + 1)
    emit('robotNotAvailable', state.data.req5404Count)
  } else if (layer !== 'service') {
    dispatch('data/req5404Count', 0)
  }
}
