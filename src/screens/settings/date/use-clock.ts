import { computed, shallowRef, type ComputedRef } from 'vue'
import { useScope } from '@/kit/scope'
import { $service } from '@/link/api/service'
import { preferencesApi } from '@/shared/paths'
import { pause } from '@/shared/waiting/pause'
import type { ClockSettings } from '@/shared/wire/preferences'
import { dispatch } from '@/store'
import { usePreference } from '../use-preference'
import { clockAfter } from './clock-texts'

const SETTLES_IN = 1000 // ms that the controller needs to set its clock
const NOTHING = { date: '', time: '' }

/** The box's clock, counted on here, and the way to set it. */
export function useClock() {
  /** Set while the operator sets the clock by hand. What is empty was not picked. */
  const picked = shallowRef<typeof NOTHING>()

  const settings = usePreference(
    async (signal) => {
      const told = await $service(preferencesApi.getDateTime, 'get', undefined, { signal })
      const { localTimeZone: timeZone } = told
      return { ...told, timeZone, toldAt: performance.now(), picked: NOTHING }
    },
    ({ autoGetTime, timeZone, dateFormat, timeFormat, picked: { date, time } }) =>
      $service(preferencesApi.setDateTime, 'patch', {
        autoGetTime,
        timeZone,
        dateFormat,
        timeFormat,
        date,
        // In this form the box takes no date without a time.
        time: time || (date && timeFormat === '12' && now.value!.time) || '',
      }),
  )

  const tick = shallowRef(0)
  useScope().every(1000, () => (tick.value = performance.now()))
  const now: ComputedRef<ReturnType<typeof clockAfter> | undefined> = computed(
    () =>
      settings.value && clockAfter(settings.value, Math.max(0, tick.value - settings.value.toldAt)),
  )

  /** What was picked goes along, and is then done with. What was picked since is not. */
  async function change(changed: Partial<ClockSettings> = {}) {
    const sent = picked.value ?? NOTHING
    await settings
      .send(settings.value && { ...settings.value, ...changed, picked: sent })
      .finally(() => void readAgain())
    const isDone = picked.value === sent && (sent.date || sent.time)
    if (isDone || changed.autoGetTime) picked.value = undefined
  }

  /** A failed change may have been made all the same, and orders to move carry the box's time. */
  async function readAgain() {
    await pause(SETTLES_IN)
    dispatch('data/dateIsUpdate', true)
    await settings.reload()
  }

  return { settings, now, picked, change }
}
