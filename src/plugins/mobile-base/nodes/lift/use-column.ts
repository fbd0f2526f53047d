import { computed, watch } from 'vue'
import { useHeldKeys } from '@/kit/held-keys'
import { useScope } from '@/kit/scope'
import { toast } from '@/kit/toast'
import { currentArm } from '@/link/connection/connection'
import { externalAxes, useExternalAxes } from '@/link/installation/external-axes'
import { onProgramStart } from '@/link/motion/hold'
import { takeOverFromProgram } from '@/link/motion/may-move'
import {
  KEEP_ALIVE,
  keepMoving,
  moveNow,
  onLateStart,
  startMoving,
  type MoveOrder,
} from '@/link/motion/move-orders'
import { askPlace } from '@/link/motion/place'
import { stopForSure, stopMoving } from '@/link/motion/stop-moving'
import { untilHeard } from '@/link/sdk/until-heard'
import { roundTo } from '@/shared/formats/numbers'
import { sdkErrorText } from '@/shared/messages/error-texts'
import { LIFT_AXIS } from '@/shared/robot/lift'
import { dispatch, state } from '@/store'
import { armIsReady, programActionDisabled } from '@/store/getters'
import { has } from '@/store/has'
import { t } from '@/texts'

const ROTARY = 0
const USUAL_SPEED = 150 // mm/s

/**
 * The lift column, and the button that moves it to `target` while it is held. In mm and mm/s. It carries the arm: until
 * the button is let go nothing else moves that, and no program begins.
 */
export function useColumn(target: { height: number; speed: number }) {
  useExternalAxes({ onAnyBackend: true })
  const axis = computed(() => externalAxes.named(LIFT_AXIS))
  const isLinear = computed(() => axis.value?.type !== ROTARY)

  const heightAt = (position?: number) =>
    isLinear.value && position !== undefined ? roundTo(position * 1000, 2) : undefined
  const height = computed(() => heightAt(axis.value?.position))
  const isAt = (wanted: number) => wanted > 0 && height.value === roundTo(wanted, 2)
  const isThere = computed(() => isAt(target.height))

  const order = (): MoveOrder => ({
    command: 'moveExtJoint',
    axis: LIFT_AXIS,
    args: [target.height / 1000, (target.speed || USUAL_SPEED) / 1000, 1.5, 0],
  })

  /** Older backends move no axes: there nothing keeps the column going, so nothing but a stop would end it. */
  function stop() {
    if (has.externalAxes) stopMoving(order())
    else void stopForSure(order(), currentArm())
  }

  let presses = 0
  /** `target` may change under the finger. */
  let ordered = 0
  let stopListening = () => {}
  async function start(): Promise<unknown> {
    const press = presses
    ordered = target.height
    dispatch('data/buttonIsPress', true)
    const mayStart = await takeOverFromProgram('Moved by hand: the lift column')
    if (press === presses) stopListening = onProgramStart(test.letGo)
    if (mayStart && has.externalAxes) await untilHeard()
    if (press !== presses) return
    if (mayStart && has.externalAxes) return startMoving(order())
    const code = mayStart ? await moveNow(order()).catch(() => undefined) : undefined
    // The stop goes by another link, and may have been there first.
    if (press !== presses) return test.held.value || stop()
    if (code === 0) return
    const text = code && sdkErrorText(code)
    if (text) toast(t(text), 'error')
    test.letGo()
  }

  const test = useHeldKeys<'test'>({
    start: () => !state.data.buttonIsPress && start(),
    keepAlive: { every: KEEP_ALIVE, send: () => has.externalAxes && keepMoving(order()) },
    stop(_, hadStarted) {
      presses++
      if (!hadStarted) return
      try {
        if (has.externalAxes || !isAt(ordered)) stop()
      } finally {
        stopListening()
        dispatch('data/buttonIsPress', false) // also while the box can't be told: else nothing could move the arm again
      }
    },
    mayGoOn: () =>
      isLinear.value &&
      !isThere.value &&
      state.ipConnect.backendWsRes &&
      state.ipConnect.controlWsRes &&
      armIsReady.value &&
      !programActionDisabled.value,
  })
  watch(() => target.height, test.letGo)
  useScope().own(() => onLateStart(test.letGo))

  return {
    height,
    isLinear,
    isThere,
    test,
    async askHeight() {
      const { axes } = await askPlace({ withAxes: true })
      return heightAt(externalAxes.named(LIFT_AXIS, axes)?.position)
    },
  }
}
