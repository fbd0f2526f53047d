import { shallowReactive, shallowRef } from 'vue'
import { Samples } from '@/kit/chart/samples'
import { useScope } from '@/kit/scope'
import { listen } from '@/link/sdk/topics'
import type { Wrench } from '@/shared/wire/tool-io'
import { state } from '@/store'

const PERIOD = 80 // ms
const RESCALE_EVERY = 25 // samples

type Form = (latest: { raw: Wrench; removed: Wrench }) => Wrench | undefined

/** Takes the latest readings at a steady pace, while it plays and is shown. `form` gives nothing to wait. */
export function useSampling(form: Form) {
  const scope = useScope()
  const samples = { force: new Samples(PERIOD / 1000), torque: new Samples(PERIOD / 1000) }
  const peaks = shallowReactive({ force: 0, torque: 0 })
  const isPlaying = shallowRef(true)
  const hasOneAxis = shallowRef(false)

  const latest = { raw: [] as Wrench, removed: [] as Wrench }
  scope.own(() => listen('actual_TCP_force_sensor', (raw) => (latest.raw = raw), PERIOD))
  scope.own(() => listen('actual_TCP_force', (removed) => (latest.removed = removed), PERIOD))

  const notePeaks = () =>
    Object.assign(peaks, { force: samples.force.peak, torque: samples.torque.peak })

  function clear() {
    samples.force.clear()
    samples.torque.clear()
    notePeaks()
  }

  scope.every(PERIOD, () => {
    if (!state.ipConnect.controlWsRes) return // or the last reading would pass for a steady one
    const reading = isPlaying.value && form(latest)
    if (!reading || ![1, 6].includes(reading.length)) return // zeros would pass for a tool that touches nothing
    hasOneAxis.value = reading.length === 1
    samples.force.add(reading.slice(0, 3))
    samples.torque.add(hasOneAxis.value ? [null, null, null] : reading.slice(3))
    if (samples.force.count % RESCALE_EVERY === 1) notePeaks()
  })

  return { samples, peaks, isPlaying, hasOneAxis, notePeaks, clear }
}
