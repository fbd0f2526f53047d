import { forwardKinematics } from '@/shared/geometry/kinematics'
import { pose_trans } from '@/shared/geometry/pose'
import { pause } from '@/shared/waiting/pause'
import type { Joints, Pose } from '@/shared/wire/robot'
import type { WeldMotionParams } from '@/shared/wire/welding-crafts'
import type { Box } from '../../../box'
import { Refused } from '../../../controller/arm-codes'
import { legOf, refusalOf, type Leg } from '../../../controller/arm-course'
import { jointWay, lineWay, type Way } from '../../../controller/arm-ways'
import type { Caller } from '../../../controller/lua/run'
import { refuse, wayOrRefuse } from '../../ways/paths'
import { failAt, type SeamNode } from './steps'

const LOOK = 10 // ms

/** The moves and waits of a run while nothing burns. Each throws once the run is over. */
export class Travel {
  /** The speeds and distances of the seam that runs. */
  motion: WeldMotionParams
  /** How often the run was paused or stopped. */
  interruptions = 0

  /** `isFast`: a fast simulation, which waits for nothing. */
  constructor(
    private box: Box,
    readonly caller: Caller,
    readonly isFast: boolean,
  ) {
    this.motion = box.installation.data.weldMotion
  }

  /** The posture in which the node was taught, for this pose of its tool. That tool is mounted. */
  jointsFor(node: SeamNode, pose: Pose) {
    const { arm } = this.box
    arm.tcpOffset = node.tcpOffset
    const [joints] = arm.solve(node.q, pose)
    return joints.length ? joints : failAt(node, Refused.outOfReach)
  }

  goTo(joints: Joints) {
    const { joint_speed, joint_acc } = this.motion
    return this.follow((from) => legOf(jointWay(from, joints), joint_speed, joint_acc))
  }

  /** To the lift distance above these joints, then straight down. */
  async approach(joints: Joints) {
    const up = this.wayUp(joints)
    await this.goTo(up.at(up.length))
    await this.along(() => ({ ...up, at: (distance) => up.at(Math.max(0, up.length - distance)) }))
  }

  lift() {
    return this.along((from) => this.wayUp(from))
  }

  along(wayFrom: (joints: Joints) => Way, speed = this.motion.tool_speed) {
    return this.follow((from) => legOf(wayFrom(from), speed, this.motion.tool_acc))
  }

  lineFrom(joints: Joints, pose: Pose) {
    return wayOrRefuse(lineWay(joints, pose, this.box.arm))
  }

  /** False: a pause has cut it short. `look` is called meanwhile, and may throw. */
  async wait(seconds: number, look = () => {}) {
    const { interruptions, caller } = this
    const end = performance.now() + (this.isFast ? 0 : (1000 * seconds) / this.box.options.pace)
    while (interruptions === this.interruptions) {
      look()
      const rest = end - performance.now()
      if (!(rest > 0)) return true
      await pause(Math.min(LOOK, rest), caller.signal)
    }
    return false
  }

  /** Resolves when no pause holds the run. */
  async untilFree() {
    const { signal } = this.caller
    while (this.box.program.moves.isHeld) await pause(LOOK, signal)
    signal.throwIfAborted()
  }

  private wayUp(joints: Joints) {
    const pose = forwardKinematics(joints, this.box.arm.tcpOffset)
    return this.lineFrom(joints, pose_trans(pose, [0, 0, -this.motion.offset_distance, 0, 0, 0]))
  }

  private async follow(legFrom: (joints: Joints) => Leg) {
    await this.box.program.moves.follow(this.caller, (from) => {
      const leg = legFrom(from)
      const code = refusalOf(leg.speed, leg.acceleration)
      return code ? refuse(code) : { leg }
    })
    this.caller.signal.throwIfAborted()
  }
}
