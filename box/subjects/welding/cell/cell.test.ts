/*
 * Tests the buttons and lamps of a welding cell over the same requests that a page makes. Inputs
 * are set through the switches of the box, commands are fetched one by one, and outputs are read
 * back as signals. The installation and the time limits are renewed before each test, since all of
 * them share one box.
 */
import { afterAll, beforeEach, expect, test } from 'vitest'
import { freeAddress } from '@test/helpers/address'
import { clientOf } from '@test/helpers/box-client'
import { powerUp } from '@test/helpers/power'
import { until } from '@test/helpers/programs'
import { startBox } from '../../../box'
import { WELDING_BOX } from '../edition'

const box = await startBox({ ...WELDING_BOX, address: await freeAddress(), pace: 10 })
afterAll(box.stop)

const { call } = clientOf(box)
const ask = (method: string, path: string, data?: unknown) =>
  call(method, `/api/welding/reference-point/${path}`, data)
/**
 * Sends the present settings along with the changes, so a test names just what it alters.
 */
const save = (changed: object) =>
  ask('POST', 'save-control-config', { ...box.installation.data.weldCell, ...changed })
const next = async () => (await ask('GET', 'update-popup-signal')).data?.type
const { setInput, getSignal, pressCellButton } = box.switches
/**
 * Ten minutes outlast any test, so commands and pulses expire only where a test shortens the
 * limit.
 */
const LONG = 600_000

beforeEach(() => {
  box.installation.create(true)
  Object.assign(box.options, { cellCommandLife: LONG, cellPulse: LONG })
})

test('each rising edge is one command, handed out once and never when it is old', async () => {
  pressCellButton('Line') // I/O control is off
  setInput('DI03', true) // Start is high when it comes on
  await save({ control_enable: true })
  expect(await next()).toBeUndefined()
  setInput('DI03', false)

  setInput('DI00', true)
  pressCellButton('StopProgram')
  // Neither the early press nor the input that was high beforehand appears. The two later edges
  // come out in their order, and then the queue is empty.
  expect([await next(), await next(), await next()]).toEqual(['AirLine', 'StopProgram', undefined])
  setInput('DI00', false)

  // With a life of 0 a command is already too old when it is fetched.
  box.options.cellCommandLife = 0
  pressCellButton('StartProgram')
  expect(await next()).toBeUndefined()
  expect(await save({ start_port: 16 })).toMatchObject({ code: 400 })
})

test('answers pulse their outputs, and lamps are lit only while I/O control is on', async () => {
  const lamps = () => ['DO00', 'DO01', 'DO02', 'DO03'].map((name) => getSignal(name)).join('')
  const answer = (error_code: number) =>
    ask('POST', 'set-error-code', { type: 'Line', uuid: 'a', timestamp: 1, error_code })
  await save({ control_enable: true })
  await answer(1)
  await ask('POST', 'set-indicator-light', { event: 'ArcSwitch', status: true })
  // The first two lamps are the answers, done and failed, and the third belongs to the arc switch.
  // A failure swaps the first two and leaves the third lit.
  expect(lamps()).toBe('1010')
  await answer(-1)
  expect(lamps()).toBe('0110')
  // The new length holds for pulses begun after it, so another answer is needed to see one end.
  box.options.cellPulse = 1
  await answer(1)
  await until(() => lamps() === '0010')

  await save({ control_enable: false })
  await ask('POST', 'set-indicator-light', { event: 'ClearError', status: true })
  expect(lamps()).toBe('0000')
})

test('wire feed and hand guiding last while their input is high and I/O control is on', async () => {
  const working = () => [getSignal('DO12'), box.arm.handGuide.isOn, getSignal('DO04')]
  const hold = (isHigh: boolean) => ['DI06', 'DI09'].forEach((name) => setInput(name, isHigh))
  await powerUp(box)
  await save({ control_enable: true, wire_feed_output_port: 12 })
  hold(true)
  expect(working()).toEqual([1, true, 1])
  hold(false)
  expect(working()).toEqual([0, false, 0])
  hold(true)
  // Both inputs are still high here; switching I/O control off must end what they hold.
  await save({ control_enable: false })
  expect(working()).toEqual([0, false, 0])
})
