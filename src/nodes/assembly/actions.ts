/*
 * Offers the same three actions on stop conditions for both sides: a tree has them done by node
 * functions, a document edits its own draft by the shared rules.
 */
import { placeOf } from '@/program/document/held'
import { editAndShow } from '@/program/document/view'
import { editor } from '@/program/editor'
import { callNodeFunction, changeByNodeFunction } from '@/program/tree/node-functions'
import { bySide } from '../common/by-side'
import { addUntil, mayAddUntil } from './rules'

/** `id` is that of the selected node: an assembly, or one of its stop conditions. */
interface Actions {
  mayAddUntil(id: string): Promise<boolean>
  addUntil(id: string): Promise<unknown>
  deleteUntil(id: string): Promise<unknown>
}

export const actions = bySide<Actions>({
  tree: {
    mayAddUntil: (id) => callNodeFunction('AssemblyNode', 'getAllowCreatUntilNode', id),
    // Adding and deleting share one node function; the last argument tells them apart.
    addUntil: (id) => changeByNodeFunction('AssemblyNode', 'addUntilNodeAction', id, 'CREATE'),
    deleteUntil: (id) => changeByNodeFunction('AssemblyNode', 'addUntilNodeAction', id, 'DELETE'),
  },
  document: {
    mayAddUntil: async (id) => mayAddUntil(placeOf(id)),
    async addUntil(id) {
      // Looks the place up anew at each call, so the answer fits the program as it is then, not as
      // it was at the tap.
      const when = () => mayAddUntil(placeOf(id))
      await editAndShow('Add node.', (draft) => addUntil(draft, id), { when })
    },
    // Leaves the id out: it is that of the selected node, and the editor's own delete is used.
    deleteUntil: () => editor().act('delete'),
  },
})
