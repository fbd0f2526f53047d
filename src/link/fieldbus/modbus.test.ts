/*
 * Runs `followModbus` on the real store, with a mocked SDK that supplies the signal names and with
 * fake timers. `deliver` plays the controller's values and errors into the store, and the tests
 * read what ends up in `states`. Before each test, A and B are followed with the values 1 and 2.
 */
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { dispatch, state } from '@/store'
import { followModbus, modbusNames, type ModbusState } from './modbus'

const readNames = vi.hoisted(() => vi.fn())
vi.mock('../sdk/sdk', () => ({
  getRobotProxy: () => ({ getRegisterControl: () => ({ modbusGetSignalNames: readNames }) }),
}))

dispatch('ipConnect/backendInterfaceVersion', '1.41.0')
dispatch('ipConnect/backendWsRes', true)
dispatch('ipConnect/robotInfoList', [{ index: 0, access: true }] as never)
dispatch('ipConnect/selectRobotArmIndex', 0)

const states = new Map<string, ModbusState>()
const shown = () => Object.fromEntries([...states].map(([name, { value }]) => [name, value]))
/**
 * Without errors given, each value gets a 0, so the two lists are equally long and only the names
 * can be out of step.
 */
const deliver = (values: number[] | null, errors = values && values.map(() => 0)) =>
  dispatch('data/ioData', {
    ...state.data.ioData,
    modbus_signals: values,
    modbus_signals_errors: errors,
  })

// Advancing by 0 ms lets the mocked read of the names resolve, which counts as the first call.
beforeEach(async () => {
  vi.useFakeTimers()
  readNames.mockReset().mockResolvedValue(['A', 'B'])
  deliver([1, 2])
  onTestFinished(followModbus(states))
  await vi.advanceTimersByTimeAsync(0)
})
afterEach(() => void vi.useRealTimers())

// `toBe` compares identity: A must keep its very object, or whoever reads it would be redrawn for
// nothing.
test('a delivery replaces only what has changed, hands on any code, and asks nothing', () => {
  const before = states.get('A')
  deliver([1, 3], [0, -1])
  expect(states.get('A')).toBe(before)
  expect([states.get('B'), readNames.mock.calls.length]).toEqual([{ value: 3, error: -1 }, 1])
  deliver(null)
  expect(shown()).toEqual({})
})

// Two names before and two after: comparing lengths can't notice the swap, so `reload` has to be
// called.
test('names are read again after a change and for another installation, also as many', async () => {
  readNames.mockResolvedValue(['B', 'A'])
  await modbusNames.reload()
  expect(shown()).toEqual({ B: 1, A: 2 })

  readNames.mockRejectedValueOnce(new Error('No link')).mockResolvedValue(['C', 'D'])
  dispatch('data/cacheinstallationName', 'other')
  expect(shown()).toEqual({})
  await vi.advanceTimersByTimeAsync(5000)
  expect(shown()).toEqual({ C: 1, D: 2 })
})

test('while the lists differ in length, no signal gets its neighbour’s value', async () => {
  readNames.mockResolvedValue(['B'])
  deliver([2])
  expect(shown()).toEqual({ A: 1, B: 2 })
  await vi.advanceTimersByTimeAsync(5000)
  expect(shown()).toEqual({ B: 2 })

  // Two values for one name stay unequal: after three rereads B takes the value at its place, and
  // the 8 is left without a name.
  readNames.mockClear()
  deliver([7, 8])
  await vi.advanceTimersByTimeAsync(60_000)
  expect([shown(), readNames.mock.calls.length]).toEqual([{ B: 7 }, 3])
})
