import { $service } from '@/link/api/service'
import { editDocument } from '@/program/document/edit'
import { renameInDocument } from '@/program/document/things'
import { editor } from '@/program/editor'
import { NAMED } from '@/program/model/named'
import { changeByNodeFunction } from '@/program/tree/node-functions'
import { bySide } from './by-side'

/** For a variable of the start values and for a sub-program. */
export const SHORT_NAME = { checkFormat: true, checkSpaces: true, checkLength: true, maxLength: 24 }

type Rename = (id: string, from: string, to: string) => Promise<unknown>

interface Things {
  /** Makes a new thing for the node's field of that name. */
  create(id: string, sort: 'variable' | 'timer'): Promise<unknown>
  /** Every node takes over the new name. */
  rename: Record<'variable' | 'timer' | 'subProgram', Rename>
}

/** What forms do to the program's variables, timers and sub-programs. */
export const things = bySide<Things>({
  tree: {
    async create(id, sort) {
      const chosen = () => editor().node(id)?.values[sort]
      const before = chosen()
      const { name } = await $service(NAMED[sort].add, 'post')
      if (chosen() === before) await editor().write(id, { [sort]: name })
    },
    rename: {
      variable: (...names) => changeByNodeFunction('AssignmentNode', 'renameVariable', ...names),
      timer: (...names) => changeByNodeFunction('TimerNode', 'renameTimer', ...names),
      subProgram: (...names) => changeByNodeFunction('SubProgNode', 'renameSubProgram', ...names),
    },
  },
  document: {
    create: (id, sort) =>
      editDocument('Data comparison changes detected.', (draft) =>
        draft.want({ id, field: sort, sort }),
      ),
    rename: {
      variable: (_, from, to) => renameInDocument('variable', from, to),
      timer: (_, from, to) => renameInDocument('timer', from, to),
      subProgram: (_, from, to) => renameInDocument('subProgram', from, to),
    },
  },
})
