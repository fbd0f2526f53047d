import { computed, shallowRef } from 'vue'
import { getRobotProxy } from '@/link/sdk/sdk'
import { WAITS } from '@/link/waits'
import { clamp } from '@/shared/formats/numbers'
import { pause } from '@/shared/waiting/pause'
import { state } from '@/store'
import { isAutomatic } from '@/store/getters'

const MIN = 1 // %
const MAX = 100
const SEND_EVERY = 300 // ms, while a finger moves the knob

const withinRange = (speed: number) => clamp(speed, MIN, MAX)

/** The next multiple of the step, up or down. */
export const stepUp = (speed: number, step: number) =>
  withinRange((Math.floor(speed / step) + 1) * step)
export const stepDown = (speed: number, step: number) =>
  withinRange((Math.ceil(speed / step) - 1) * step)

/** The knob was moved by a part of the bar. */
export const speedAfterDrag = (speed: number, part: number) =>
  withinRange(Math.ceil(Number((speed + (MAX - MIN) * part).toFixed(6)))) // 99 * 0.5 may be a little more

const ordered = shallowRef<number>()

/** In percent: what the controller reports, or what it was told and will report soon. */
export const speed = computed(() => ordered.value ?? state.data.target_speed_fraction)

/** Whether it can be changed although nobody stands beside the arm. */
export const hasSpeedInAutomatic = shallowRef(true)

export const isSpeedLocked = computed(() => {
  const { isLinkMode, robotStatusNow } = state.data
  const isAway = !state.ipConnect.controlWsRes || robotStatusNow === 'Disconnected'
  return isLinkMode || (isAutomatic.value && !hasSpeedInAutomatic.value) || isAway
})

let timer: ReturnType<typeof setTimeout> | undefined
let last = new AbortController()

/** Shown at once and sent soon, however fast the finger moves. */
export function dragSpeed(percent: number) {
  last.abort()
  ordered.value = percent
  timer ??= setTimeout(() => setSpeed(ordered.value!), SEND_EVERY)
}

export async function setSpeed(percent: number) {
  clearTimeout(timer)
  timer = undefined
  last.abort()
  const { signal } = (last = new AbortController())
  ordered.value = percent
  const order = getRobotProxy()
    .getMotionControl()
    .setSpeedFraction(percent / 100)
  const isTaken = (await order.catch(() => -1)) === 0
  if (isTaken) await pause(WAITS.answer, signal).catch(() => {})
  if (!signal.aborted) ordered.value = undefined
}
