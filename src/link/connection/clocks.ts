import { ask } from '@/kit/ask'
import { preferencesApi } from '@/shared/paths'
import { formatDateTime, wallTimeOf } from '@/shared/formats/times'
import { dispatch } from '@/store'
import { htmlSource } from '@/store/getters'
import { t } from '@/texts'
import type { Connection, BoxTarget } from './connection'
import { $service } from '../api/service'

const NOTICEABLE = 15_000 // ms
const ZONE_STEP = 15 * 60_000 // ms

const clientClock = () => ({
  date: formatDateTime(new Date()),
  timeZone: Intl.DateTimeFormat().resolvedOptions().timeZone,
})

const PROMPT = 250 // ms
const ATTEMPTS = 5

/** Finds out by how many ms this device's clock is ahead of the controller's, and how that writes its time. */
export async function readControllerClock(line: BoxTarget) {
  let best = await readOnce(line)
  dispatch('data/controlBoxTimeDiffer', best.ahead)
  // Of an answer that a slow network or a busy page held up nobody knows when it was given, and orders to move would
  // look late: it is asked for again.
  for (let attempt = 1; best.took > PROMPT && attempt < ATTEMPTS; attempt++) {
    const next = await readOnce(line)
    if (next.took >= best.took) continue
    best = next
    dispatch('data/controlBoxTimeDiffer', best.ahead)
  }
  const { dateTime, ahead, took: _, ...written } = best
  const wallTime = typeof written.time === 'string' ? wallTimeOf(written) : NaN
  const zoneOffset = Math.round((wallTime - Date.parse(dateTime)) / ZONE_STEP) * ZONE_STEP
  return { ahead, zoneOffset, ...written }
}

/** As if the answer had been given half-way. */
async function readOnce(line: BoxTarget) {
  const asked = Date.now()
  const told = await $service(preferencesApi.getDateTime, 'get', undefined, line)
  const took = Date.now() - asked
  return { ...told, took, ahead: Math.round(asked + took / 2 - Date.parse(told.dateTime)) }
}

/** Offers to set the controller's clock when it is far from this device's. */
export async function compareClocks(connection: Connection) {
  dispatch('data/dateIsUpdate', true)
  const asked = Date.now()
  const difference = await $service(
    preferencesApi.customDateTime,
    'post',
    clientClock(),
    connection,
  )
  const took = Date.now() - asked
  const waited = took > PROMPT ? took : 0 // on its way, with the time in it
  if (htmlSource.value === 'steering' || difference - waited < NOTICEABLE) return

  const answer = await ask({
    title: t('Warning'),
    text: t(
      'Client time is not synchronized with the controller. Do you want to synchronize the client time with the controller?',
    ),
    type: 'warning',
    buttons: { no: t('Cancel'), yes: t('OK') },
  })
  if (answer !== 'yes') return
  await $service(preferencesApi.setSyncTime, 'post', clientClock(), connection)
  dispatch('data/dateIsUpdate', true)
}
