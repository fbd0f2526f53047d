/*
 * Writes the script of a conveyor node: open the queue, run the resume or standby steps, wait for
 * a workpiece, track it while it is in the workspace, then finish and run the stop steps. The
 * child nodes supply the steps of each phase.
 */
import { inBox } from '@box/kinds'
import { withOffset } from '@box/script/moves'
import { callOf } from '@box/script/quote'
import type { AtStart } from '@box/subjects/conveyors/tracking'
import type { ProgramNode } from '@/shared/program/vuro-program'
import { partsOf } from './children'
import conveyor from './kind'

export default inBox(conveyor, {
  script(v, lua) {
    const id = v.conveyor_id
    const { resume, standby, tracked, stop } = partsOf(lua.at.node)!
    const atStart: AtStart =
      v.start_action_queue_type === 'ASK'
        ? {}
        : {
            keepsQueue: v.start_action_queue_type === 'RESERVE_QUEUE',
            resumes: v.start_action_type === 'CONTINUE_TRACKING',
          }
    function unlessNextWaits(isIgnorable: boolean, steps: ProgramNode[]) {
      if (!isIgnorable) return lua.children(steps)
      lua.block(`if not ${callOf('isWorkpieceWaiting', id)} then`, () => lua.children(steps))
    }

    // The block keeps _resumes local to this node's script.
    lua.block('do', () => {
      lua.line(`local _resumes = ${callOf('openQueue', id, atStart)}`)
      lua.block('if _resumes then', () => lua.children(resume))
      unlessNextWaits(v.standby_point_ignore_flag, standby)
      lua.call('finishMoves')
      // When tracking resumes, the 'or' ends the wait at once without calling takeWorkpiece.
      if (v.conveyor_tracking_target === 'NEW_WORKPIECE')
        lua.line(`waitUntil(function() return _resumes or ${callOf('takeWorkpiece', id)} end)`)
      withOffset(lua, 'startTracking', id, () =>
        lua.watched(callOf('isInWorkspace', id), () => {
          lua.call('reachWorkpiece', id)
          lua.children(tracked)
          lua.call('finishMoves')
        }),
      )
      lua.call('finishTracking', id)
      // With the flag set, the check runs in the script, so a workpiece already waiting skips
      // these steps.
      unlessNextWaits(v.stop_action_ignore_flag, stop)
    })
  },
})
