import { sdkErrorText } from '@/shared/messages/error-texts'
import { MsgTypeEnum } from '@/shared/wire/socket'
import type { Box } from '../box'
import { join, nameOf } from '../backend/files'
import { Refusal } from '../doors/refusal'
import { nodesByLine, treeNode } from '../backend/tree'
import { programVariables } from '../backend/variables'
import { exampleFiles } from '../examples'
import { subject, type Routes } from '../subject'

/** The open program, as a document of the page and as a tree of the box. */
function routes(box: Box): Routes {
  const { openProgram, program, clients } = box
  const waypointOf = (name: unknown) => openProgram.content.waypoints[String(name)] ?? null
  const tree = (change: () => void) => {
    change()
    return openProgram.tree
  }
  const place = (name: string, path = '/') => join(path, nameOf('PROGRAM', name))

  return {
    'POST /api/program/generate': () => openProgram.content.script,
    'POST /api/program/change-status': () => true,
    'POST /api/program/first-waypoint': () => openProgram.startNode ?? null,
    'GET /api/program/waypoint/': (_query, name) => waypointOf(name),
    'POST /api/program/waypoint/bulk': () => openProgram.content.waypoints,
    'POST /api/program/variables': () => programVariables(box),

    'GET /api/program-v2/get-program-base-info': () => openProgram.baseInfo,
    'GET /api/program-v2/all-program': () => openProgram.tree,
    'POST /api/program-v2/new-program': () => tree(() => openProgram.create()),
    'POST /api/program-v2/load': ({ name, path }) =>
      tree(() => openProgram.load(place(name, path))),
    'POST /api/program-v2/io-switch-program': ({ fileRelativePath }) =>
      tree(() => openProgram.load(place(fileRelativePath))),
    'POST /api/program-v2/save'({ name, path }) {
      openProgram.save(place(name, path))
      return openProgram.baseInfo
    },
    'GET /api/program-v2/completion-status': () =>
      openProgram.nodes.every(({ hasDefined, disabled }) => hasDefined || disabled),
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
    'GET /api/program-v2/query-node-by-line-number'({ lineNumber }) {
      const node = openProgram.nodeAt(Number(lineNumber))
      return node ? treeNode(node) : null
    },

    'GET /api/program-v2/trajectory-points'() {
      const points = nodesByLine(openProgram.nodes)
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
  since: { programTree: ['/api/program-v2/'] },
})
