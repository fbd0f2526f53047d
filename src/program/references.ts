import type { ProgramNode } from '@/shared/program/vuro-program'
import { dispatch } from '@/store'
import { backendSupportProgramTree } from '@/store/getters'
import { held, holdDocument, nodes, publish, review, world } from './document/held'
import { forgetVerdicts, lists } from './document/known'
import { editInTurn, settled } from './turns'
import { Draft } from './model/draft'
import type { Sort } from './model/named'
import { renamed, usersOf, usesOf } from './model/references'
import { fieldsOf } from './model/values'

// For the pages of the installation, after the box has taken a change. Each reads what the kinds declare, and leaves
// a document that it has changed unsaved. In a tree the box does all this itself.

/** Every node follows the new name of a signal or a track. */
export const renameReferences = (sort: Sort, from: string, to: string) =>
  follow((before) => renamed(before, { sort, from, to }))

/** The nodes that had chosen a track that is deleted have none. */
export const dropReferences = (sort: Sort, name: string) =>
  follow((before) => {
    const draft = new Draft(before as ProgramNode[], '', world())
    for (const node of usersOf(before, { sort, name })) {
      const uses = usesOf(node).filter(
        (use) => use.sort === sort && use.name === name && fieldsOf(node)[use.field].refers,
      )
      draft.set(node.id, Object.fromEntries(uses.map(({ field }) => [field, ''])))
    }
    return draft.nodes
  })

/** A variable, TCP, feature or payload has come or gone. Nodes keep its name, and are undefined while it is missing. */
export const judgeReferences = () => follow((before) => before as ProgramNode[])

async function follow(change: (nodes: readonly ProgramNode[]) => ProgramNode[]) {
  if (backendSupportProgramTree.value) return
  await holdDocument()
  const { life } = held.value
  const before = nodes()

  // Undo must not bring a name back that the installation no longer has.
  await editInTurn(() => {
    if (life.signal.aborted) return
    held.value.history.rewrite(change)
    publish()
    if (nodes() !== before) dispatch('data/isTempProgram', true)
  })
  await Promise.all(lists.map((list) => list.value && list.reload()))
  forgetVerdicts()
  review()
  await settled()
  if (!life.signal.aborted && nodes() !== before) dispatch('data/isTempProgram', true)
}
