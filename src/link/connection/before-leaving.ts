import { pause } from '@/shared/waiting/pause'
import { state } from '@/store'
import { isSdkClosed } from '../sdk/sdk'

const PATIENCE = 3000 // ms: a controller that doesn't answer keeps nobody from leaving

/** Gives nothing when there is nothing to do, else whether it was done. */
type Task = () => Promise<boolean> | undefined
const tasks: Task[] = []
let running: Promise<boolean> | undefined

/** What must be put back on the controller before the page leaves its arm. */
export const beforeLeaving = (task: Task) => void tasks.push(task)

/** From then on the page opens no link again: another device may be taking the control box. */
export const isLeaving = () => running !== undefined

/** Whether all was put back. Gives nothing when nothing is to be done or can be: then the page leaves in this turn. */
export function putArmBack() {
  if (running || !state.ipConnect.controlWsRes || isSdkClosed()) return running
  const begun = tasks.map((task) => task()).filter(Boolean)
  if (!begun.length) return undefined
  const all = Promise.all(begun).then((outcomes) => outcomes.every(Boolean))
  running = Promise.race([all, pause(PATIENCE).then(() => false)])
    .catch(() => false)
    .finally(() => (running = undefined))
  return running
}
