import { computed, shallowReactive, type Component } from 'vue'
import { untilEndOf, type Owner } from '../owner'

/**
 * `stack`: on top of the others, at once. `queue`: when those that queued before it are gone. `replace`: in place
 * of the last one that came this way, which then ends without an answer.
 */
export type Order = 'stack' | 'queue' | 'replace'

interface OpenDialog {
  id: number
  order: Order
  component: Component
  props: object
  answer(answer?: unknown): void
}

let lastId = 0
const open = shallowReactive<OpenDialog[]>([])

/** `AskHost` draws them. */
export const dialogs = computed(() => {
  const next = open.find(({ order }) => order === 'queue')
  return open.filter((dialog) => dialog.order !== 'queue' || dialog === next)
})

/** What ends a dialog without an answer. */
export interface Ending {
  /** What it is about. Not set: the connection. */
  owner?: Owner
  /** Something else that makes it of no use. */
  signal?: AbortSignal
}

/** Shows a component as a dialog, over all screens, until it emits `answer`; gives what came with it. */
export function openDialog<Answer>(
  component: Component,
  props: object = {},
  { order = 'stack', owner = 'arm', signal }: Ending & { order?: Order } = {},
) {
  return new Promise<Answer | undefined>((resolve) => {
    const end = () => dialog.answer()
    const life = untilEndOf(owner)
    const dialog: OpenDialog = {
      id: ++lastId,
      order,
      component,
      props,
      answer(answer) {
        const at = open.indexOf(dialog)
        if (at >= 0) open.splice(at, 1)
        life.removeEventListener('abort', end)
        signal?.removeEventListener('abort', end)
        resolve(answer as Answer | undefined)
      },
    }
    if (signal?.aborted) return resolve(undefined)
    life.addEventListener('abort', end)
    signal?.addEventListener('abort', end)
    if (order === 'replace') open.find((other) => other.order === 'replace')?.answer()
    open.push(dialog)
  })
}

/** What must only be read goes unread. */
export const closeNotices = () => {
  for (const dialog of open.filter(({ order }) => order === 'queue')) dialog.answer()
}
