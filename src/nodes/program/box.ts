/*
 * Writes the main program's script and answers the node functions for its start points and
 * sequences. Both functions work on the box's tree, and the second one edits it.
 */
import { inBox } from '@box/kinds'
import { startPoints, startText } from '@/program/model/start-point'
import program from './kind'

/**
 * The reverse of the table that the editor uses to name an action.
 */
const FLAGS = {
  BEFORE_START: 'addBeforeStartSequence',
  AFTER_STOP: 'addAfterStopSequence',
  BEFORE_RESUME: 'addBeforeResumeSequence',
  AFTER_PAUSE: 'addAfterPauseSequence',
}

export default inBox(program, {
  stage: 'main',
  script(v, lua) {
    // The field is a percentage: 50 becomes 0.5.
    if (v.hasStartFraction) lua.call('setSpeedFraction', v.startFraction / 100)
    lua.repeat(v.loopForever, lua.children)
  },
  functions: ({ tree }) => ({
    'MainProgramNode.getWaypointLineNumber'() {
      const { nodes, world } = tree
      return { waypointList: startPoints(nodes).map((at) => startText(at, world)) }
    },
    'MainProgramNode.addProgramNodeByAction'(action, isWanted) {
      tree.edit((draft) => {
        draft.keepsNames = true
        draft.set(tree.mainId, { [FLAGS[action]]: isWanted })
      })
      return true
    },
  }),
})
