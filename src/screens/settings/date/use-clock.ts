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

/** The box's clock, counted on here, and the way to set it. */
export function useClock() {
  /** Set while the operator sets the clock by hand. What is empty was not picked. */
  const picked = shallowRef<{ date: string; time: string }>()

  const settings = usePreference(
    async (signal) => {
      const told = await $service(preferencesApi.getDateTime, 'get', undefined, { signal })
      return { ...told, timeZone: told.localTimeZone, toldAt: performance.now() }
    },
    ({ autoGetTime, timeZone, dateFormat, timeFormat }) =>
      $service(preferencesApi.setDateTime, 'patch', {
        autoGetTime,
        timeZone,
        dateFormat,
        timeFormat,
        date: picked.value?.date ?? '',
        // In this form the box takes no date without a time.
        time:
          picked.value?.time ||
          (picked.value?.date && timeFormat === '12' && now.value!.time) ||
          '',
      }),
  )

  const tick = shallowRef(0)
  useScope().every(1000, () => (tick.value = performance.now()))
  const now: ComputedRef<ReturnType<typeof clockAfter> | undefined> = computed(
    () =>
      settings.value && clockAfter(settings.value, Math.max(0, tick.value - settings.value.toldAt)),
  )

  /** What was picked goes along, and is then done with. */
  async function change(changed: Partial<ClockSettings> = {}) {
    await settings
      .send(settings.value && { ...settings.value, ...changed })
      .finally(() => void readAgain())
    const { date, time } = picked.value ?? {}
    if (date || time || changed.autoGetTime) picked.value = undefined
  }

  /** A failed change may have been made all the same, and orders to move carry the box's time. */
  async function readAgain() {
    await pause(SETTLES_IN)
    dispatch('data/dateIsUpdate', true)
    await settings.reload()
  }

  return { settings, now, picked, change }
}
