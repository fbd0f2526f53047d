/*
 * Writes out the parameter file that a box has until another one is saved. Each entry is a triple
 * of value, type name and what is allowed: a pair of limits for numbers, a list of choices for
 * texts and booleans. The small helpers fix those limits for each kind of quantity, and the result
 * is turned into JSON text once, as the setting holds text and not an object.
 */
import type { ParameterEntry } from '@/shared/wire/mobile-base'
import { stationNamed } from './hall'

const number = (value: number, min: number, max: number): ParameterEntry => [
  value,
  'double',
  [min, max],
]
const offset = (value: number) => number(value, -1, 1)
/**
 * Degrees, unlike the radians of the hall's poses.
 */
const angle = (value: number) => number(value, -180, 180)
const distance = (value: number) => number(value, 0, 5)
const yesNo = (value: boolean): ParameterEntry => [value, 'bool', [true, false]]
/**
 * The first choice is also the value, so the order matters: text('LS-20', 'LS-40') gives ['LS-20',
 * 'string', ['LS-20', 'LS-40']]. At least one choice is needed.
 */
const text = (...choices: string[]): ParameterEntry => [choices[0], 'string', choices]

/**
 * Copies a station of the hall into entries, so the file follows the map. An unknown name throws
 * while the module loads. The stamp is text in the hall and a number here, with no limits given.
 */
function stationHeader(stationName: string) {
  const { id, mapId, name, stamp } = stationNamed(stationName)!
  const time: ParameterEntry = [Number(stamp), 'int', []]
  return { id: text(String(id)), map_id: text(String(mapId)), name: text(name), stamp: time }
}

/**
 * The same two entries stand in several places below. That is fine because the object is only
 * turned into text, where each place gets its own copy.
 */
const [camera, laser] = [text('Vuro Eye', 'SW-300', 'SW-100'), text('LS-20', 'LS-40')]

/** The parameter file as it leaves the factory. The simulated base only keeps it. */
export const FACTORY_PARAMETERS = JSON.stringify({
  sensor_external_parameters: {
    laserfrontLink_baseLink_px: offset(0.32),
    laserfrontLink_baseLink_py: offset(0.21),
    laserfrontLink_baseLink_rz: angle(45),
    laserbackLink_baseLink_px: offset(-0.32),
    laserbackLink_baseLink_py: offset(-0.21),
    laserbackLink_baseLink_rz: angle(-135),
    imuLink_baseLink_px: offset(0.1),
    imuLink_baseLink_py: offset(0),
    imuLink_baseLink_rx: angle(0),
    imuLink_baseLink_ry: angle(0),
    imuLink_baseLink_rz: angle(90),
  },
  wheel_parameters: {
    left_wheel_radius: number(0.1, 0.05, 0.5),
    right_wheel_radius: number(0.1, 0.05, 0.5),
    wheel_space: number(0.5, 0.2, 1.5),
  },
  laser_angle_limitation: {
    front_laser: { min_angle: angle(-135), max_angle: angle(135) },
    back_laser: { min_angle: angle(-135), max_angle: angle(135) },
  },
  charging: {
    low_battery_threshold: number(30, 0, 100),
    high_battery_threshold: number(95, 0, 100),
    distance_pile_down: distance(0.5),
    auto_leave_board: yesNo(true),
    nav_board_charge_station_header: stationHeader('CP1'),
    leave_board_target_station_header: stationHeader('Standby'),
  },
  map: {
    default_inflation_radius: distance(0.5),
    enable_obstacle_layer: yesNo(true),
    enable_slow_down_layer: yesNo(true),
    enable_virtual_wall_layer: yesNo(true),
    obstacle_layer: { use_camera: yesNo(false), use_laser: yesNo(true) },
  },
  obstacle_check: {
    use_camera: yesNo(false),
    use_lidar: yesNo(true),
    dis_1_forward: distance(1.5),
    dis_1_side: distance(0.4),
    dis_2_forward: distance(0.8),
    dis_2_side: distance(0.3),
    dis_3_forward: distance(0.2),
    dis_3_side: distance(0.1),
    dis_restart_forward: distance(0.4),
    dis_restart_side: distance(0.2),
    subscribers: ['path_tracking', 'web', 'keyboard', 'joystick'].map((name) => ({
      name: text(name),
      enable_obstacle_check: yesNo(true),
    })),
  },
  sensor_manufacturer: {
    camera: { base_front: camera, base_back: camera, grab: camera },
    imu: text('IM-6', 'IM-9'),
    laser: { front: laser, back: laser },
  },
})
