/*
 * Builds two programs that work by contact. One presses on the plate while it slides; the other
 * searches for a hole, inserts a peg and pulls it out again, with a way out of both assembly steps
 * when a limit is reached.
 */
import { main, move, node, point, to, wait, type Plan } from './build'

const line = (toolSpeed: number, ...steps: Plan[]) =>
  node('Move', { type: 'MOVE_L', toolSpeed }, ...steps)

/**
 * Just the third axis is compliant, and the wrench of -20 lies on that same axis. The slide is a
 * child of the Force node; start and end share the height 0.18, so the tool moves 200 mm along y
 * while it presses.
 */
const press = node(
  'Force',
  { compliance: [false, false, true, false, false, false], wrench: [0, 0, -20, 0, 0, 0] },
  wait(1),
  line(0.05, to(point('Wipe_end', 0.45, 0.05, 0.18))),
)

/**
 * Goes inside an Assembly node. With both limits switched on, the operator reads the message and
 * then the program halts, so the insertion isn't tried after a failed search.
 */
const giveUp = (message: string) =>
  node(
    'AssemblyUntil',
    { time_limit_switch: true, force_limit_switch: true },
    node('Popup', { message }),
    node('Halt'),
  )

// The hole lies 6 mm aside.
const aboveHole = point('Above_hole', 0.45, 0.2, 0.17)

/** Programs that press the tool on the plate, and into its hole. */
export const forceExamples = {
  '/force/wipe.pro': [
    main(
      move(point('Wipe_start', 0.45, -0.15, 0.18)),
      press,
      line(0.25, to(point('Lifted', 0.45, 0.05, 0.25))),
    ),
  ],
  '/force/peg-in-hole.pro': [
    main(
      move(aboveHole),
      node('Assembly', { assembly_type: 'HOLE_SEARCH' }, giveUp('No hole was found.')),
      node(
        'Assembly',
        { assembly_type: 'COMPLIANT_INSERTION' },
        node(
          'MoveDirection',
          { toolSpeed: 0.02 },
          to(point('Insert_from', 0.45, 0.2, 0.21)),
          to(point('Insert_to', 0.45, 0.2, 0.18)),
        ),
        giveUp('The peg is stuck.'),
      ),
      wait(1),
      line(
        0.05,
        node(
          'Direction',
          { directionAxis: 'Z+', max_distance: 0.06 },
          node('Until', { type: 'DISTANCE', distance: 0.05 }),
        ),
      ),
    ),
  ],
}
