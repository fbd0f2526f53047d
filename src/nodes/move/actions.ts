import { editDocument } from '@/program/document/edit'
import { placeOf } from '@/program/document/held'
import { changeByNodeFunction } from '@/program/tree/node-functions'
import { bySide } from '../common/by-side'
import { reset } from './reset'

export const actions = bySide<{ reset(id: string): Promise<unknown> }>({
  tree: { reset: (id) => changeByNodeFunction('MoveNode', 'reset', id) },
  document: {
    reset: (id) =>
      editDocument('Data comparison changes detected.', (draft) => reset(draft, id), {
        when: () => !!placeOf(id),
      }),
  },
})
