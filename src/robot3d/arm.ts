import {
  BoxGeometry,
  Euler,
  Mesh,
  type BufferGeometry,
  type Material,
  type MeshPhongMaterial,
  type Object3D,
} from 'three'
import { jointNames } from '@/shared/robot/constants'
import { RobotModel, type JointDifference, type ModelParts } from './model'

/** What the connected arm looks like. */
export interface ArmLook {
  parts: ModelParts
  differences: readonly JointDifference[]
  /** The number of its joints. */
  dof: number
  /** What hangs on the flange, and where. */
  mounted: { parts: ModelParts; pose: readonly number[] }[]
}

/** The arm is on a layer of its own as well: pictures of a posture show nothing else. */
export const ARM = 1
/** Boxes in place of its parts: nobody sees the difference in a soft shade. */
export const SHADE = 2

/** The arm as it stands there, with its tool. */
export function wholeArm({ parts, differences, dof, mounted }: ArmLook) {
  const arm = new RobotModel(parts, differences)
  const bodies: Mesh[] = []
  arm.root.traverse((part) => {
    part.layers.enable(ARM)
    if (part instanceof Mesh) bodies.push(part)
  })
  for (const body of bodies) body.add(shadeBox(body.geometry))
  for (const { parts: tool, pose } of mounted) {
    const { root } = new RobotModel(tool)
    const [x, y, z, rx, ry, rz] = pose
    root.position.set(x, y, z)
    root.quaternion.setFromEuler(new Euler(rx, ry, rz, 'XYZ'))
    flangeOf(arm, dof)?.add(root)
  }
  return arm
}

function shadeBox(geometry: BufferGeometry) {
  if (!geometry.boundingBox) geometry.computeBoundingBox()
  const { min, max } = geometry.boundingBox!
  const box = new Mesh(new BoxGeometry(max.x - min.x, max.y - min.y, max.z - min.z))
  box.position.addVectors(min, max).divideScalar(2)
  box.layers.set(SHADE)
  return box
}

/** Where the ghost stands in the arm itself, nothing is seen of it. */
const GHOSTLY = { transparent: true, opacity: 0.5, polygonOffset: true, polygonOffsetUnits: 400 }

/** An arm that can be looked through; in one colour, if that is given. */
export function ghostArm({ parts, differences }: ArmLook, color?: string) {
  const arm = new RobotModel(parts, differences)
  const ghostly = (material: Material) => {
    const ghost = (material as MeshPhongMaterial).clone()
    if (color) ghost.color.set(color)
    return Object.assign(ghost, GHOSTLY)
  }
  arm.root.traverse((part) => {
    if (!(part instanceof Mesh)) return
    const { material } = part as Mesh
    part.material = Array.isArray(material) ? material.map(ghostly) : ghostly(material)
  })
  return arm
}

export function flangeOf(arm: RobotModel, dof: number): Object3D | undefined {
  return (dof === 6 ? arm.link('wrist3_Link') : undefined) ?? arm.link(`link${dof}`)
}

/** Some descriptions just number their joints. */
export function setJoints(arm: RobotModel, joints: readonly number[]) {
  for (const [index, angle] of joints.entries()) {
    const name = jointNames[index]
    arm.setJoint(name && arm.hasJoint(name) ? name : `joint${index + 1}`, angle)
  }
}
