import { computed, shallowReactive, type Component } from 'vue'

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

/**
 * Shows a component as a dialog, over all screens, until it emits `answer`; gives what came with it. The signal
 * takes it away without an answer.
 */
export function openDialog<Answer>(
  component: Component,
  props: object = {},
  { order = 'stack', signal }: { order?: Order; signal?: AbortSignal } = {},
) {
  return new Promise<Answer | undefined>((resolve) => {
    const end = () => dialog.answer()
    const dialog: OpenDialog = {
      id: ++lastId,
      order,
      component,
      props,
      answer(answer) {
        const at = open.indexOf(dialog)
        if (at >= 0) open.splice(at, 1)
        signal?.removeEventListener('abort', end)
        resolve(answer as Answer | undefined)
      },
    }
    if (signal?.aborted) return resolve(undefined)
    signal?.addEventListener('abort', end)
    if (order === 'replace') open.find((other) => other.order === 'replace')?.answer()
    open.push(dialog)
  })
}

/** What must only be read goes unread. */
export const closeNotices = () => {
  for (const dialog of open.filter(({ order }) => order === 'queue')) dialog.answer()
}

/** Ends them all without an answer, those too that still wait. */
export const closeDialogs = () => {
  for (const dialog of open.splice(0)) dialog.answer()
}
