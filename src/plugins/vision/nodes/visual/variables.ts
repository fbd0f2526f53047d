import type { Draft, Want } from '@/program/model/draft'
import { outlineOf } from '@/program/model/outline'
import { valuesOf } from '@/program/model/values'
import { isOwnKind } from '@/shared/robot/cameras'
import type { CameraConfig } from '@/shared/wire/cameras'
import type { MadeThing } from '@/shared/wire/named'
import type { VisionVariableType } from '@/shared/wire/vision'

// How the two variables of a Vision node follow its camera, in the page and in the box alike.

interface Stored {
  camera_id: string
  variable_type: VisionVariableType | ''
  success_flag_name: string
  feature_variable: string
}

export const NO_BASE_POSE = [0, 0, 0, 0, 0, 0]

const storedNow = (draft: Draft, id: string) => valuesOf(draft.at(id).node) as unknown as Stored
const storedBefore = (draft: Draft, id: string) =>
  valuesOf(outlineOf(draft.before).byId.get(id)!.node) as unknown as Stored

export const variableTypeFor = (camera: CameraConfig): VisionVariableType =>
  isOwnKind(camera) || camera.poseReferenceType === 'Absolute'
    ? 'waypoint_variable'
    : 'offset_variable'

const want = (draft: Draft, id: string, ofCamera: Want['ofCamera'], like?: string) =>
  draft.want({ id, field: 'feature_variable', sort: 'variable', ofCamera, like })

/** The first camera brings both variables; a later one may need the other type. */
export function takeCamera(draft: Draft, id: string, camera: CameraConfig) {
  const before = storedBefore(draft, id)
  const isLost = (name: string) => !name || draft.world.known.has('variable', name) === false
  const variableType = variableTypeFor(camera)
  draft.store(id, { camera_id: camera.id, variable_type: variableType })
  // The form of an offset shows no base pose, so nobody would see that of another camera.
  if (variableType === 'offset_variable' && camera.id !== before.camera_id)
    draft.store(id, { base_pose: NO_BASE_POSE })
  if (before.camera_id && ![before.success_flag_name, before.feature_variable].some(isLost))
    return followType(draft, id)
  draft.keepsNames = false
  // A page leaves the type of the first ones to the box.
  want(draft, id, { cameraId: camera.id, ...(draft.world.side === 'tree' && { variableType }) })
}

/** A data variable of the other type takes the place of the old one. */
export function followType(draft: Draft, id: string) {
  const { variable_type: variableType, feature_variable: name } = storedNow(draft, id)
  if (!variableType || !name || variableType === storedBefore(draft, id).variable_type) return
  draft.keepsNames = false
  draft.delta.removed.push({ sort: 'variable', name, isDeleted: true })
  want(draft, id, { oldVariableName: name, variableType })
}

/** A copy gets variables of its own. */
export function renewVariables(draft: Draft, id: string) {
  const {
    camera_id: cameraId,
    variable_type: variableType,
    feature_variable,
  } = storedNow(draft, id)
  if (!draft.isCopy(draft.at(id).node, 'feature_variable')) return
  if (cameraId) want(draft, id, { cameraId, variableType }, feature_variable)
  else if (feature_variable) draft.store(id, { success_flag_name: '', feature_variable: '' })
}

export function takeVariables(draft: Draft, id: string, { pair }: MadeThing) {
  if (!pair) return
  const { success_flag_name: from } = storedNow(draft, id)
  if (from) draft.renameCopy({ sort: 'variable', from, to: pair.statusVariableName })
  draft.store(id, { success_flag_name: pair.statusVariableName, variable_type: pair.variableType })
  draft.delta.added.push({ sort: 'variable', name: pair.statusVariableName })
}
