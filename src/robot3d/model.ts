import { Euler, Group, Matrix4, Quaternion, Vector3, type Object3D } from 'three'
import { clamp } from '@/shared/formats/numbers'
import type { Joint, Origin, RobotDescription, Visual } from './urdf'

/** What is read once and shared by all copies of a robot. */
export interface ModelParts {
  description: RobotDescription
  /** What could be loaded. */
  bodies: Map<Visual, Object3D>
}

/** Denavit and Hartenberg's parameters of a joint: the calibrated ones minus the nominal ones. */
export type JointDifference = Readonly<Record<'theta' | 'd' | 'a' | 'alpha', number>>

const FULL_TURN = 2 * Math.PI

/** A robot that can be drawn, with joints of its own. */
export class RobotModel {
  /** The link that hangs on no joint. */
  readonly root: Object3D
  private links = new Map<string, Object3D>()
  private joints = new Map<string, Joint & { node: Object3D; rest: Object3D }>()

  constructor({ description, bodies }: ModelParts, differences: readonly JointDifference[] = []) {
    const { links, joints } = description
    for (const { name, visuals } of links) {
      const link = new Group()
      for (const visual of visuals) {
        const body = bodies.get(visual)
        if (body) link.add(placed(new Group().add(body.clone()), visual.origin))
      }
      this.links.set(name, link)
    }
    joints.forEach((joint, index) => this.hang(joint, differences[index]))
    const root = links.find(({ name }) => !joints.some(({ child }) => child === name))
    this.root = this.links.get(root?.name ?? '') ?? new Group()
  }

  /** Stretched out, in m. */
  get reach() {
    return [...this.joints.values()].reduce((sum, { rest }) => sum + rest.position.length(), 0)
  }

  link(name: string) {
    return this.links.get(name)
  }

  hasJoint(name: string) {
    return this.joints.has(name)
  }

  /** Turns or moves a joint and those that follow it. */
  setJoint(name: string, value: number) {
    const joint = this.joints.get(name)
    if (!joint || !Number.isFinite(value)) return
    const { node, rest, type, hasLimits } = joint
    const axis = new Vector3(...joint.axis).normalize()
    // Descriptions are careless about limits; the controller isn't.
    const allowed = hasLimits ? clamp(value, -FULL_TURN, FULL_TURN) : value

    if (type === 'revolute' || type === 'continuous') {
      const turn = new Quaternion().setFromAxisAngle(axis, type === 'revolute' ? allowed : value)
      node.quaternion.copy(rest.quaternion).multiply(turn)
    } else if (type === 'prismatic') {
      node.position.copy(rest.position)
      node.translateOnAxis(axis, allowed)
    }
    for (const { name: follower, mimic } of this.joints.values()) {
      if (mimic?.joint === name) this.setJoint(follower, value * mimic.multiplier + mimic.offset)
    }
  }

  private hang(joint: Joint, difference?: JointDifference) {
    const node = placed(new Group(), joint.origin)
    if (difference) node.applyMatrix4(correction(difference))
    this.joints.set(joint.name, { ...joint, node, rest: node.clone() })

    const child = this.links.get(joint.child)
    if (child) node.add(child)
    this.links.get(joint.parent)?.add(node)
  }
}

function placed(object: Object3D, { xyz, rpy: [roll, pitch, yaw] }: Origin) {
  object.position.fromArray(xyz)
  object.quaternion.setFromEuler(new Euler(roll, pitch, yaw, 'ZYX'))
  return object
}

/** The joints' frames lie on their side in those of a description. */
function correction({ theta, d, a, alpha }: JointDifference) {
  const side = new Matrix4().makeRotationX(Math.PI / 2)
  return side
    .clone()
    .multiply(new Matrix4().makeRotationZ(theta))
    .multiply(new Matrix4().makeTranslation(a, 0, d))
    .multiply(new Matrix4().makeRotationX(alpha))
    .multiply(side.invert())
}
