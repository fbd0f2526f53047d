import { onDeactivated, onScopeDispose, shallowReadonly, shallowRef, watch } from 'vue'
import { writeLog } from '@/host/log'
import { keepGoing } from '@/kit/held-keys'
import { LONG_PRESS, pressOn } from '@/kit/press'
import { toast } from '@/kit/toast'
import { pause } from '@/shared/waiting/pause'
import { dispatch, state } from '@/store'
import { isProgramMoving } from '@/store/getters'
import { t } from '@/texts'
import { whileHeard } from '../sdk/heard'
import { untilHeard } from '../sdk/until-heard'
import { WAITS } from '../waits'
import { canArmMove, mayMove, takeOverFromProgram } from './may-move'
import { KEEP_ALIVE, keepMoving, onLateStart, startMoving, type MoveOrder } from './move-orders'
import { stopMoving } from './stop-moving'
import { stopProgram } from './stop-program'

export type Prepared = boolean | MoveOrder | undefined

export interface HoldConditions {
  /**
   * What must be found out or done before the arm starts. False: it stays. An order takes the place of the first, for who
   * has asked where the arm stands. The signal ends with the press.
   */
  prepare?: (press: AbortSignal) => Prepared | Promise<Prepared>
  /** Ends the move although the button is still held. */
  reached?: () => boolean
  /** What the finger was put down for. The press ends when that is something else. */
  purpose?: () => unknown
}

/** An input of the control box or another page can start a program while the arm is moved by hand. */
export const onProgramStart = (letGo: () => void) =>
  watch(
    isProgramMoving,
    (isRunning) => {
      if (!isRunning) return
      letGo()
      void stopProgram('It began while the arm was moved by hand.')
      toast(t('A program began while a button moved the arm. Both were stopped.'), 'warning', 5000)
    },
    { flush: 'sync' },
  )

/** A silence ends the questions before a move, also if the button is still held when it is over. */
async function toldInTime(ask: () => Promise<Prepared>) {
  const told = await whileHeard(
    ask().then((prepared) => ({ prepared })),
    WAITS.tap,
  )
  if (!told)
    toast(t('The control box has not answered in time. Please tap again.'), 'warning', 5000)
  return told?.prepared
}

/**
 * Moves the arm as long as a button is held, and not a moment longer, however that ends. Call it in `setup` and give
 * the button `@pointerdown="begin"`. One button at a time moves the arm: `data/buttonIsPress`. The order is asked for
 * when the press has become a long one, and again when all is prepared; without one nothing happens.
 */
export function hold(
  order: () => MoveOrder | undefined,
  { prepare, reached, purpose }: HoldConditions = {},
) {
  const isHeld = shallowRef(false)
  let press: AbortController | undefined

  const letGo = () => press?.abort()
  onDeactivated(letGo)
  onScopeDispose(letGo)
  if (purpose) watch(purpose, letGo, { flush: 'sync' })

  const mayGoOn = () => state.ipConnect.backendWsRes && canArmMove() && !reached?.()

  /** The arm stops before anything else happens. */
  function end(wanted: MoveOrder) {
    try {
      stopMoving(wanted)
    } catch (error) {
      writeLog(`The arm must stop by itself: ${error}`, { level: 'WARN' })
    }
    isHeld.value = false
    dispatch('data/buttonIsPress', false)
  }

  async function move({ signal }: AbortController) {
    await pause(LONG_PRESS, signal)
    if (state.data.buttonIsPress || !mayMove()) return
    const wanted = order()
    if (!wanted || !mayGoOn()) return

    signal.addEventListener('abort', () => end(wanted))
    isHeld.value = true
    dispatch('data/buttonIsPress', true)
    signal.addEventListener('abort', watch(mayGoOn, letGo, { flush: 'sync' }))
    signal.addEventListener('abort', onLateStart(letGo))

    if (!(await takeOverFromProgram(`Moved by hand: ${wanted.command}`))) return
    signal.throwIfAborted()
    signal.addEventListener('abort', onProgramStart(letGo))
    const prepared = !prepare || (await toldInTime(async () => prepare(signal)))
    if (!prepared) return
    signal.throwIfAborted()
    await untilHeard()
    signal.throwIfAborted()
    const now = prepared === true ? order() : prepared // the world may have changed since the press began
    if (!now) return
    startMoving(now)
    await keepGoing(KEEP_ALIVE, () => keepMoving(now), signal)
  }

  return {
    isHeld: shallowReadonly(isHeld),
    letGo,

    begin(event: PointerEvent) {
      if (event.button !== 0 || (press && !press.signal.aborted)) return
      const begun = pressOn(event)
      press = begun
      move(begun)
        .catch((error) => {
          if (!begun.signal.aborted) writeLog(`The arm does not move: ${error}`, { level: 'WARN' })
        })
        .finally(() => begun.abort()) // a button that moves nothing must not look as if it did
    },
  }
}
