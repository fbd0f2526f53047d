import { shallowRef, watch } from 'vue'
import { writeLog } from '@/host/log'
import { readControllerClock } from '@/link/connection/clocks'
import { currentArm } from '@/link/connection/connection'
import { $service } from '@/link/api/service'
import { logApi } from '@/shared/paths'
import { formatDate } from '@/shared/formats/times'
import { dispatch, state } from '@/store'
import { has } from '@/store/has'

/** How the controller writes its time: "24" or "12", and "yyyy-MM-dd" or "yy-MM-dd". */
interface ClockFormat {
  timeFormat: string
  dateFormat: string
}
const format = shallowRef<ClockFormat>({ timeFormat: '24', dateFormat: 'yyyy-MM-dd' })
/** ms that the controller's zone is ahead of UTC; no number until it has told. */
const zoneOffset = shallowRef(NaN)

/** The controller's clock shows this. */
export const controllerNow = () => new Date(Date.now() - state.data.controlBoxTimeDiffer)

/** Only to be written: its local date and hours are those of that instant in the controller's zone. */
export function inControllerZone(instant: Date | number) {
  if (Number.isNaN(zoneOffset.value)) return new Date(instant)
  return new Date(new Date(+instant + zoneOffset.value).toISOString().replace('Z', ''))
}

export const controllerClock = () => clockText(inControllerZone(controllerNow()), format.value)

export function clockText(time: Date, { timeFormat, dateFormat }: ClockFormat) {
  const day = formatDate(time).slice(dateFormat === 'yy-MM-dd' ? 2 : 0)
  if (timeFormat !== '12') return `${day} ${formatDate(time, 'HH:mm:ss')}`
  const hours = String(time.getHours() % 12 || 12).padStart(2, '0')
  return `${day} ${hours}:${formatDate(time, 'mm:ss')} ${time.getHours() < 12 ? 'AM' : 'PM'}`
}

/** Whoever has set the controller's clock, or may have, raises `data/dateIsUpdate`. */
export function followControllerClock() {
  watch(
    () => state.data.dateIsUpdate,
    (isNew) => {
      if (!isNew) return
      dispatch('data/dateIsUpdate', false)
      if (has.controllerClock) readClock().catch(() => {}) // it was told why, and the clock goes on
    },
    { immediate: true },
  )
}

async function readClock() {
  const { ahead, ...written } = await readControllerClock(currentArm())
  format.value = written
  zoneOffset.value = written.zoneOffset

  const data = `pad time is faster than controlbox ${ahead}ms`
  writeLog(data)
  if (!has.backendLog) return
  const line = `${data}, 'App Version: ${state.data.padDeviceInfo.versionName}`
  await $service(logApi.addBackendLog, 'post', { type: 'info', data: line })
}
