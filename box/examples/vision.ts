/*
 * Holds example programs that locate something by camera and then move relative to it. Each looks
 * first, branches on a success flag, and moves only in the If branch; the Else branch shows a
 * message. The link between looking and moving is by variable name alone, so the names must agree
 * on both sides.
 */
import type { Values } from '@/program/model/fields'
import { frameOf } from '@/shared/geometry/frame'
import { MARKER } from '../subjects/features/records'
import { FIRST_PLACES, pictureOfTable } from '../subjects/vision/table'
import { by, expr, main, move, node, point, setOutput, to, wait } from './build'

const LOOK = point('Look', 0.42, 0.41, 0.35)

/** With the variables `found` and `part`. */
export const vision = (camera_id: string, values?: Values) =>
  node('Visual', {
    config_type: 'VISUAL_LOCALIZATION',
    camera_id,
    variable_type: 'waypoint_variable',
    success_flag_name: 'found',
    feature_variable: 'part',
    ...values,
  })

/**
 * The target is read from a variable, as with `part`, which the node made by vision names as its
 * feature variable.
 */
export const toVariable = (variable: string) =>
  node('Move', {}, node('Waypoint', { type: 'VARIABLE', variable, waypoint: '' }))

/** With the marker of a fresh box, as it is recorded. */
export function location(values?: Values) {
  // Takes x and y from the marker, 0.2 as height and a half turn as the first angle.
  const above = frameOf([...MARKER.pose.slice(0, 2), 0.2, Math.PI, 0, 0])
  return node('VisualLocalizationNode', {
    vp_cal_feature_coord: MARKER.name,
    calibrate_picture: pictureOfTable(above, FIRST_PLACES).replaceAll('=', '&'),
    ...values,
  })
}

export const besideMarker = node(
  'Move',
  { type: 'MOVE_L', feature: MARKER.name },
  to(point('Beside marker', 0.52, 0.42, 0.15), { baseToFeature: MARKER.pose }),
)

/**
 * An Else belongs to the If just before it, so this follows the If directly as its sibling.
 */
const complain = (message: string) => node('Else', {}, node('Popup', { message }))

export const visionExamples = {
  '/vision/pick.pro': [
    main(
      move(LOOK),
      vision('camera-absolute'),
      node(
        'If',
        { expression: expr('$found') },
        toVariable('part'),
        setOutput('DO00', true),
        wait(0.3),
        node('Move', { type: 'MOVE_L' }, by({ offset_z: expr('100') })),
      ),
      complain('No workpiece in view'),
    ),
  ],
  '/vision/marker.pro': [
    main(
      toVariable('vp_shotbase'),
      location(),
      node('If', { expression: expr('$vp_result') }, besideMarker),
      complain('No marker in view'),
    ),
  ],
}
