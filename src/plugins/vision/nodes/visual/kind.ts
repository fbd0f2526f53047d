/*
 * Describes the vision node: its fields, title and needs, and how a change to one field carries
 * over to others. The helpers in `variables` do that work on the draft; the hooks here decide
 * which of them runs, after an edit, after naming and after a paste.
 */
import {
  bool,
  choice,
  float32,
  float64,
  int32,
  named,
  nameOf,
  numbers,
  tokens,
} from '@/program/model/fields'
import { kind } from '@/program/model/kind'
import { valuesOf } from '@/program/model/values'
import { followType, NO_BASE_POSE, renewVariables, takeCamera, takeVariables } from './variables'

const isLate = true // a document gains the keys of a task when that is chosen

export default kind({
  type: { tree: 'VisualNode', document: 'Visual' },
  icon: 'visualApp',
  variant: { field: 'config_type', icons: { VISUAL_LOCALIZATION: 'visualPosition' } },
  tile: { tab: 'templates', order: 6, label: 'Vision', gate: { document: 'visionNode' } },
  fields: {
    config_type: choice(['NONE', 'VISUAL_LOCALIZATION']),
    camera_id: nameOf('camera', { isLate }),
    variable_type: choice(['', 'offset_variable', 'waypoint_variable'], { isLate }),
    expression: tokens({ isLate }),
    base_pose: numbers(NO_BASE_POSE, { isLate }),
    success_flag_name: named('variable', { isLate, isMadeLater: true }),
    feature_variable: named('variable', { isLate, isMadeLater: true, measuresFrom: 'base_pose' }),
    max_offset_flag: bool(false, { isLate }),
    max_offset: float64(0, { isLate }), // m
    auto_calibration_flag: bool(true, { isLate }),
    auto_calibration_attempts: int32(2, { isLate }),
    max_search_range_flag: bool(true, { isLate }),
    max_search_range: float32(0.1, { isLate }), // m
    tcp_pose: numbers([], { isLate }),
  },
  title: (v, { t }) =>
    t(v.config_type === 'NONE' ? 'Vision: Select vision task' : 'Vision Localization'),
  // Until a task is chosen, only the task itself is reported as missing, by `missing`, and not the
  // camera and variables that it would need.
  needs: (v) =>
    v.config_type === 'NONE' ? [] : ['camera_id', 'success_flag_name', 'feature_variable'],
  missing: (v) => (v.config_type === 'NONE' ? ['config_type'] : []),
  afterChange(draft, { id, node }, changed) {
    // Choosing a task writes the node's values into the document, the late keys among them.
    if (changed.config_type) draft.store(id, valuesOf(node))
    // This stays falsy when the camera hasn't changed, was emptied or isn't known to the draft's
    // world.
    const camera = changed.camera_id && draft.world.cameraOf?.(changed.camera_id)
    // If camera and variable type change together, only `takeCamera` runs; `followType` is for a
    // type that changes without a known camera.
    if (camera) takeCamera(draft, id, camera)
    else if (changed.variable_type) followType(draft, id)
  },
  afterNaming: (draft, { id }, made) => takeVariables(draft, id, made),
  onPaste: (draft, { id }) => renewVariables(draft, id),
})
