import { watch } from 'vue'
import { writeLog } from '@/host/log'
import { tell } from '@/kit/ask'
import { beginAction } from '@/link/actions'
import { unlessAborted } from '@/link/connection/connection'
import { mayMove, takeOverFromProgram } from '@/link/motion/may-move'
import { moveNow, type MoveOrder } from '@/link/motion/move-orders'
import { WAITS } from '@/link/waits'
import { Handled } from '@/shared/waiting/handled'
import type { Code } from '@/shared/wire/robot'
import { state } from '@/store'
import { t } from '@/texts'
import { resultText } from '@/texts/sdk-errors'

/** When a button moves the arm elsewhere, or another arm is chosen. */
export const onElsewhere = (act: () => void) =>
  watch(() => [state.data.buttonIsPress, state.ipConnect.selectRobotArmIndex], act, {
    flush: 'sync',
  })

/** Ends then. */
let stay = new AbortController()
onElsewhere(() => {
  stay.abort(new Handled('The arm is moved by a button, or it is another one'))
  stay = new AbortController()
})

/**
 * One step at a tap, but not while another button moves something. A running program ends first. `orderOf` is asked for
 * the way when the step's turn has come, and its `check` throws once the step isn't wanted any more. `textOf` says what
 * a refusal means. Nobody who stands at the arm expects a step long after his tap: it leaves soon, or not at all. Gives
 * whether it was taken.
 */
export const takeStep = (
  orderOf: (check: () => void) => MoveOrder | undefined | Promise<MoveOrder | undefined>,
  textOf = resultText,
) =>
  beginAction(async ({ signal, done }) => {
    const ends = AbortSignal.any([signal, stay.signal])
    const check = () => ends.throwIfAborted()
    async function prepare() {
      if (state.data.buttonIsPress) throw new Handled('Another button moves the arm')
      if (!mayMove() || !(await takeOverFromProgram('Moved by a step')) || !mayMove()) return
      return orderOf(check)
    }
    try {
      const order = await unlessAborted({ signal: ends }, prepare())
      if (!order) return false
      check()
      done()
      const code = await moveNow(order)
      if (code) await tellFailure(code, textOf)
      return !code
    } catch (error) {
      writeLog(`No step: ${error}`, { level: 'WARN', module: 'MOVE' })
    }
    return false
  }, WAITS.answer)

const OVERTAKEN = [-2, -3, -4] // by a next step, or by STOP
let isTold = false

async function tellFailure(code: Code, textOf: (code: Code) => string) {
  if (code > 0 || OVERTAKEN.includes(code) || isTold) return
  isTold = true
  await tell(textOf(code), { title: t('Error') })
  isTold = false
}
