/*
 * Runs a series of value changes on a conveyor tracking node, one edit after another, and compares
 * the names of the children that are left. The start node has a Move and two folders, one titled
 * in simplified and one in traditional Chinese. The cases therefore also show that a folder is
 * found by its title in a language other than the current one.
 */
import { expect, test } from 'vitest'
import { edited } from '@test/helpers/sketch'
import type { Step } from '@/program/model/draft'
import type { Values } from '@/program/model/fields'
import { childrenOf, outlineOf } from '@/program/model/outline'
import { valuesOf } from '@/program/model/values'

const ASK = { start_action_queue_type: 'ASK', start_action_type: '' }
const RESUME = { start_action_queue_type: 'RESERVE_QUEUE', start_action_type: 'CONTINUE_TRACKING' }
const childrenIn = ({ nodes, selected }: Step) =>
  childrenOf(outlineOf(nodes).byId.get(selected)!.node)

/** Of a node whose folders were made in Chinese. */
function after(changes: Values[]) {
  const made = edited(
    'Program(*ConveyorTracking(Move(Waypoint) Folder(Empty) Folder(Empty)))',
    (draft) => {
      // The first child is the Move, so slice(1) leaves the two folders, and place 0 or 1 picks
      // the title.
      const folders = childrenOf(draft.at().node).slice(1)
      for (const [place, { id }] of folders.entries())
        draft.set(id, { folder_name: ['跟踪运动', '停止動作'][place] })
    },
  )
  const step = changes.reduce<Step>(
    (before, values) => edited(before, (draft) => draft.set(draft.selected, values)),
    made,
  )
  return childrenIn(step)
    .map((node) => valuesOf(node).folder_name ?? node.labelName)
    .join()
}

// In the fourth case only start_action_type changes, so the stored RESERVE_QUEUE still counts when
// the Resume folder is removed. In the last, the new Stop folder has to land before Resume.
test.each<[Values[], string]>([
  [[{ standby_point_flag: false }, { stop_action_flag: false }], '跟踪运动'],
  [[{ standby_point_flag: false }, { standby_point_flag: true }], 'Move,跟踪运动,停止動作'],
  [[RESUME, ASK], 'Move,跟踪运动,停止動作,Resume Action'],
  [[RESUME, { start_action_type: 'ABANDON_TRACKING' }], 'Move,跟踪运动,停止動作'],
  [
    [{ stop_action_flag: false }, ASK, { stop_action_flag: true }],
    'Move,跟踪运动,Stop Action,Resume Action',
  ],
])('%j leaves %s', (changes, children) => {
  expect(after(changes)).toBe(children)
})
