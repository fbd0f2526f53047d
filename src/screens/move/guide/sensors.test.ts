/*
 * Runs `findSensor` against a fake robot, with the version, the built-in axes and the selected
 * name set anew for each row.
 */
import { expect, test, vi } from 'vitest'
import { robot } from '@test/helpers/fake-robot'
import { dispatch } from '@/store'
import { findSensor } from './sensors'

// Vitest lifts this above the imports, so `./sensors` is loaded with the fake in place.
vi.mock('@/link/carriers', () => import('@test/helpers/fake-robot'))

const SIX = 'Built-in Six-axis Force Sensor'
const ONE = 'Built-in One-axis Force Sensor'

// At 1.20.0 a single built-in axis still gives the six-axis name, because "embedded" alone decides
// there.
test.each([
  ['1.24.0', 6, '', SIX],
  ['1.24.0', 1, 'kit', ONE],
  ['1.24.0', 0, 'kit', 'kit'],
  ['1.24.0', 0, 'tool.kit', undefined],
  ['1.24.0', 0, 'embedded', undefined],
  ['1.20.0', 1, 'embedded', SIX],
  ['1.20.0', 0, 'tool.kit', 'tool.kit'],
  ['1.20.0', 0, '', undefined],
  ['1.19.0', 6, 'kit', undefined],
])(
  'version %s with %s axes built in and "%s" selected feels with %s',
  async (version, axes, selected, name) => {
    dispatch('ipConnect/backendInterfaceVersion', version)
    dispatch('data/sensorInnerOnoff', axes > 0)
    dispatch('data/innerForceAxis', axes)
    robot.answer.getSelectedTcpForceSensorName = selected
    expect((await findSensor())?.name).toBe(name)
  },
)
