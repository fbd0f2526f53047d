import { computed, shallowRef } from 'vue'
import { queue } from '@/shared/waiting/queue'

/** What a request for the open program is given. */
export interface Life {
  /** Ends when the box has another program, whose things may have the same names. */
  signal: AbortSignal
}

const pending = new Set<Promise<unknown>>()

/** Work on the program that Save and Play must wait for. */
export function awaited<T>(work: Promise<T>) {
  const end = () => pending.delete(ended)
  const ended: Promise<unknown> = work.then(end, end)
  pending.add(ended)
  return work
}

/** Every edit is made, has reached the box and has been judged. */
export async function settled() {
  while (pending.size) await Promise.all(pending)
}

function awaitedQueue() {
  const inLine = queue()
  return <T>(work: () => T | Promise<T>) => awaited(inLine(work))
}

/** Counts work that is under way. */
function underWay() {
  const count = shallowRef(0)
  const end = () => count.value--
  return {
    isAny: computed(() => count.value > 0),
    note<T>(work: Promise<T>) {
      count.value++
      work.then(end, end)
      return work
    },
  }
}

const edits = awaitedQueue()
const waiting = underWay()

/**
 * For whatever replaces the nodes, or must have no edit beside it. Such work may wait for `sendInTurn`, but never the
 * other way round: both would wait for ever.
 */
export const editInTurn = <T>(work: () => T | Promise<T>) => waiting.note(edits(work))

/** For what leads to an edit, such as a question to the box. */
export const beforeEdit = <T>(work: Promise<T>) => waiting.note(awaited(work))

/** An edit is under way: further ones would be made at once after it, when nobody expects them any more. */
export const isEditing = waiting.isAny

const leading = underWay()

/** For a tap that may lead to another node, such as one that it adds. */
export const leadingOn = leading.note

/** Until that node is there, the form of the one before takes no taps: they are meant for the next. */
export const isLeadingOn = leading.isAny

const requests = awaitedQueue()
let hasFailed = false

/** For requests about what the box keeps beside the nodes: named things, focus, folds. */
export function sendInTurn<T>(work: () => T | Promise<T>) {
  const sent = requests(work)
  sent.catch(() => (hasFailed = true))
  return sent
}

/** Whether one of them has failed since the last call. The box may have done it all the same. */
export function takeFailure() {
  const was = hasFailed
  hasFailed = false
  return was
}
