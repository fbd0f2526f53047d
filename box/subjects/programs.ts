import { everyNode } from '@/program/model/outline'
import { sdkErrorText } from '@/shared/messages/error-texts'
import { MsgTypeEnum } from '@/shared/wire/socket'
import type { Box } from '../box'
import { Refusal } from '../doors/refusal'
import { programVariables } from '../backend/variables'
import { exampleFiles } from '../examples'
import { subject, type Routes } from '../subject'

/** How the open program runs, as a document of the page and as a tree of the box. */
function routes(box: Box): Routes {
  const { openProgram, program, clients } = box
  const waypointOf = (name: unknown) => box.named.taught.get(String(name)) ?? null

  return {
    'POST /api/program/generate': () => openProgram.content.script,
    'POST /api/program/change-status': () => true,
    'POST /api/program/first-waypoint': () => openProgram.startNode ?? null,
    'POST /api/program/variables': () => programVariables(box),

    'GET /api/program-v2/start-waypoint'() {
      const { config } = openProgram.startNode ?? {}
      const waypoint = config && waypointOf(config.Waypoint_waypoint)
      return waypoint ? { pose: waypoint.pose, jointPosition: waypoint.position } : {}
    },
    'POST /api/program-v2/generate-script': () => openProgram.content.script,
    'POST /api/program-v2/execute-script'() {
      const code = program.start(openProgram.content.script)
      if (code) throw new Refusal(5301, sdkErrorText(code) ?? `Error ${code}`)
      return true
    },

    'GET /api/program-v2/trajectory-points'() {
      const points = everyNode(openProgram.nodes)
        .map(({ config }) => config && waypointOf(config.Waypoint_waypoint)?.pose.slice(0, 3))
        .filter((point) => point !== undefined && point !== '')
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
})
