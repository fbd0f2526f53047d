import { shallowReactive } from 'vue'
import { everyNode, type Nested } from './model/outline'

const ids = shallowReactive(new Set<string>())

/** A node whose form has an unsaved text counts as incomplete: a run would take the old text. */
export const hasUnsavedText = (id: string) => ids.has(id)

export const markUnsavedText = (id: string, isUnsaved: boolean) =>
  void (isUnsaved ? ids.add(id) : ids.delete(id))

interface Suppressible extends Nested<Suppressible> {
  disabled?: boolean
}

export const areTextsSaved = (nodes: readonly Suppressible[]) =>
  !ids.size || !everyNode(nodes).some(({ id, disabled }) => !disabled && hasUnsavedText(id))
