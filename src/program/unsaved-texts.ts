import { shallowReactive } from 'vue'
import { state } from '@/store'
import { everyNode, type Nested } from './model/outline'

/** A copy of the program may be on another control box, with a file of its own. */
const keyOf = (id: string, address = state.ipConnect.prveSelectedBackendIp) => `${address} ${id}`

let marked: Set<string> | undefined

/** After a reload of the page no form has marked its node yet, but the texts are there again. */
const keys = () =>
  (marked ??= shallowReactive(
    new Set(state.data.unsavedTexts.map(({ id, address }) => keyOf(id, address))),
  ))

/** A node whose form has an unsaved text counts as incomplete: a run would take the old text. */
export const hasUnsavedText = (id: string) => keys().has(keyOf(id))

export const markUnsavedText = (id: string, isUnsaved: boolean) =>
  void (isUnsaved ? keys().add(keyOf(id)) : keys().delete(keyOf(id)))

interface Suppressible extends Nested<Suppressible> {
  disabled?: boolean
}

export const areTextsSaved = (nodes: readonly Suppressible[]) =>
  !keys().size || !everyNode(nodes).some(({ id, disabled }) => !disabled && hasUnsavedText(id))
