import { lastTouch } from '@/kit/taps'
import { toast } from '@/kit/toast'
import { Handled } from '@/shared/waiting/handled'
import { pause } from '@/shared/waiting/pause'
import { t } from '@/texts'
import { isStopping } from '../motion/until-confirmed'
import { WAITS } from '../waits'
import { heardAt, isJustHeard, whileHeard, willBeHeard } from './heard'

const LOOK_EVERY = 20 // ms

let stops = 0
/** An order that still waits when something is ended is out of date. */
export const noteStop = () => void stops++

/** A word from before the tap doesn't tell whether the network is still there. */
const isHeardSinceTap = () => isJustHeard() && heardAt() > lastTouch()

/** Whether an order can leave at once. */
export const mayOrder = () => isHeardSinceTap() && !isStopping()

/** The order has not left the page: there is nothing to take back. */
export class NotSent extends Handled {}

/** Rejects, and the operator was told, unless the controller is heard and no stop is on its way to it. */
export async function untilHeard() {
  const stopsBefore = stops
  const deadline = performance.now() + WAITS.answer
  const isHeard = isHeardSinceTap() || (await willBeHeard())
  while (isHeard && isStopping() && performance.now() < deadline) await pause(LOOK_EVERY)
  if (stops !== stopsBefore) throw new NotSent('A stop has overtaken the order')
  if (isHeard && !isStopping()) return
  const reason = isHeard
    ? t('The controller has not answered the stop yet. Your order was not carried out.')
    : t('There is no connection to the controller. Your order was not carried out.')
  toast(reason, 'error', 5000)
  throw new NotSent(isHeard ? 'A stop is under way' : 'The controller is silent')
}

/** An order that can't be called off, and gets no answer in a silence, may still be on its way: the operator reads so. */
export async function tellIfLate(answer: Promise<unknown>, longest?: number) {
  const outcome = answer.then(
    () => true,
    () => true,
  )
  if (await whileHeard(outcome, longest)) return
  toast(
    t('The control box has not answered. Your order may still be carried out.'),
    'warning',
    10_000,
  )
}
