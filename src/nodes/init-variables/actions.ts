import { $service } from '@/link/api/service'
import { amend, placeOf } from '@/program/document/held'
import { editor } from '@/program/editor'
import { withNode } from '@/program/model/outline'
import { withValues } from '@/program/model/values'
import { callNodeFunction } from '@/program/tree/node-functions'
import { editInTurn } from '@/program/turns'
import { assignmentApi } from '@/shared/paths'
import type { ExpressionToken } from '@/shared/program/expression'
import { bySide } from '../common/by-side'

export interface Start {
  name: string
  start: ExpressionToken[]
  isKept: boolean
}

interface Actions {
  /** The program's variables, as the box knows them. */
  variables(id: string): Promise<Start[]>
  /** The node remembers which one its form shows. */
  select(id: string, name: string): Promise<unknown>
}

export const actions = bySide<Actions>({
  tree: {
    async variables(id) {
      const all = await callNodeFunction('InitVariablesNode', 'getAllVariable', id)
      return Object.entries(all ?? {}).map(([name, { express, keepValue }]) => ({
        name,
        start: express ?? [],
        isKept: !!keepValue,
      }))
    },
    select: (id, select_varname) => editor().write(id, { select_varname }),
  },
  document: {
    async variables() {
      await editor().settled()
      const path = assignmentApi.assignmentGetByName
      const all = await $service(path, 'get', undefined, { name: '' })
      return all.map(({ name, initialValue }) => ({
        name,
        start: initialValue ?? [],
        isKept: false,
      }))
    },
    // The selection is no change of the program.
    select: (id, select_varname) =>
      editInTurn(() => {
        const at = placeOf(id)
        if (at) amend(withNode(at, withValues(at.node, { select_varname })))
      }),
  },
})
