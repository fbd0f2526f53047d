import { shallowReactive } from 'vue'
import { state } from '@/store'
import { everyNode, type Nested } from './model/outline'

let marked: Set<string> | undefined

/** After a reload of the page no form has marked its node yet, but the texts are there again. */
const ids = () => (marked ??= shallowReactive(new Set(state.data.unsavedTexts.map(({ id }) => id))))

/** A node whose form has an unsaved text counts as incomplete: a run would take the old text. */
export const hasUnsavedText = (id: string) => ids().has(id)

export const markUnsavedText = (id: string, isUnsaved: boolean) =>
  void (isUnsaved ? ids().add(id) : ids().delete(id))

interface Suppressible extends Nested<Suppressible> {
  disabled?: boolean
}

export const areTextsSaved = (nodes: readonly Suppressible[]) =>
  !ids().size || !everyNode(nodes).some(({ id, disabled }) => !disabled && hasUnsavedText(id))
