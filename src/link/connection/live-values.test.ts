/*
 * Delivers topics through `incoming.topic` and checks what showLiveValues and followVariables make
 * of them in the store. One connection and one store serve the whole run, so values delivered by
 * one test are still there in the next. From the inputs and outputs on, the tests use fake timers,
 * because those signals and the program variables reach the store only when a timer fires.
 */
import { afterAll, expect, test, vi } from 'vitest'
import { incoming } from '@/host/bridge'
import type { ControllerInfo } from '@/shared/robot/machine'
import type { TopicDelivery } from '@/shared/wire/topics'
import { dispatch, state } from '@/store'
import { beginConnection, endConnection } from './connection'
import { forgetLiveValues, IO_INTERVAL, showLiveValues, speedPercent } from './live-values'
import { followVariables } from './variables'

vi.mock('../carriers', () => import('@test/helpers/fake-robot'))

const connection = beginConnection({ ip: '127.0.0.1' } as ControllerInfo, 0)
showLiveValues(connection)
followVariables(connection)
const deliver = (topic: TopicDelivery['topic'], params: unknown) =>
  incoming.topic({ topic, params })
afterAll(endConnection)

// 0.29 * 100 is slightly below 29, so cutting it directly would give 28; speedPercent first rounds
// to six decimals. 0.333 becomes 33.3 and is then cut to 33.
test('a speed is shown as the whole percentage that was set', () => {
  const cases = { 0.29: 29, 0.57: 57, 0.5: 50, 0.333: 33, 1: 100, 0: 100, [-1]: 100 }
  for (const [fraction, percent] of Object.entries(cases))
    expect([fraction, speedPercent(Number(fraction))]).toEqual([fraction, percent])
})

test('the arm moves in mm/s, and a resting one does not', () => {
  deliver('robot_mode', 'Running')
  // hypot(0.06, 0.08, 0) is 0.1, times 1000 makes 100; the last three numbers don't count. The
  // mode must be delivered first, since the conversion reads robotStatusNow from the store.
  deliver('actual_TCP_speed', [0.06, 0.08, 0, 1, 1, 1])
  expect(state.data.actual_TCP_speed).toBe(100)
  deliver('robot_mode', 'Idle')
  deliver('actual_TCP_speed', [0.06, 0.08, 0, 1, 1, 1])
  expect(state.data.actual_TCP_speed).toBe(0)
  deliver('is_simulation_enabled', true)
  expect(state.data.isNormalType).toBe(false)
})

test('inputs and outputs wake the screens only when one changed, or when one was written', () => {
  vi.useFakeTimers()
  const deliverInputs = () => {
    deliver('standard_digital_input_bits', '5')
    vi.advanceTimersByTime(IO_INTERVAL)
  }
  deliverInputs()
  const before = state.data.ioData
  deliverInputs()
  expect(state.data.ioData).toBe(before)
  // The value is still '5', but this flag makes storeIo skip its comparison and store a new ioData
  // object. It then clears the flag, so later equal deliveries are ignored again.
  dispatch('data/refreshIOData', true)
  deliverInputs()
  expect(state.data.ioData).not.toBe(before)
  expect(state.data.refreshIOData).toBe(false)
})

test('the signals of one period are stored together, and not after their link has gone', () => {
  vi.useFakeTimers()
  const before = state.data.ioData
  deliver('tool_analog_input_values', [1])
  vi.advanceTimersByTime(5)
  deliver('standard_analog_input_values', [2])
  expect(state.data.ioData).toBe(before)
  vi.advanceTimersToNextTimer()
  const both = { tool_analog_input_values: [1], standard_analog_input_values: [2] }
  expect(state.data.ioData).toMatchObject(both)

  deliver('tool_analog_input_values', [3])
  // The [3] is still waiting for its timer here. It has to be dropped along with the stored
  // values, or it would come back as a present reading once the interval ends.
  forgetLiveValues('link')
  vi.advanceTimersByTime(IO_INTERVAL)
  expect(state.data.ioData.tool_analog_input_values).toBeNull()
})

test('the variables of a running program are written together, the last value of each', () => {
  vi.useFakeTimers()
  dispatch('data/cacheVariableList', [{ name: 'b', zhName: 'b', value: '1' }])
  const change = (...event: unknown[]) => deliver('ProgramScriptVariableChangeTopic', event)
  change('u8ba1', 'number', 1)
  change('b', 'string', 'on')
  change('u8ba1', 'number', [2, 3])
  expect(state.data.cacheVariableList).toHaveLength(1)
  vi.advanceTimersByTime(100)
  return vi.waitFor(() =>
    expect(state.data.cacheVariableList).toEqual([
      { name: 'b', zhName: 'b', value: `'"on"'` },
      { name: 'u8ba1', zhName: '计', value: '{2,3}' },
    ]),
  )
})
