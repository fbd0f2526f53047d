import type { NamedSort } from '@/program/model/named'
import type { Tree } from './tree'

/** The node function that gives a thing of this sort another name. */
export const renaming =
  (tree: Tree, sort: NamedSort) => (_id: string, from: string, to: string) => {
    if (from !== to) tree.edit((draft) => draft.rename({ sort, from, to }))
    return true
  }
