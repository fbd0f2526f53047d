/*
 * Turns the node tree of a document into the flat list of waypoints that the 3D preview draws. The
 * outline gives each waypoint its place in the tree; from there its parent supplies the kind of
 * motion, and its ancestors can disable it. A waypoint without a parent is left out.
 */
import { entryOf } from '@/program/document/inventory'
import { ancestorsOf, outlineOf, type Place } from '@/program/model/outline'
import { configOf, valuesOf } from '@/program/model/values'
import { frameChoiceOf, frameHolderOf } from '@/program/model/waypoints'
import { reachAt } from '@/program/reach'
import type { WaypointNode } from '@/robot3d/path-preview'
import type { ProgramNode } from '@/shared/program/vuro-program'
import { state } from '@/store'

function motionOf(holder: ProgramNode) {
  const { String_type, Int32_circle_path_mode, Bool_full_circle } = configOf(holder)
  // A motion type that is set wins; a circle is recognised only by its path mode, and a holder
  // with neither gives an empty text.
  if (String_type) return String(String_type)
  if (Int32_circle_path_mode === undefined) return ''
  return Bool_full_circle ? 'MOVE_C_FULL' : 'MOVE_C'
}

function radiusAt(at: Place) {
  const { blendType, blendRadius } = valuesOf(at.node)
  const move = frameHolderOf(at)
  // A shared blend takes its radius from the move that holds the frame, or 0 if none is set there.
  // Without such a move the next line gives 0 as well.
  if (blendType === 'SHARED_BLEND' && move) return Number(valuesOf(move.node).blendRadius ?? 0)
  return blendType === 'WAYPOINT_BLEND' ? Number(blendRadius) : 0
}

/** The box has those of the other program, which may have the same names. */
const ownPoseOf = (node: ProgramNode) =>
  state.data.otherProgram
    ? entryOf({ sort: 'waypoint', name: String(valuesOf(node).waypoint) })?.data
    : undefined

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
      config: { ...configOf(at.node), Float64_blendRadius: radiusAt(at) } as WaypointNode['config'],
      data: ownPoseOf(at.node),
      frame: frameChoiceOf(at),
      // Worked out only when the preview calls it; a failure becomes undefined instead of a
      // rejection.
      reach: (taught) => reachAt(at, taught).catch(() => undefined),
    }))
