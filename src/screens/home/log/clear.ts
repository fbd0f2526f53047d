/*
 * Deletes log entries on the box, either the whole log or the ticked ones, after the operator has
 * agreed. The box is changed first, then the feed is advanced instead of waiting for followLog's
 * next round.
 */
import { shallowRef, watch } from 'vue'
import { ask, tell } from '@/kit/ask'
import { $service } from '@/link/api/service'
import { logApi } from '@/shared/paths'
import { t } from '@/texts'
import { log } from './entries'

// Only old boxes let the operator clear their log.

/** The time stamps of the entries with a tick. */
export const ticked = shallowRef<readonly number[]>([])
watch(log, () => (ticked.value = [])) // another box has another log

export function toggleTick(timestamp: number) {
  const others = ticked.value.filter((each) => each !== timestamp)
  // A shorter list means the tick was there: 1 turns [1, 2] into [2], while 3 turns it into [1, 2,
  // 3].
  ticked.value = others.length < ticked.value.length ? others : [...others, timestamp]
}

export async function clearAll() {
  if (!log.value.rows.value.length || !(await isSure(t('Clear logs?')))) return
  await $service(logApi.delAllLogList, 'post')
  await log.value.advance()
}

export async function clearTicked() {
  if (!log.value.rows.value.length) return
  // Taken before the question, so the deletion covers what was ticked when it was asked.
  const logs = [...ticked.value]
  if (!logs.length)
    return void tell(t('Please select the log(s) to be cleared first.'), { type: 'info' })
  if (!(await isSure(t('Clear the selected logs')))) return
  await $service(logApi.delLogList, 'post', { logs })
  ticked.value = []
  await log.value.advance()
}

const isSure = async (text: string) =>
  (await ask({
    title: t('Prompt'),
    type: 'warning',
    text,
    buttons: { cancel: t('Cancel'), ok: t('OK') },
  })) === 'ok'
