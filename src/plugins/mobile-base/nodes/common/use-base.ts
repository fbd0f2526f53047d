import { computed, reactive } from 'vue'
import { useLoaded } from '@/kit/loaded'
import { DEGREE } from '@/shared/formats/numbers'
import type { AgvMapStation } from '@/shared/wire/mobile-base'
import { readRobotInfo, readStations } from '../../requests'

// What forms read of the base. A failure was shown, and leaves what was known.

/** The stations of the map in use. */
export function useStations() {
  let known: AgvMapStation[] | undefined
  const read = useLoaded(async () => {
    const answer = await readStations()
    return (known = answer.length ? answer : (known ?? []))
  })
  return reactive({
    /** Not set until the stations are known. */
    all: computed(() => read.value),
    loading: computed(() => read.loading),
    reload: read.reload,
    named: (name: string) => read.value?.find((station) => station.name === name),
  })
}
export type Stations = ReturnType<typeof useStations>

/** The most that the base can do, in m/s and rad/s; the latter in whole degrees. */
export function useTopSpeeds() {
  const info = useLoaded(readRobotInfo)
  return reactive({
    linear: computed(() => info.value?.maxSpeed || 1.5),
    angular: computed(
      () => (Math.round((info.value?.maxAngularSpeed ?? 0) / DEGREE) || 260) * DEGREE,
    ),
  })
}
