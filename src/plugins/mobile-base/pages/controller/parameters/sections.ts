/*
 * Lays out the parameter file as titled sections, each with groups of labelled rows. A row holds
 * no value, only the place of its entry, through which the functions of the file module read and
 * write it. Most groups are fixed and are listed whether or not the file has their entries. The
 * map rows and the subscriber rows are worked out from the file that is handed to `groups`, so
 * they have to be asked for again when its keys or subscribers change.
 */
import { isRecord } from '@/shared/wire/shape'
import type { TextKey } from '@/texts/rows'
import { entryAt, valueAt, type AgvParametersFile, type Place } from './file'

export interface ParameterRow {
  /** A key of a text, or a name that is shown as it is. */
  label: string
  /**
   * The keys from the root of the file, section first. An index into a list is a string here as
   * well.
   */
  place: Place
  unit?: string
  /** Not set: a number, unless the entry's type is "bool". */
  kind?: 'choice' | 'station'
}
interface Group {
  heading?: TextKey
  rows: ParameterRow[]
}
interface Section {
  title: TextKey
  /** Of an edited number, at least. */
  decimals?: number
  /**
   * A function, because two of the sections depend on what the file holds; the others ignore the
   * argument.
   */
  groups(file: AgvParametersFile): Group[]
}

/** By the path of each entry within its section, such as "laser.front". */
const rowsOf = (section: string, labels: Record<string, TextKey>, more?: Partial<ParameterRow>) =>
  Object.entries(labels).map(([path, label]): ParameterRow => ({
    label,
    place: [section, ...path.split('.')],
    ...more,
  }))
/**
 * Without `as const` the kind would widen to string, which `ParameterRow` does not accept.
 */
const [METRES, DEGREES, CHOICE] = [{ unit: 'm' }, { unit: 'deg' }, { kind: 'choice' } as const]

/**
 * The axis decides label and unit: for "laserfront", "px" becomes "X" in metres at
 * `laserfrontLink_baseLink_px`, while "rz" becomes "RZ" in degrees.
 */
const mounting = (heading: TextKey, link: string, axes: string[]): Group => ({
  heading,
  rows: axes.map((axis) => ({
    label: axis.replace('p', '').toUpperCase(),
    place: ['sensor_external_parameters', `${link}Link_baseLink_${axis}`],
    ...(axis.startsWith('p') ? METRES : DEGREES),
  })),
})

/**
 * Level 2 leads to `dis_2_forward` and `dis_2_side`, which lie directly in the section and not in
 * a group of their own.
 */
const deceleration = (heading: TextKey, level: number): Group => ({
  heading,
  rows: rowsOf(
    'obstacle_check',
    {
      [`dis_${level}_forward`]: 'Deceleration distance ahead',
      [`dis_${level}_side`]: 'Lateral deceleration distance',
    },
    METRES,
  ),
})

/** Every entry that the section holds: one that isn't known here goes by its key. */
function mapRows(file: AgvParametersFile) {
  // These rows also serve as the list of keys that must not appear a second time among the others.
  const known = [
    ...rowsOf('map', { default_inflation_radius: 'Default inflationradius' }, METRES),
    ...rowsOf('map', {
      enable_obstacle_layer: 'Enable the Obstacle map Layer',
      enable_slow_down_layer: 'Enable the deceleration area map layer',
      enable_virtual_wall_layer: 'Enable virtual wall_layer',
    }),
  ]
  // `entryAt` lets only filled lists through, so nested groups such as `obstacle_layer` and empty
  // entries get no row of their own. An unknown entry "zoom" is shown under the label "zoom". A
  // file without a map section adds nothing here.
  const others = Object.keys(isRecord(file.map) ? file.map : {})
    .filter((key) => entryAt(file, ['map', key]) && !known.some(({ place }) => place[1] === key))
    .map((key) => ({ label: key, place: ['map', key] }))
  const layer = {
    'obstacle_layer.use_camera': 'Whether the obstacle layer uses camera data',
    'obstacle_layer.use_laser': 'Whether the obstacle layer uses laser data',
  } as const
  // The layer entries lie one level deeper, where the search for other keys does not reach, so
  // they are added by name.
  return [...known, ...others, ...rowsOf('map', layer, CHOICE)]
}

/**
 * Keyed by the name that a subscriber has in the file; a name that is missing here is shown as it
 * is.
 */
const SOURCES: Partial<Record<string, TextKey>> = {
  path_tracking: 'Whether the path navigation has enabled the fault tracking function',
  web: 'Whether the open-loop control enables the fault stop function',
  keyboard: 'Whether the keyboard control enables the fault stop function',
  joystick: 'The handle controls whether to activate the stop function',
}

function subscriberRows(file: AgvParametersFile) {
  const list = ['obstacle_check', 'subscribers']
  // `Object.keys` turns the list into the indexes "0", "1" and so on, which then serve as keys of
  // the place. The rows therefore hold only as long as the order of the subscribers stays the
  // same. Without a list there are no rows.
  return Object.keys(valueAt(file, list) ?? []).map((index): ParameterRow => {
    // The name is an entry itself, with its value first. A subscriber without one still gets a
    // row, with an empty label.
    const name = String(entryAt(file, [...list, index, 'name'])?.[0] ?? '')
    return {
      label: SOURCES[name] ?? name,
      place: [...list, index, 'enable_obstacle_check'],
      ...CHOICE,
    }
  })
}

export const SECTIONS: Section[] = [
  {
    title: 'Sensor external reference',
    // The lasers have two offsets and the turn about Z; the IMU has the turns about X and Y as
    // well.
    groups: () => [
      mounting('The pose of the front laser relative to the AGV', 'laserfront', ['px', 'py', 'rz']),
      mounting('The pose of the post-laser relative to the AGV', 'laserback', ['px', 'py', 'rz']),
      mounting('The pose of IMU relative to AGV', 'imu', ['px', 'py', 'rx', 'ry', 'rz']),
    ],
  },
  {
    title: 'Wheel parameters',
    groups: () => [
      {
        rows: rowsOf(
          'wheel_parameters',
          {
            left_wheel_radius: 'Left wheel radius',
            right_wheel_radius: 'Radius of the right wheel',
            wheel_space: 'Wheel spacing',
          },
          METRES,
        ),
      },
    ],
  },
  {
    title: 'Laser Angle limitation',
    // The dot separates group and entry: "front_laser.min_angle" is found at
    // `laser_angle_limitation`, `front_laser`, `min_angle`.
    groups: () => [
      {
        rows: rowsOf(
          'laser_angle_limitation',
          {
            'front_laser.min_angle': 'Minimum Angle Limit of the front laser',
            'front_laser.max_angle': 'Maximum Angle Limit of the front laser',
            'back_laser.min_angle': 'Minimum Angle Limit of the rear laser',
            'back_laser.max_angle': 'Rear laser Maximum Angle Limit',
          },
          DEGREES,
        ),
      },
    ],
  },
  {
    title: 'Sensor brand',
    // `imu` has no dot, as its entry lies directly in the section, beside the groups for cameras
    // and lasers.
    groups: () => [
      {
        rows: rowsOf(
          'sensor_manufacturer',
          {
            'camera.base_front': 'Camera brand in front of the chassis',
            'camera.base_back': 'Camera brand at the rear of the chassis',
            'camera.grab': 'Capture Camera brands',
            imu: 'IMU brand',
            'laser.front': 'Former laser brand',
            'laser.back': 'Post-laser Brand',
          },
          CHOICE,
        ),
      },
    ],
  },
  { title: 'Map-related parameters', groups: (file) => [{ rows: mapRows(file) }] },
  {
    title: 'Parameters related to automatic charging',
    decimals: 2,
    // One call of `rowsOf` gives all its rows the same extras, so a change of unit or kind needs
    // another call to keep this order. The places of the station rows end in `name`, whereas
    // `withStation` takes the group around it and writes the id, map, name and stamp together.
    groups: () => [
      {
        rows: [
          ...rowsOf('charging', {
            low_battery_threshold: 'Low battery threshold',
            high_battery_threshold: 'High battery charge threshold',
          }),
          ...rowsOf(
            'charging',
            {
              distance_pile_down:
                'When lowering the pile, how much distance does the straight line retreat',
            },
            METRES,
          ),
          ...rowsOf('charging', {
            auto_leave_board:
              'After charging on the charging pile, does it automatically discharge from the charging pile',
          }),
          ...rowsOf(
            'charging',
            {
              'nav_board_charge_station_header.name':
                'The charging station navigated when loading the pile',
              'leave_board_target_station_header.name':
                'The target station for navigation when lowering the pile',
            },
            { kind: 'station' },
          ),
        ],
      },
    ],
  },
  {
    title: 'Parameters related to the disabling function',
    // These entries share the file's `obstacle_check` section with the subscribers, which have a
    // section of their own on the page.
    groups: () => [
      {
        rows: rowsOf(
          'obstacle_check',
          {
            use_camera: 'Use cameras for obstacle detection',
            use_lidar: 'Obstacle detection using lasers',
          },
          CHOICE,
        ),
      },
      deceleration('one-level deceleration distance in front of and on the sides of the agv', 1),
      deceleration('Two-level deceleration distance in front of and on the sides of the agv', 2),
      deceleration('Three-level deceleration distance in front of and on the sides of the agv', 3),
    ],
  },
  {
    title: 'Whether to activate the fault stop function',
    groups: (file) => [{ rows: subscriberRows(file) }],
  },
]
