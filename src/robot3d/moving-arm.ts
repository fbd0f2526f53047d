import { Group, Quaternion, type Object3D } from 'three'
import { flangeOf, ghostArm, setJoints, wholeArm, type ArmLook } from './arm'
import { dispose } from './dispose'
import { Glide } from './glide'
import type { RobotModel } from './model'
import { placedAt, smallFrame } from './shapes'

const NO_OFFSET = [0, 0, 0, 0, 0, 0]

/** The arm with its tool centre point, and a ghost that shows where it would be. */
export class MovingArm {
  readonly place = new Group()
  readonly ghostPlace = new Group()
  readonly tcp = new Group().add(smallFrame())
  readonly tcpPlace = new Group().add(this.tcp)
  /** Hangs on the flange, whatever the tool offset. */
  readonly spheres = new Group()
  private arm?: RobotModel
  private ghost?: RobotModel
  private flange?: Object3D
  private ghostJoints: readonly number[] = []
  private offset: readonly number[] = []

  private joints = new Glide((joints) => this.arm && setJoints(this.arm, joints))
  private turn = new Quaternion()
  private pose = new Glide(([x, y, z, ...turn]) => {
    this.tcpPlace.position.set(x, y, z)
    this.tcpPlace.quaternion.fromArray(turn).normalize()
  })
  readonly glides = [this.joints, this.pose]

  get isThere() {
    return !!this.arm
  }

  /** In m. */
  get reach() {
    return this.arm?.reach ?? 1.2
  }

  /** Takes the place of the arm that was shown before. */
  become(look: ArmLook, ghostColor?: string) {
    this.leave()
    this.arm = wholeArm(look)
    this.ghost = ghostArm(look, ghostColor)
    this.flange = flangeOf(this.arm, look.dof)
    this.flange?.add(this.spheres)
    this.place.add(this.arm.root)
    this.ghostPlace.add(this.ghost.root)
    this.haunt(this.ghostJoints)
    this.tryOffset(this.offset)
  }

  leave() {
    this.tcpPlace.add(this.tcp) // it may hang on the flange
    this.spheres.removeFromParent()
    dispose(this.place)
    dispose(this.ghostPlace)
    this.arm = this.ghost = this.flange = undefined
  }

  follow(joints: readonly number[]) {
    this.joints.aim(joints)
  }

  followTcp(pose: readonly number[]) {
    if (pose.length !== 6) return
    const { position, quaternion } = placedAt(new Group(), pose)
    // A turn can be written with either sign: the other one would lead the long way round.
    const sign = quaternion.dot(this.turn) < 0 ? -1 : 1
    this.turn.fromArray(quaternion.toArray().map((value) => sign * value))
    this.pose.aim([...position.toArray(), ...this.turn.toArray()])
  }

  /** Shows the tool centre point where an offset from the flange would put it; without one, where it is. */
  tryOffset(offset: readonly number[]) {
    this.offset = offset
    const [place, pose] =
      this.flange && offset.length === 6 ? [this.flange, offset] : [this.tcpPlace, NO_OFFSET]
    place.add(placedAt(this.tcp, pose))
  }

  haunt(joints: readonly number[]) {
    this.ghostJoints = joints
    if (this.ghost) setJoints(this.ghost, joints)
  }

  /** Holds a posture while `act` runs. */
  hold<T>(joints: readonly number[], act: () => T) {
    if (this.arm) setJoints(this.arm, joints)
    const outcome = act()
    this.joints.step()
    return outcome
  }
}
