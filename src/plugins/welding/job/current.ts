import { computed, shallowRef, watch } from 'vue'
import type { EditOptions } from '@/program/document/edit'
import { dispatch, state } from '@/store'
import { transformSchemaToFrontend } from '../seams/convert'
import type { EditSeam } from '../seams/edited'
import type { WeldSeam } from '../seams/stored'
import { changeSeams, openedJob, seams } from './job'
import { logWelding } from './log'

// The seam that is looked at or programmed, and its current node.

export interface Programming {
  /** Each New and Edit brings another `id`. */
  id: string
  seam: EditSeam
  /** The name that the seam has in the job. A new one has none. */
  storedName?: string
  /** The seam's nodes or its name are no longer as they were. */
  isEdited: boolean
}

/** A seam that is programmed is in the job only after Confirm. It outlasts a reload of the page. */
export const programming = computed({
  get: () => (state.data.unconfirmedWork as Programming | null) ?? undefined,
  set: (now) => dispatch('data/unconfirmedWork', now ?? null),
})
export const isProgramming = computed(() => !!programming.value)

const viewedName = shallowRef<string>()

/** The stored seam that is looked at: the first, unless another was chosen. */
export const viewedSeam = computed(
  () => seams.value.find(({ name }) => name === viewedName.value) ?? seams.value.at(0),
)
const viewedInEditorForm = computed(
  () => viewedSeam.value && transformSchemaToFrontend(viewedSeam.value),
)

export const currentSeam = computed(() => programming.value?.seam ?? viewedInEditorForm.value)

/** -1: none. */
export const currentNodeIndex = shallowRef((programming.value?.seam.nodes.length ?? 0) - 1)
export const currentNode = computed(() => currentSeam.value?.nodes[currentNodeIndex.value])

watch(
  openedJob,
  (_now, before) => {
    if (!before) return // the first that is known
    programming.value = viewedName.value = undefined
    currentNodeIndex.value = -1
  },
  { flush: 'sync' },
)

/** Nothing happens for a name that no seam has. A seam that is programmed stays the current one. */
export function viewSeam(name: string) {
  const seam = seams.value.find((one) => one.name === name)
  if (!seam) return
  logWelding(`查看焊缝: ${name}`)
  viewedName.value = name
  if (!programming.value) currentNodeIndex.value = seam.nodes.length - 1
}

/** Lets a seam swap places with the one before it (-1) or behind it (1). */
export function moveSeam(name: string, step: -1 | 1) {
  viewedName.value = viewedSeam.value?.name // also if it is looked at only for being the first
  return changeSeams('Order seams.', (now) => {
    const from = now.findIndex((seam) => seam.name === name)
    const to = from + step
    if (!now[from] || !now[to]) return now
    logWelding(`焊缝排序: ${from} -> ${to}`)
    return now.with(from, now[to]).with(to, now[from])
  })
}

async function removeSeams(reason: string, goes: (name: string) => boolean, options?: EditOptions) {
  const rest = (now: WeldSeam[]) => now.filter(({ name }) => !goes(name))
  if (!(await changeSeams(reason, rest, options))) return false
  viewedName.value = undefined
  if (!programming.value) currentNodeIndex.value = -1
  return true
}

export function removeSeam(name: string) {
  logWelding(`删除焊缝: ${name}`)
  return removeSeams('Delete seam.', (one) => one === name)
}

/** False: the edit was refused. */
export function clearSeams(options?: EditOptions) {
  logWelding('清空焊缝')
  return removeSeams('Clear seams.', () => true, options)
}
