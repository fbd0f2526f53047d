/*
 * Checks the names of sets of free axes, and the way from a `Guiding` to the controller's two
 * lists and back.
 */
import { expect, test } from 'vitest'
import { ALL_FREE, constraintOf, guideOrder, guidingFrom, type Guiding } from './constraints'

/**
 * Only Z is locked: enough for the frame to count.
 */
const NO_Z = [1, 1, 0, 1, 1, 1]
const BASE = [0, 0, 0, 0, 0, 0]

test.each([
  [ALL_FREE, 'free'],
  [[1, 1, 1, 0, 0, 0], 'translation'],
  [[1, 1, 0, 0, 0, 0], 'plane'],
  [[0, 0, 0, 1, 1, 1], 'rotation'],
  [[1, 0, 1, 0, 0, 0], undefined],
])('%j is called %s', (axes, name) => expect(constraintOf(axes)).toBe(name))

// With all axes free even a chosen tool frame is sent as the base. Without a sensor the list of
// axes is empty as well.
test.each<[Guiding, unknown]>([
  [{ sensor: 'embedded', axes: NO_Z, frame: 'Tool' }, [NO_Z, []]],
  [{ sensor: 'embedded', axes: NO_Z, frame: 'Base' }, [NO_Z, BASE]],
  [{ sensor: 'rs485', axes: ALL_FREE, frame: 'Tool' }, [ALL_FREE, BASE]],
  [{ sensor: 'none', axes: NO_Z, frame: 'Tool' }, [[], BASE]],
])('the controller is told %j', (guiding, order) => expect(guideOrder(guiding)).toEqual(order))

// A lock lets the pose decide the frame, against the chosen one. Without a lock the chosen one
// stays.
test.each([
  [NO_Z, [], 'Base', { axes: NO_Z, frame: 'Tool' }],
  [NO_Z, BASE, 'Tool', { axes: NO_Z, frame: 'Base' }],
  [ALL_FREE, BASE, 'Tool', { axes: ALL_FREE, frame: 'Tool' }],
  [[], [], 'Base', { axes: ALL_FREE, frame: 'Base' }],
] as const)('the controller holds %j and %j', (axes, pose, chosen, guiding) =>
  expect(guidingFrom([...axes], [...pose], chosen)).toEqual(guiding),
)
