import { settled } from '../turns'

const DELAY = 200 // ms

let pending: { send(isDue: boolean): void; timer: ReturnType<typeof setTimeout> } | undefined

/** Takes the place of the update that waits. `isDue`: its time has come, and nothing else has asked for it. */
export function holdBack(send: (isDue: boolean) => void) {
  clearTimeout(pending?.timer)
  pending = { send, timer: setTimeout(() => sendPending(true), DELAY) }
}

/** Comes before anything else that is asked of the tree. */
export function sendPending(isDue = false) {
  const due = pending
  pending = undefined
  clearTimeout(due?.timer)
  due?.send(isDue)
}

export const hasPending = () => !!pending

/** The box has all that the operator has done to the tree. */
export async function treeSettled() {
  do {
    sendPending()
    await settled()
  } while (pending)
}
