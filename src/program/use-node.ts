import { computed } from 'vue'
import { programActionDisabled } from '@/store/getters'
import { editor, type NodeView } from './editor'
import type { Fields, Values } from './model/fields'
import type { Kind } from './model/kind'

/**
 * Binds a form to the node that is selected when the form is made; the screen makes another form for another node.
 * Showing a node changes nothing. Writing a value is one update of the tree, or one edit of the document.
 */
export function useNode<F extends Fields>(_kind: Kind<F>) {
  const holder = editor()
  const id = holder.selected!

  // A deleted node's form is drawn once more before it goes.
  const node = computed<NodeView>((last) => holder.node(id) ?? last!)
  const write = (changes: Partial<Values<F>>) => holder.write(id, changes)

  /** For `v-model`. A list is replaced whole: `values.wrench = values.wrench.with(2, force)`. */
  const values = new Proxy({} as Values<F>, {
    get: (_, name: string) => node.value.values[name],
    set(_, name: string, value) {
      void holder.write(id, { [name]: value })
      return true
    },
  })

  /** The nearest first. */
  const ancestors = computed(() => {
    const above: NodeView[] = []
    for (let at = parentOf(node.value); at; at = parentOf(at)) above.push(at)
    return above
  })
  const parentOf = ({ parentId }: NodeView) => (parentId ? holder.node(parentId) : undefined)

  return {
    id,
    side: holder.traits.side,
    node,
    values,
    /** Several values as one change. */
    write,
    isMissing: (field: keyof F & string) => node.value.missing.includes(field),
    hasField: (field: keyof F & string) => node.value.hasField(field),
    isLocked: programActionDisabled,
    ancestors,
    children: computed(() => node.value.childIds.flatMap((child) => holder.node(child) ?? [])),
  }
}

/** The values of a neighbour, if it is of this kind: `valuesAs(move, ancestors.value[0])`. */
export const valuesAs = <F extends Fields>(kind: Kind<F>, node?: NodeView) =>
  Object.is(node?.kind, kind) ? (node!.values as Readonly<Values<F>>) : undefined
