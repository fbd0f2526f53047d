import { ancestorsOf, outlineOf } from '@/program/model/outline'
import { configOf } from '@/program/model/values'
import type { WaypointNode } from '@/robot3d/path-preview'
import type { ProgramNode } from '@/shared/program/vuro-program'

function motionOf(holder: ProgramNode) {
  const { String_type, Int32_circle_path_mode, Bool_full_circle } = configOf(holder)
  if (String_type) return String(String_type)
  if (Int32_circle_path_mode === undefined) return ''
  return Bool_full_circle ? 'MOVE_C_FULL' : 'MOVE_C'
}

/** The waypoints of a document, as the 3D view takes them. */
export const waypointsOf = (nodes: readonly ProgramNode[]) =>
  outlineOf(nodes)
    .places.filter(({ node, parent }) => parent && node.labelName === 'Waypoint')
    .map((at): WaypointNode => ({
      title: at.node.title,
      type: motionOf(at.parent!.node),
      hasDefined: !!at.node.hasDefined,
      disabled: [at, ...ancestorsOf(at)].some(({ node }) => node.disabled),
      parentTId: at.parent!.id,
      config: configOf(at.node) as WaypointNode['config'],
    }))
