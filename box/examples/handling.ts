/*
 * Builds the pallet, track and gripper programs. `pallet` does most of the work: it teaches four
 * corners and a cycle of approach, action and exit at the first of them, and enters the names that
 * tie these together into the Pallet node.
 */
import { CORNERS } from '@/nodes/pallet/corners'
import { keyFor } from '@/nodes/pallet/follow'
import type { Values } from '@/program/model/fields'
import { countersOf } from '@/program/model/named'
import { main, move, node, point, to, wait, type Plan } from './build'

/** A taught pallet of 200 by 100 mm, whose tool comes and goes 50 mm above each place. */
export function pallet(values: Values, ...toolAction: Plan[]): Plan {
  const [name, feature] = ['Pallet_1', 'PalletPoint_1']
  // The corners go round the edge: 200 mm along y, then 100 mm along x. Their order must be that
  // of `CORNERS`, because the names are paired by index below.
  const corners = [
    point('Corner_1', 0.45, -0.1, 0.15),
    point('Corner_2', 0.45, 0.1, 0.15),
    point('Corner_3', 0.55, 0.1, 0.15),
    point('Corner_4', 0.55, -0.1, 0.15),
  ]
  // Taught at the first corner, whose pose is stored as the base of the feature. At z 0.2 the tool
  // is 50 mm above the corner's 0.15.
  const step = (type: string, waypoint: string, z: number) =>
    node(
      'Move',
      { type, feature },
      to(point(waypoint, 0.45, -0.1, z), { baseToFeature: corners[0].pose }),
    )
  // The fields hold names, not points. The counters and the feature are each entered under the key
  // that `keyFor` makes of their name.
  const names = {
    pallet_name: name,
    reference_feature_name: feature,
    ...Object.fromEntries(CORNERS.map((field, i) => [field, corners[i].name])),
    ...Object.fromEntries([...countersOf(name), feature].map((own) => [keyFor(own), own])),
  }
  const steps = [
    step('MOVE_J', 'Approach_1', 0.2),
    step('MOVE_L', 'ToolActionPoint_1', 0.15),
    node('Folder', { folder_name: 'Tool Action' }, ...toolAction),
    step('MOVE_L', 'Exit_1', 0.2),
  ]
  // The corners hang on the Pallet node itself, since no child moves to them and they would be
  // missing from the taught points otherwise.
  return { ...node('Pallet', { ...names, ...values }, ...steps), waypoints: corners }
}

export const track = (filePath: string, interval = 100) =>
  node('RecordTrack', { filePath, interval, condition: true, istitle: false })

export const grip = (gripper_name: string, gripper_position: number, values?: Values) =>
  node('Gripper', { gripper_name, gripper_position, ...values })

/**
 * The same recording is replayed twice, at the default interval of 100 and then at 200.
 */
export const handlingExamples = {
  '/pallet.pro': [main(pallet({ row: 3, column: 2, layer: 2, height: 50 }, wait(0.3)))],
  '/track.pro': [main(track('wave.rec'), track('wave.rec', 200))],
  '/gripper.pro': [
    main(
      grip('Electric', 0.05),
      move(point('At part', 0.45, 0.25, 0.2)),
      grip('Electric', 0.02),
      move(point('At place', 0.45, -0.25, 0.2)),
      grip('Electric', 0.05),
    ),
  ],
}
