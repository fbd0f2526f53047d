import { flatCraft } from '@/plugins/welding/crafts/fields'
import { transformDataToPro } from '@/plugins/welding/seams/config'
import { transformSchemaToBackend } from '@/plugins/welding/seams/convert'
import { plainNode, type EditSeamNode } from '@/plugins/welding/seams/edited'
import { isWeldNode, type SeamNodeKind } from '@/plugins/welding/seams/kinds'
import type { SeamMotionParams, WeldSeam } from '@/plugins/welding/seams/stored'
import { inverseKinematics, NO_OFFSET } from '@/shared/geometry/kinematics'
import { armConfiguration } from '../controller/arm-configuration'
import { TABLE_CORNER } from '../subjects/welding/cell/reference-points'
import { FACTORY_CRAFTS, FACTORY_MOTION } from '../subjects/welding/records/factory'
import { main, node } from './build'

export const [PLAIN, WEAVING, STITCHING] = FACTORY_CRAFTS.map(flatCraft)

/** In the base, in m; and how far the torch, which points down, is turned about the base's Z. */
export type Place = [x: number, y: number, z: number, turn?: number]

export function taughtAt([x, y, z, turn = 0]: Place) {
  const tcpPose = [x, y, z, Math.PI, 0, turn]
  const [q] = inverseKinematics(armConfiguration.Geometry.q_home, tcpPose, NO_OFFSET)
  return { q, tcpPose, tcpOffset: NO_OFFSET }
}

/** A node of a seam. A weld node has the plain craft, unless it is given another. */
export function at(kind: SeamNodeKind, place: Place, own: Partial<EditSeamNode> = {}) {
  const plain = plainNode(kind, taughtAt(place))
  return { ...plain, weldParam: isWeldNode(plain) ? PLAIN : null, ...own }
}

const { blend_radius, offset_distance, joint_acc, joint_speed, tool_acc, tool_speed } =
  FACTORY_MOTION
const share_motion_parameters = { joint_acc, joint_speed, tool_acc, tool_speed }

export function seamOf(name: string, nodes: EditSeamNode[], own: Partial<SeamMotionParams> = {}) {
  const motion = { back_off_distance: 0, blend_radius, offset_distance, share_motion_parameters }
  const shared_parameters = { ...motion, ...own }
  const globalPoints = [TABLE_CORNER]
  return transformSchemaToBackend({ name, isChecked: true, nodes, shared_parameters, globalPoints })
}

/** The main program of a welding box. With "Sim" the welder is switched off. */
export const jobOf = (run_mode: 'Common' | 'Sim', ...seams: WeldSeam[]) =>
  main(node('Welding', { ...transformDataToPro(seams), run_mode }))
