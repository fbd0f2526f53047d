/*
 * Solves anew where a taught waypoint lies, with the TCPs and features as they are now. The node's
 * choice of frame is looked up among these, and `solve` goes to `targetOf` as the way to ask the
 * controller for joints.
 */
import { features, tcps } from '@/link/installation/lists'
import { getRobotProxy } from '@/link/sdk/sdk'
import { moveFrameOf, targetOf } from '@/shared/geometry/target'
import type { Joints, Pose } from '@/shared/wire/robot'
import { withOwnPoints } from './document/inventory'
import type { Place } from './model/outline'
import { anchorOf, frameChoiceOf } from './model/waypoints'

/**
 * Any code but 0 gives an empty list instead of an error, which `jointsNow` in the run takes as
 * out of reach.
 */
async function solve(near: Joints, flange: Pose) {
  const algorithm = getRobotProxy().getRobotAlgorithm()
  const [joints, code] = await algorithm.inverseToolKinematics(near, flange)
  return code === 0 ? joints : []
}

/** Where the fixed waypoint of a document's node is now, solved by the controller. Nothing: its feature or TCP is lost. */
export async function reachAt(at: Place, taught: Parameters<typeof targetOf>[0]) {
  const [allTcps, allFeatures] = await Promise.all([tcps.latest(), features.latest()])
  const installed = { tcps: allTcps, features: withOwnPoints(allFeatures) }
  const frame = moveFrameOf(frameChoiceOf(at), installed)
  if (!frame) return
  const { pose, joints } = targetOf(taught, anchorOf(at.node, 'waypoint'), frame, solve)
  return { pose, joints: await joints, tool: frame.tool }
}
