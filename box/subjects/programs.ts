import { forwardKinematics } from '@/shared/geometry/kinematics'
import { MsgTypeEnum } from '@/shared/wire/socket'
import type { Box } from '../box'
import { programVariables } from '../backend/variables'
import { exampleFiles } from '../examples'
import { generate } from '../script/generate'
import { runTree } from '../script/run-tree'
import { jointsAtNode, pointsOfRun, startNodeOf } from '../script/start'
import { subject, type Routes } from '../subject'

/** How the open program runs, as a document of the page and as a tree of the box. */
function routes(box: Box): Routes {
  const { arm, openProgram, clients } = box
  const poseAt = (joints: number[]) => forwardKinematics(joints, arm.tcpOffset)

  return {
    'POST /api/program/generate': ({ data, lineNo }) =>
      generate(box, data.VuroProgram.Nodes, 'document', Number(lineNo)),
    'POST /api/program/change-status': () => true,
    'POST /api/program/first-waypoint': ({ data }) =>
      startNodeOf(box, data.VuroProgram.Nodes) ?? null,
    'POST /api/program/variables': () => programVariables(box),

    'GET /api/program-v2/start-waypoint'() {
      const joints = jointsAtNode(box, startNodeOf(box, openProgram.nodes))
      return joints ? { pose: poseAt(joints), jointPosition: joints } : {}
    },
    'POST /api/program-v2/generate-script': () => generate(box, openProgram.nodes, 'tree'),
    'POST /api/program-v2/execute-script'() {
      runTree(box)
      return true
    },

    'GET /api/program-v2/trajectory-points'() {
      const points = pointsOfRun(openProgram.nodes)
        .map((node) => jointsAtNode(box, node))
        .flatMap((joints) => (joints ? [poseAt(joints).slice(0, 3)] : []))
      clients.tell(MsgTypeEnum.TRAJECTORY_POINT, {
        hasFirstWaypoint: true,
        points,
        trajectoryPoints: points,
      })
      return true
    },
    'POST /api/program-v2/stop-trajectory-calculation': () => true,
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
