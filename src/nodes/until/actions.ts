/*
 * Offers the same two operations on an Until whichever form the program is held in. For a tree
 * they go out as 'UntilNode' functions; for a document the rules run directly on the held place,
 * and the edit goes through `editAndShow`.
 */
import { placeOf } from '@/program/document/held'
import { editAndShow } from '@/program/document/view'
import { callNodeFunction, changeByNodeFunction } from '@/program/tree/node-functions'
import { bySide } from '../common/by-side'
import { offeredAt, setAction } from './rules'

interface Actions {
  offered(id: string): Promise<{ actionList: string[]; moveType: string } | null>
  setAction(id: string, isWanted: boolean): Promise<unknown>
}

export const actions = bySide<Actions>({
  tree: {
    offered: (id) => callNodeFunction('UntilNode', 'getActionType', id),
    setAction: (id, isWanted) =>
      changeByNodeFunction('UntilNode', 'addAction', id, isWanted ? 'CREATE' : 'DELETE'),
  },
  document: {
    offered: async (id) => offeredAt(placeOf(id)!),
    async setAction(id, isWanted) {
      const reason = isWanted ? 'Add node.' : 'Delete node.'
      // Looks the id up when it is called, not when it is built, so it tells whether the node
      // exists at that moment.
      const when = () => !!placeOf(id)
      await editAndShow(reason, (draft) => setAction(draft, id, isWanted), { when })
    },
  },
})
