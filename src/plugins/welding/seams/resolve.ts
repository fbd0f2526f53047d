import type { EditWeldParam, MultiPassRecord } from '@/shared/wire/welding-crafts'
import type { Catalogue } from '../crafts/catalogue'
import type { EditSeam } from './edited'
import { aboutNodes, lostReference } from './faults'
import { kindOfStored, SEAM_NODE_KINDS } from './kinds'
import { craftOf, type SeamMotionParams, type WeldSeam, type WeldSeamNode } from './stored'

// Binds the seams to the crafts, sets and motion parameters as they are now.

/** A document has the name in the language in which it was made. */
export const CUSTOM_SKILL_NAMES = ['Custom Skill', '自定义工艺']

/** The values of a custom skill live in its node. */
export const isCustomSkill = (craft?: { name?: string } | null) =>
  CUSTOM_SKILL_NAMES.includes(craft?.name ?? '')

type Named = { uuid: string; name: string }

const lookUp = <T extends Named>(list: T[], { uuid, name }: Named) =>
  (uuid && list.find((one) => one.uuid === uuid)) || list.find((one) => one.name === name)

/** An empty list changes nothing: it would count all crafts that the seams name as deleted. */
const presentCraft = <T extends Named>(craft: T, { crafts }: Catalogue) =>
  crafts?.length ? (lookUp(crafts, craft) ?? { ...craft, deleted: true }) : craft

function boundCraft(craft: EditWeldParam | null, catalogue: Catalogue) {
  return craft?.name && !isCustomSkill(craft) ? presentCraft(craft, catalogue) : craft
}

/** With the craft itself in each pass. */
export function withCrafts(record: MultiPassRecord, catalogue: Catalogue): MultiPassRecord {
  const channel_parameter = record.channel_parameter.map((pass) => ({
    ...pass,
    craft_param: presentCraft(pass.craft_param, catalogue),
  }))
  const hasLost = channel_parameter.some(({ craft_param }) => craft_param.deleted)
  return { ...record, channel_parameter, ...(hasLost && { weldParamDeleted: true }) }
}

function boundPasses(passes: MultiPassRecord | null | undefined, catalogue: Catalogue) {
  if (!passes?.name) return null
  if (!catalogue.sets || !catalogue.crafts?.length) return passes // the box's record alone has no values of its crafts
  const set = lookUp(catalogue.sets, passes)
  if (!set) return { ...passes, deleted: true }
  return set.record ? withCrafts(set.record, catalogue) : passes
}

export function motionOf({ motion }: Catalogue): SeamMotionParams | undefined {
  if (!motion) return undefined
  const { blend_radius, offset_distance, joint_acc, joint_speed, tool_acc, tool_speed } = motion
  const share_motion_parameters = { joint_acc, joint_speed, tool_acc, tool_speed }
  return { back_off_distance: 0, blend_radius, offset_distance, share_motion_parameters }
}

/** In whatever order another writer has put the keys. */
function isEqual(a: unknown, b: unknown): boolean {
  if (a === b) return true
  if (!a || !b || typeof a !== 'object' || typeof b !== 'object') return false
  const keys = Object.keys({ ...a, ...b })
  return keys.every((key) => isEqual(Reflect.get(a, key), Reflect.get(b, key)))
}

function resolvedNode(node: WeldSeamNode, index: number, catalogue: Catalogue): WeldSeamNode {
  const { weld_parameter, multi_channel: block, ...rest } = node
  const kind = kindOfStored(node.node_type)
  const isWeld = kind && SEAM_NODE_KINDS[kind].isWeld
  const craft = isWeld ? boundCraft(craftOf(node), catalogue) : craftOf(node)
  const passes = boundPasses(block?.layers_parameter, catalogue)
  const fault = lostReference(isWeld ? craft : null, passes)

  // The message alone, in another language, is no reason to change the program.
  const isAsStored =
    weld_parameter === undefined &&
    isEqual(craft, craftOf(node)) &&
    (!passes || isEqual(passes, block?.layers_parameter)) &&
    !!fault === !!node.isError
  if (isAsStored) return node
  return {
    ...rest,
    craft_param: craft,
    ...(block && { multi_channel: { ...block, layers_parameter: passes } }),
    isError: !!fault,
    errorMsg: fault && aboutNodes([index], fault),
  }
}

/** The seam itself, if nothing differs. */
export function resolveStored(seam: WeldSeam, catalogue: Catalogue): WeldSeam {
  const nodes = seam.nodes.map((node, index) => resolvedNode(node, index, catalogue))
  const isError = nodes.some((node) => node.isError)
  const shared_parameters = motionOf(catalogue) ?? seam.shared_parameters
  const isAsStored =
    nodes.every((node, index) => node === seam.nodes[index]) &&
    isError === !!seam.isError &&
    isEqual(shared_parameters, seam.shared_parameters)
  return isAsStored ? seam : { ...seam, nodes, shared_parameters, isError }
}

export const resolveEdited = (seam: EditSeam, catalogue: Catalogue): EditSeam => ({
  ...seam,
  nodes: seam.nodes.map((node) => ({
    ...node,
    weldParam: boundCraft(node.weldParam, catalogue),
    mpLayerParam: boundPasses(node.mpLayerParam, catalogue),
  })),
  shared_parameters: motionOf(catalogue) ?? seam.shared_parameters,
  globalPoints: catalogue.referencePoints ?? seam.globalPoints,
})
