import { whileBusy } from '@/kit/dialogs/busy'
import { letGoOfAll } from '@/kit/held-keys'
import { pause, poll } from '@/shared/waiting/pause'
import { state } from '@/store'
import { t } from '@/texts'
import { isStopping } from '../motion/until-confirmed'
import { isSdkClosed } from '../sdk/sdk'
import { WAITS } from '../waits'

const SHOWN_AFTER = 200 // ms
const LOOK_EVERY = 20 // ms

/** Gives nothing when there is nothing to do, else whether it was done. */
type Task = () => Promise<boolean> | undefined
const tasks: Task[] = []
let running: Promise<boolean> | undefined

/** What must be put back on the controller before the page leaves its arm. */
export const beforeLeaving = (task: Task) => void tasks.push(task)

/** From then on the page opens no link again: another device may be taking the control box. */
export const isLeaving = () => running !== undefined

/** Until then a move that only a stop ends would go on, and the next connection knows nothing of it. */
const untilStopped = () =>
  poll(async () => !isStopping(), LOOK_EVERY, Boolean, AbortSignal.timeout(WAITS.leaving))

/**
 * Ends what is held, and puts the arm back. Gives whether all was done, or nothing when nothing is to be done or can be:
 * then the page leaves in this turn.
 */
export function putArmBack() {
  const isLetGo = letGoOfAll()
  if (running || !state.ipConnect.controlWsRes || isSdkClosed()) return running
  const begun = [isLetGo, ...tasks.map((task) => task())].filter(Boolean)
  if (isStopping()) begun.push(untilStopped())
  if (!begun.length) return undefined
  const all = Promise.all(begun).then((outcomes) => outcomes.every(Boolean))
  running = Promise.race([all, pause(WAITS.leaving).then(() => false)])
    .catch(() => false)
    .finally(() => (running = undefined))
  void showLate(running)
  return running
}

/** Nothing can be tapped on the way out but a stop: it would meet an arm that the page is about to leave. */
async function showLate(work: Promise<boolean>) {
  await pause(SHOWN_AFTER)
  if (running === work) await whileBusy(work, { title: t('Disconnecting...') })
}
