import { forwardKinematics } from '@/shared/geometry/kinematics'
import type { Box } from '../box'
import { programVariables } from '../backend/variables'
import { Refused } from '../controller/arm-codes'
import { exampleFiles } from '../examples'
import { generate } from '../script/generate'
import { runTree } from '../script/run-tree'
import { jointsAtNode, startNodeOf } from '../script/start'
import { subject, type Routes } from '../subject'

/** How the open program runs, as a document of the page and as a tree of the box. */
function routes(box: Box): Routes {
  const { arm, openProgram } = box
  const poseAt = (joints: number[]) => forwardKinematics(joints, arm.tcpOffset)

  return {
    'POST /api/program/generate': ({ data, lineNo }) =>
      generate(box, data.VuroProgram.Nodes, 'document', Number(lineNo)),
    'POST /api/program/change-status': () => true,
    'POST /api/program/first-waypoint': ({ data }) =>
      startNodeOf(box, data.VuroProgram.Nodes) ?? null,
    'POST /api/program/variables': () => programVariables(box),

    'GET /api/program-v2/start-waypoint'() {
      const start = startNodeOf(box, openProgram.nodes)
      const joints = jointsAtNode(box, start && box.tree.at(start.id))
      if (!joints) return {}
      const { taught: jointPosition, now } = joints
      return now.length
        ? { pose: poseAt(now), jointPosition, realJointPosition: now }
        : { pose: poseAt(jointPosition), jointPosition, errorCode: Refused.outOfReach }
    },
    'POST /api/program-v2/generate-script': () => generate(box, openProgram.nodes, 'tree'),
    'POST /api/program-v2/execute-script'() {
      runTree(box)
      // As the Play menu promises. A program that has no file yet waits for its name.
      if (openProgram.isSaved && !openProgram.isConsistent) {
        openProgram.save()
        box.tree.pushSaved()
      }
      return true
    },
  }
}

export default subject({
  files: exampleFiles,
  routes,
  on: ({ program }) => ({
    programOpened() {
      program.lastValues.clear()
      if (program.state === 'Stopped') program.variables.clear()
    },
  }),
})
