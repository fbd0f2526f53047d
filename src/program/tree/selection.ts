import { computed, shallowRef, watch } from 'vue'
import { $service } from '@/link/api/service'
import { programTreeApi } from '@/shared/paths'
import type { ProgramTreeNode } from '@/shared/wire/programs'
import { NOTHING_ALLOWED } from '../model/focus'
import { outlineOf } from '../model/outline'
import { arrival, programTree } from '../open-tree'
import { sendInTurn } from '../turns'

const NO_NODES: ProgramTreeNode[] = []
export const outline = computed(() => outlineOf(programTree.value?.children ?? NO_NODES))
export const placeOf = (id = '') => outline.value.byId.get(id)

const chosen = shallowRef<string>()
export const selected = computed(() => placeOf(chosen.value)?.id)

const told = shallowRef(NOTHING_ALLOWED)
/** What the box allows for the selected node. It stays as it was until the box has answered, and if that fails. */
export const focus = computed(() => (selected.value ? told.value : NOTHING_ALLOWED))

let questions = 0

/** Tells the box which node has the focus, and asks what may be done there. */
export function refreshFocus() {
  const question = ++questions
  return sendInTurn(async () => {
    const id = selected.value
    if (!id || question !== questions) return
    const allowed = await $service(programTreeApi.focus, 'post', { id })
    if (question === questions) told.value = allowed
  }).catch(() => {})
}

/** An id that names no node changes nothing. */
export function choose(id?: string) {
  if (placeOf(id)) chosen.value = id
}

watch(
  arrival,
  ({ tree }) => {
    chosen.value = placeOf(tree?.focusId)?.id ?? tree?.mainNodeId
    told.value = NOTHING_ALLOWED
    void refreshFocus()
  },
  { flush: 'sync', immediate: true },
)
