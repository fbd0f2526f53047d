import { bool, choice, float32, float64, text, tokens } from '@/program/model/fields'
import { kind } from '@/program/model/kind'
import { valuesOf } from '@/program/model/values'
import { ofBase } from '../common/record'
import { titleOfRoute } from './title'

/** A new node has the speed as a text, an edited one as a number. */
const speed = (name: string, start: number) =>
  float64(start, { key: `String_${name}`, inDocument: [start, String(start)] })

const lineFollowing = kind({
  ...ofBase('Vuroagv', 10, 'agv_ts_np.Line Following'),
  icon: 'agv',
  fields: {
    advanced_point: text(''), // the target
    advanced_setting_command: bool(true),
    direction: choice(['forward', 'backward']),
    move_to_command: bool(false),
    program_node_is_defined: bool(false),
    speed: speed('speed', 0.8),
    wspeed: speed('wspeed', 0.7854),
    goal_end_rotate: bool(true),
    // The secondary alignment.
    enable: bool(false),
    forward_flag: bool(true),
    max_distance: float32(0.3),
    max_angle: float32(0.1745),
    // See `route.ts`.
    path: text('', { isLate: true }),
    path_setting_command: bool(false, { isLate: true }),
    route_planning_stations: text('', { isLate: true }),
    expression: tokens({ isLate: true }),
  },
  title: titleOfRoute,
  needs: () => ['advanced_point'],
  missing: (v, known) =>
    !v.move_to_command && known.isSteering === false ? ['move_to_command'] : [],
  /** A route has its path also when that is empty, as with a single station. */
  afterChange(draft, { id }, { advanced_point }) {
    if (advanced_point === undefined) return
    const { path, path_setting_command } = valuesOf(draft.at(id).node)
    draft.store(id, { path, path_setting_command })
  },
})

export default lineFollowing
