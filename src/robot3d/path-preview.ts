import { writeLog } from '@/host/log'
import { minus, plus, times } from '@/shared/geometry/frame'
import {
  circleFourthPoint,
  isSamePose,
  pathMovec,
  pathMovel,
  pose_inverse,
  pose_trans,
} from '@/shared/geometry/pose'
import type { Waypoint } from '@/shared/wire/programs'
import type { Joints, Pose, RobotAlgorithm } from '@/shared/wire/robot'

/** A waypoint of a program document; they come in the order of the program. */
export interface WaypointNode {
  title: string
  /** How its parent moves to it. */
  type: string
  hasDefined: boolean
  disabled: boolean
  parentTId: string
  config: {
    Waypoint_waypoint: string
    String_type: string
    Float64_blendRadius: number
    /** Under the waypoint's name: what was taught. */
    [name: string]: unknown
  }
  data?: Taught
  /** What `reach` depends on: the path is drawn anew when that changes. */
  frame?: unknown
  /** Where it is now, if that may not be where it was taught. Nothing, or no joints: it can't be reached. */
  reach?(taught: Taught): Promise<Pick<Stop, 'pose' | 'joints' | 'tool'> | undefined>
}

type Taught = Pick<Waypoint, 'pose' | 'position'>

export interface Stop {
  pose: Pose
  joints: Joints
  /** The TCP of its move, where that is known. */
  tool?: Pose
  /** Within it the corner is blended. */
  radius: number
  type: string
  parent: string
}

const STEP = 0.05 // m
const JOINT_STEPS = 12

/** The taught waypoints of a program. `read` looks up those that their node doesn't hold. */
export async function stopsOf(
  nodes: readonly WaypointNode[],
  read: (name: string) => Promise<Taught | null | undefined>,
): Promise<Stop[]> {
  const stops = nodes
    .filter(({ hasDefined, disabled }) => hasDefined && !disabled)
    .filter(({ config }) => config.String_type === 'POSITION') // others are known when it runs
    .map(async ({ type, parentTId, config, data, reach }) => {
      const name = config.Waypoint_waypoint
      const taught = (config[name] as Taught | undefined) ?? data ?? (await read(name))
      if (!taught) return []
      const now = reach ? await reach(taught) : { pose: taught.pose, joints: taught.position }
      if (!now?.joints.length) return []
      return [{ ...now, radius: config.Float64_blendRadius, type, parent: parentTId }]
    })
  return (await Promise.all(stops)).flat()
}

type Places = readonly (readonly number[])[]

interface Leg {
  from: Stop
  to: Stop
  next?: Stop
}

export interface Controller extends Pick<RobotAlgorithm, 'pathMovej' | 'forwardKinematics'> {
  /** The TCP for which it answers. */
  tool: Pose
}

/** The lines along which a program moves. Only the controller knows the way of a joint move. */
export async function linesOf(stops: readonly Stop[], controller: Controller) {
  const ways: Record<string, (leg: Leg) => Places | Promise<Places>> = {
    MOVE_L: ({ from, to }) => [
      from.pose,
      ...pathMovel(from.pose, from.radius, to.pose, to.radius, STEP),
      to.pose,
    ],
    MOVE_J: async (leg) => [leg.from.pose, ...(await jointWay(leg, controller)), leg.to.pose],
    MOVE_C: arc,
    MOVE_C_FULL: arc,
  }
  const lines: Places[] = []
  try {
    for (let i = 1; i < stops.length; i++) {
      const leg = { from: stops[i - 1], to: stops[i], next: stops[i + 1] }
      lines.push((await ways[leg.to.type]?.(leg)) ?? [])
    }
  } catch (error) {
    writeLog(`The path can't be drawn to its end: ${error}`, { level: 'WARN' })
  }
  return lines.filter(({ length }) => length)
}

async function jointWay({ from, to }: Leg, { tool, pathMovej, forwardKinematics }: Controller) {
  if (!to.tool || isSamePose(to.tool, tool))
    return pathMovej(from.joints, from.radius, to.joints, to.radius, STEP)

  // The controller's path has no rotations, so that of another TCP can't be worked out from it.
  const toOwnTool = pose_trans(pose_inverse(tool), to.tool)
  const step = times(minus(to.joints, from.joints), 1 / JOINT_STEPS)
  const places = Array.from({ length: JOINT_STEPS - 1 }, async (_, i) => {
    const [pose, code] = await forwardKinematics(plus(from.joints, times(step, i + 1)))
    return code ? [] : [pose_trans(pose, toOwnTool)]
  })
  return (await Promise.all(places)).flat()
}

/** Through both points of a circle's node, and for a full circle back to where it began. */
function arc({ from, to, next }: Leg) {
  // The way through two points is drawn with the node's first one, and only if the second is known too.
  if (next?.parent !== to.parent) return []
  const there = pathMovec(from.pose, from.radius, to.pose, next.pose, next.radius, STEP)
  if (to.type === 'MOVE_C') return there
  const half = circleFourthPoint(from.pose, to.pose, next.pose)
  return [...there, ...pathMovec(next.pose, from.radius, half, from.pose, next.radius, STEP)]
}
