/*
 * Runs what a connection reads once against a fake backend, whose answers are keyed by method and
 * path, and checks what ends up in the store. The store is not reset between tests, and several of
 * them need that: they connect twice and check what the second connection keeps or replaces of the
 * first one's data.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { fakeBackend } from '@test/helpers/fake-backend'
import { defaultUniqueFunction } from '@/shared/robot/machine'
import type { ControllerInfo } from '@/shared/robot/machine'
import { dispatch, state } from '@/store'
import { readCapabilities, storeCapabilities } from './capabilities'
import { beginConnection } from './connection'
import { readCustomization } from './customization'
import { loadActions, loadOperational } from './loads'

vi.mock('../carriers', () => import('@test/helpers/fake-robot'))
vi.mock('@/kit/toast', () => ({ toast: vi.fn() }))

const backend = fakeBackend()
const ACTIONS = 'GET /api/installation/general/io/action-list'
const connect = (ip = '127.0.0.1', interfaceVersion = '1.42.0') =>
  beginConnection({ ip, interfaceVersion } as ControllerInfo, 0)

// A new object for each test, so an answer added by one test is gone in the next, and a path
// without an entry counts as refused.
beforeEach(() => {
  backend.answer = {
    'GET /api/installation/safety/io/list': {
      inputIoSetting: [
        { ioNum: 0, actionEnum: 0 },
        { ioNum: 3, actionEnum: 5 },
      ],
      outputIoSetting: [{ ioNum: 0 }],
    },
  }
})

dispatch('ipConnect/backendIP', '127.0.0.1')

test('the input that holds the operating mode is found by the actions of this box', async () => {
  dispatch('ipConnect/backendInterfaceVersion', '1.42.0.0')
  const connection = connect()
  await loadActions(connection) // refused: what inputs could always do
  // With the action list refused, the built-in table applies, where OperationalMode has number 5.
  // Input 3 has actionEnum 5, hence value true and ioNum 3.
  await loadOperational(connection)
  expect(state.data.ioOperationalMode).toEqual({ value: true, ioNum: 3 })

  // Now 5 means EmergencyStop and no action is called OperationalMode, so no input matches and
  // ioNum falls back to 0. The empty output list counts as not told, which is why SafeHome keeps
  // its built-in number 7.
  const safetyInputActions = [{ actionNum: 5, actionName: 'EmergencyStop' }]
  backend.answer[ACTIONS] = { safetyInputActions, safetyOutputActions: [] }
  await loadActions(connection)
  await loadOperational(connection)
  expect(state.data.ioOperationalMode).toEqual({ value: false, ioNum: 0 })
  expect(state.data.SafetyOutputAction.SafeHome).toBe(7)
})

test('a capability that a machine does not name has its old value', () => {
  // Values that are named pass through as they are, even a 1 where a boolean is expected. A
  // hardware version that isn't recognised still gives six axes, and a null reply differs from a
  // sparse one in robotOpsInterfaceVersion: '' instead of '0.0'.
  const { hasSafetyIo, hasTemperatureSensor, hasWifiFunction, dof, ...others } = readCapabilities({
    hasTemperatureSensor: false,
    hasWifiFunction: 1 as never,
    hardwareVersion: 'UNKOWN',
  })
  expect([hasSafetyIo.input, hasTemperatureSensor, hasWifiFunction, dof]).toEqual([
    false,
    false,
    1,
    6,
  ])
  expect(others).toMatchObject({ hasHumiditySensor: true, robotOpsInterfaceVersion: '0.0' })
  expect(others.hasPNPSupport).toBeUndefined()
  expect(readCapabilities(null)).toMatchObject({
    ...defaultUniqueFunction,
    robotOpsInterfaceVersion: '',
  })
})

test('an arm has no built-in force sensor because the one before had', async () => {
  backend.answer['GET /api/installation/general/toolIo/embedded-ft-sensor-info'] = { range: [9] }
  const sensor = () => [state.data.sensorInnerOnoff, state.data.innerForceAxis]
  storeCapabilities({ embeddedFtsensor: 'FT1' }, connect())
  await expect.poll(sensor).toEqual([true, 1])
  // The sensor's range arrives by a request of its own, so the first check polls. Clearing must
  // happen within this call, as the next line checks without waiting.
  storeCapabilities({}, connect())
  expect(sensor()).toEqual([false, 0])
})

test('the edition of one box does not decide the editor for the next', async () => {
  const CUSTOMIZATION = 'GET /api/settings/system/customization'
  backend.answer[CUSTOMIZATION] = { enableAgv: 1, enableWeld: 1, unknown: 1 }
  await readCustomization(connect('127.0.0.1', '1.15.4'))
  expect(state.data.customizationData).toMatchObject({ enableAgv: 1, hideLogo: false })
  expect(state.data.customizationSystemMode).toBe('skill')

  // The same box again, with an answer that leaves out enableAgv: its earlier 1 stays. Only the
  // other address below brings back the default false, while the mode is decided anew even for the
  // same box.
  backend.answer[CUSTOMIZATION] = { enableWeld: 1 }
  await readCustomization(connect('127.0.0.1', '1.15.3'))
  expect(state.data.customizationData.enableAgv).toBe(1)
  expect(state.data.customizationSystemMode).toBe('normal')
  await readCustomization(connect('127.0.0.2'))
  expect(state.data.customizationData.enableAgv).toBe(false)
})
