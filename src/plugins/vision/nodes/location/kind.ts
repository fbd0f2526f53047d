/*
 * Describes the visual localisation node: its tile, its title, its stored fields with their
 * defaults, and which of them it needs. The box script and the recording of the marker both read
 * the node's values through this description.
 */
import { float64, int32, named, text } from '@/program/model/fields'
import { kind } from '@/program/model/kind'

export default kind({
  type: { tree: 'VisualLocalizationNode', document: 'VisualLocalizationNode' },
  icon: 'visualLocalization',
  only: 'document',
  tile: {
    tab: 'vuroCaps',
    order: 20,
    label: 'vision.Location',
    gate: { tree: false },
    plugIn: 'enableVisionLocalization',
  },
  fields: {
    calibrate_picture: text(''),
    max_attempts: int32(3),
    max_offset: float64(100), // mm
    vp_cal_feature_coord: named('markerFeature'),
  },
  title: (_, { t }) => t('vision.Location'),
  // Within a Visual Pick it has no feature.
  needs: (v) =>
    v.vp_cal_feature_coord ? ['calibrate_picture', 'vp_cal_feature_coord'] : ['calibrate_picture'],
})
