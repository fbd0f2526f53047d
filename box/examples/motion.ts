/*
 * Builds one tour through the kinds of motion: a blended outline with an arc, a curve, a probing
 * move that counts its touches, and a relative move away. The parts run in this order, each
 * starting where the one before has ended.
 */
import { assign, by, expr, main, node, point, to } from './build'

/**
 * The tip lies 120 mm out along the tool's Z. Points taught with this offset need `withGripper` on
 * their Move, so that the same tool is used when they run.
 */
const GRIPPER = [0, 0, 0.12, 0, 0, 0]
const withGripper = { useActiveTCP: false, tcp: 'Gripper' }
const blended = { blendType: 'SHARED_BLEND' }

const tip = (name: string, x: number, y: number, z: number) => point(name, x, y, z, GRIPPER)

/**
 * The third corner isn't blended, as the arc starts from it. The arc ends at the position of
 * "Start", which closes the outline.
 */
const outline = node(
  'Move',
  { type: 'MOVE_L', blendRadius: 0.04, ...withGripper },
  to(tip('Corner_1', 0.55, 0.15, 0.2), blended),
  to(tip('Corner_2', 0.55, -0.15, 0.2), blended),
  to(tip('Corner_3', 0.4, -0.15, 0.2)),
  node('CircleMove', {}, to(tip('Via', 0.33, 0, 0.2)), to(tip('Arc_end', 0.4, 0.15, 0.2))),
)

/**
 * Ends low over the plate, at 0.18, where the probing begins.
 */
const wave = node(
  'Move',
  { type: 'MOVE_S', ...withGripper },
  to(tip('Wave_1', 0.45, 0.08, 0.3)),
  to(tip('Wave_2', 0.45, 0, 0.22)),
  to(tip('Wave_3', 0.45, -0.08, 0.3)),
  to(tip('Above_plate', 0.45, -0.15, 0.18)),
)

/**
 * Goes down 0.12 at most. Contact and DI00 can each end it sooner, but just contact adds to
 * `touches`.
 */
const probe = node(
  'Move',
  { type: 'MOVE_L', toolSpeed: 0.05, ...withGripper },
  node(
    'Direction',
    { directionAxis: 'Z-', max_distance: 0.12 },
    node('Until', { type: 'TOOL_CONTACT', distance: 0.015 }, assign('touches', '$touches + 1')),
    node('Until', { type: 'IO_INPUT', io: 'DI00', digitalValue: true }),
  ),
  by({ offset_z: expr('80'), motionType: 'TIME', motionTime: 1 }),
)

/** Every kind of motion around the plate, but that of an insertion. */
export const motionExamples = {
  '/motion-tour.pro': [
    main(
      assign('touches', '0'),
      node('Home'),
      node('Move', withGripper, to(tip('Start', 0.4, 0.15, 0.2))),
      outline,
      wave,
      probe,
      node('Home'),
    ),
  ],
}
