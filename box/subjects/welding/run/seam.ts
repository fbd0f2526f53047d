import type { EditSeam } from '@/plugins/welding/seams/edited'
import { cross, dot, minus, plus, times, unit, type Vector } from '@/shared/geometry/frame'
import { pose_inverse, pose_trans } from '@/shared/geometry/pose'
import type { Joints } from '@/shared/wire/robot'
import { borderOf } from '../../../controller/arm-course'
import { shifted } from '../../ways/paths'
import { storeReferencePoint } from '../cell/reference-points'
import { backwards, segmentsOf, shiftedByPass } from './segments'
import { failAt, type SeamNode, type Step } from './steps'
import { planStretch } from './stretch'
import { NO_SEAM } from './tracking'
import { Weld, type Tools } from './weld'

const SEARCH_STEP = 0.001 // m
const PARALLEL = 1e-4

/** How far a seam has come, and what its nodes have found so far. */
export interface SeamProgress {
  step: number
  /** Along the stretch of that step, in m. */
  distance: number
  /** Laser and intersection points by their ids, in the base. */
  points: Map<string, Vector>
  /** By which an offset node moves the taught poses after it. */
  shift: Vector
}

export const freshProgress = (): SeamProgress => ({
  step: 0,
  distance: 0,
  points: new Map(),
  shift: [0, 0, 0],
})

/** Where two lines, each through its first and last point, come nearest to each other. */
function crossingOf(lines: Vector[][]) {
  const [[a], [b]] = lines
  const [u, v] = lines.map((line) => unit(minus(line.at(-1)!, line[0])))
  const normal = cross(u, v)
  const area = dot(normal, normal)
  if (!(area > PARALLEL)) return undefined
  const along = (other: Vector) => dot(cross(minus(b, a), other), normal) / area
  return times(plus(plus(a, times(u, along(v))), plus(b, times(v, along(u)))), 0.5)
}

/** A seam while it runs. The class has a method for each kind of step. */
export class SeamRun implements Record<Step['kind'], (step: Step) => unknown> {
  constructor(
    private tools: Tools,
    private seam: EditSeam,
    private progress: SeamProgress,
  ) {}

  async run(steps: Step[]) {
    const { progress, tools } = this
    for (; progress.step < steps.length; progress.step++, progress.distance = 0) {
      const step = steps[progress.step]
      await tools.travel.untilFree()
      tools.reach(step.nodes.at(step.pass?.isBackwards ? -1 : 0)!.line)
      await this[step.kind](step)
    }
    tools.torch.countSeam()
  }

  mark() {}

  air({ nodes: [node] }: Step) {
    return this.tools.travel.goTo(this.jointsOf(node))
  }

  async stretch({ nodes, pass }: Step) {
    const { box, travel } = this.tools
    // A node that was taught with another tool means the same place of the flange.
    const { tcpOffset } = nodes[0]
    const taught = nodes.map((node, index) => {
      const flange = pose_trans(this.poseOf(node, nodes[index - 1]), pose_inverse(node.tcpOffset))
      return { node: { ...node, tcpOffset }, pose: pose_trans(flange, tcpOffset) }
    })
    const stations = pass ? shiftedByPass(taught, pass) : taught
    const segments = pass?.isBackwards ? backwards(segmentsOf(stations)) : segmentsOf(stations)
    const { node, pose } = segments[0]?.from ?? stations[0]
    const planning = { tcpOffset, limits: box.arm.limits, blend: travel.motion.blend_radius, pass }
    const stretch = planStretch(travel.jointsFor(node, pose), segments, planning)
    if (stretch.pieces.some(({ isTracked }) => isTracked)) box.lineLaser.prepare()

    const weld = new Weld(this.tools, stretch, this.progress.distance)
    await travel.approach(stretch.way.at(weld.distance))
    if (stretch.pieces.length)
      await weld.run().finally(() => (this.progress.distance = weld.distance))
    await travel.lift()
  }

  async spot({ nodes: [node], pass }: Step) {
    const { travel, torch } = this.tools
    const craft = pass?.craft ?? node.weldParam!
    await travel.approach(this.jointsOf(node))
    do await torch.strike(craft)
    while (!(await torch.lasts(craft.motion.spot_weld_time, craft)))
    await torch.finish(craft)
    await travel.lift()
  }

  async seek({ nodes: [node] }: Step) {
    const { box, travel } = this.tools
    const { laser_channel, laser_seek_wait_time = 0, laser_seek_holdtime = 0 } = node.laserParam!
    const joints = this.jointsOf(node)
    box.lineLaser.prepare(laser_channel)
    await travel.goTo(joints)
    await travel.wait((laser_seek_wait_time + laser_seek_holdtime) / 1000)
    await travel.untilFree()
    this.findAt(node, joints)
  }

  /** The search ends where the seam comes into view or, if it is seen from the start, where it is last seen. */
  async explore({ nodes: [start, end] }: Step) {
    const { box, travel, reach } = this.tools
    const { laser_channel, laser_until_speed = 0 } = end.laserParam!
    const joints = this.jointsOf(start)
    const way = travel.lineFrom(joints, this.poseOf(end))
    box.lineLaser.prepare(laser_channel)
    await travel.goTo(joints)
    reach(end.line)

    const sees = (distance: number) => !!box.lineLaser.locate(way.at(distance))
    const wasSeen = sees(0)
    let near = 0
    while (near < way.length && sees(near + SEARCH_STEP) === wasSeen) near += SEARCH_STEP
    const far = near + SEARCH_STEP
    const border = wasSeen ? borderOf(sees, far, near) : borderOf(sees, near, far)
    const length = Math.min(way.length, border)
    const speed = (!travel.isFast && laser_until_speed / 1000) || undefined
    await travel.along(() => ({ ...way, length }), speed)
    this.findAt(end, way.at(length))
  }

  intersection({ nodes: [node] }: Step) {
    const { ref_line1, ref_line2 } = node.intersection_ref_lines!
    const point = crossingOf([ref_line1, ref_line2].map((ids) => ids.map((id) => this.point(id))))
    if (!point) failAt(node, 'the two lines do not cross')
    const { intersectionTargetNode: own, intersectionTargetGlobalNode: global } = node
    if (own) this.progress.points.set(own.id, point)
    const tcp_pose = [...point, ...node.tcpPose.slice(3)]
    if (global) storeReferencePoint(this.tools.box, global.id, { tcp_pose, tcp: node.tcpOffset })
  }

  offset({ nodes: [node] }: Step) {
    const { ref_pt1, ref_pt2 } = node.offset_ref_pts!
    this.progress.shift = minus(this.point(ref_pt2!.id), this.point(ref_pt1!.id))
  }

  private findAt(node: SeamNode, joints: Joints) {
    const found = this.tools.box.lineLaser.locate(joints) ?? failAt(node, NO_SEAM)
    if (node.laserTargetNode) this.progress.points.set(node.laserTargetNode.id, found)
  }

  /** A global one as the box has it now, or else as the seam has stored it. */
  private point(id: string): Vector {
    const globals = [...this.tools.box.installation.data.referencePoints, ...this.seam.globalPoints]
    return (
      this.progress.points.get(id) ?? globals.find(({ uuid }) => uuid === id)!.tcp_pose.slice(0, 3)
    )
  }

  /** A tracking whose end names the point of its start goes the taught way from there. */
  private poseOf(node: SeamNode, before?: SeamNode) {
    const { tcpPose, useLaserTargetNode: used } = node
    if (!used) return shifted(tcpPose, this.progress.shift)
    const isFromStart = node.nodeType === 'trackEnd' && before?.useLaserTargetNode?.id === used.id
    return shifted(tcpPose, minus(this.point(used.id), (isFromStart ? before : node).tcpPose))
  }

  private jointsOf(node: SeamNode) {
    return this.tools.travel.jointsFor(node, this.poseOf(node))
  }
}
