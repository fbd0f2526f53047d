/*
 * Tests the welder on a running box, partly through direct calls and partly through the HTTP
 * routes and the JSON-RPC service. Each test gets a fresh welding box at a free address, so setups
 * and pins don't carry over. Results are judged by the box's signals and by result codes, where 0
 * means done. Tests of time-outs use fake timers, the ones that go over the network leave the
 * clock alone.
 */
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { PORTS } from '@/shared/wire/ports'
import { Communication, type WelderParameter } from '@/shared/wire/welder'
import { freeAddress } from '@test/helpers/address'
import { clientOf } from '@test/helpers/box-client'
import { startBox, type Box } from '../../../box'
import { WELDING_BOX } from '../edition'
import { welderCommunication, welderCurves, welderParameter } from './fresh'

let box: Box
beforeEach(
  async () => void (box = await startBox({ ...WELDING_BOX, address: await freeAddress() })),
)
// The real clock returns first, so that neither the stop nor the next box's start depends on a
// faked one.
afterEach(() => {
  vi.useRealTimers()
  box.stop()
})

const post = (path: string, data: unknown) =>
  clientOf(box).call('POST', `/api/welding/welder/${path}`, data)
/**
 * Starts from the fresh parameters each time, so changes of earlier calls don't add up; an empty
 * object restores the defaults.
 */
const choose = (changed: Partial<WelderParameter>) =>
  post('parameter', { ...welderParameter, ...changed })
/**
 * DO05 to DO08 are the fresh pins for arc, wire, snag and gas. DO12 is included for the test that
 * moves the arc there.
 */
const outputsOn = () => ['DO05', 'DO06', 'DO07', 'DO08', 'DO12'].filter(box.switches.getSignal)

async function rpc(method: string, ...params: unknown[]) {
  const body = JSON.stringify({ jsonrpc: '2.0', method: `Welder.${method}`, params, id: 7 })
  const url = `http://${box.options.address}:${PORTS.welder}/jsonrpc`
  // Asks for the connection to be closed, so that no idle socket to the box remains after the
  // reply.
  const response = await fetch(url, { method: 'POST', body, headers: { connection: 'close' } })
  const { result, error } = (await response.json()) as { result: any; error?: { code: number } }
  // Gives the error object in place of a result, so a test can compare either one directly.
  return error ?? result
}

test('what a hand has started ends 500 ms after its start or the last ping', () => {
  vi.useFakeTimers()
  const { welder } = box
  expect(welder.switchByHand('arc_port', true)).toBe(0)
  for (let ping = 0; ping < 3; ping++) {
    // Each ping comes 1 ms before the end and buys another 500 ms, so the arc outlives 1497 ms in
    // all.
    vi.advanceTimersByTime(499)
    welder.ping()
  }
  expect(outputsOn()).toEqual(['DO05'])
  // DI11 is the arc detection pin: the machine has reported the arc to the box.
  expect(box.switches.getSignal('DI11')).toBeTruthy()
  vi.advanceTimersByTime(500)
  welder.ping() // too late to start anything
  expect([outputsOn(), !!box.switches.getSignal('DI11')]).toEqual([[], false])

  // Without any ping the limit counts from the switching itself.
  welder.switchByHand('gas_port', true)
  vi.advanceTimersByTime(500)
  expect(outputsOn()).toEqual([])
})

test('a program takes the welder from the hand, and no hand or time-out ends its arc', () => {
  vi.useFakeTimers()
  const { welder } = box
  welder.switchByHand('snag_port', true)
  // Ends what the hand had started: DO07 is missing from the outputs checked below.
  welder.begin()
  welder.gas(true)
  welder.strike(180, 22)
  expect(welder.switchByHand('snag_port', true)).toBe(1003)
  // Switching off by hand is answered with 0 even now, yet the program's arc goes on, as DO05
  // shows below.
  expect(welder.switchByHand('arc_port', false)).toBe(0)
  expect(welder.giveByHand('current', 10)).toBe(1003)
  welder.ping()
  // Ten times the limit for a hand, which must not touch an arc of the program.
  vi.advanceTimersByTime(5000)
  expect(outputsOn()).toEqual(['DO05', 'DO06', 'DO08'])
  // Close to, not equal: 180 A goes out as about 3.76 V and is converted back.
  expect(welder.state.current).toBeCloseTo(180)

  box.switches.failArc(true)
  expect(welder.isBurning).toBe(false)
  welder.end()
  // After end a strike must have no effect, or a run that is over could light the arc again.
  welder.strike(180, 22) // a late step of the run
  expect(outputsOn()).toEqual([])
})

test('a wrong calibration gives a wrong current, and a wrong feedback curve a wrong reading', async () => {
  const weld = async () => {
    box.welder.begin()
    box.welder.strike(200, 20)
    const [, reading] = await rpc('getFeedbackCurrent')
    // The first number is what the machine delivers, the second what the box reads from its
    // feedback.
    return [box.welder.state.current, reading].map(Math.round)
  }
  const line = (welder_value: number) => ({
    data_points: [
      { machine_value: 0, welder_value: 0 },
      { machine_value: 10, welder_value },
    ],
    data_curves: [], // the box computes them
  })
  expect(await weld()).toEqual([200, 200])
  // Keeps the name of the chosen welder, so posting it replaces the calibration in use.
  const curve = { ...welderCurves[0], actual_current_to_sim_voltage: line(400) }
  await post('welding-curve', { curve })
  // 200 A is now sent as 5 V, for which the machine delivers 250 A. The feedback curve is still
  // right and shows it.
  expect(await weld()).toEqual([250, 250])
  await post('welding-curve', { curve: { ...curve, sim_voltage_to_actual_current: line(300) } })
  // The machine reports 250 A as about 4.17 V, and a curve of 30 A per volt reads 125 A from that.
  expect(await weld()).toEqual([250, 125])

  // The program must let go first, as values given by hand are refused with 1003 until then.
  box.welder.end()
  expect([await rpc('setGivenCurrent', 401), await rpc('setGivenCurrent', 100)]).toEqual([-7, 0])
  // 100 of 400 A is a quarter of 10 V.
  expect(box.switches.getSignal('AO00')).toBeCloseTo(2.5)
  await choose({ current: 401 }) // the page stores a value before it gives it
  expect([await rpc('setArcStatus', true), outputsOn()]).toEqual([-7, []])
  // From 0 down to -1 the points fall, which withSegments refuses.
  const falling = { ...curve, actual_current_to_sim_voltage: line(-1) }
  expect(await post('welding-curve', { curve: falling })).toMatchObject({ code: 400 })
})

test('an arc goes out on its old pin when it gets another', async () => {
  box.welder.begin()
  box.welder.strike(200, 20)
  const io_conf = { ...welderCommunication.io_conf, arc_port: 12, gas_port: null }
  await post('communication', { ...welderCommunication, io_conf })
  // DO05 must go off although the setup no longer names it, and DO12 must not come on by itself.
  expect([outputsOn(), box.welder.isBurning]).toEqual([[], false])
  // Without a pin for the gas, a program gets an error that names the missing port.
  expect(() => box.welder.gas(true)).toThrow('gas_port')
})

test('the service says why it can not work the welder', async () => {
  const start = () => rpc('setGasStatus', true)
  // The last case has to stay last: it leaves the bus chosen, which the checks after the loop rely
  // on.
  const cases: [Partial<WelderParameter>, number][] = [
    [{ welder_type: '' }, -2],
    [{ welder_type: 'Deleted' }, -1],
    [{ communication_type: Communication.none }, -6],
    [{ welder_type: 'VW-500 Bus' }, -8],
    [{ communication_type: Communication.modbusTcp }, 0],
  ]
  for (const [changed, code] of cases) {
    await choose(changed)
    expect(await start(), JSON.stringify(changed)).toBe(code)
  }
  expect(outputsOn()).toEqual([]) // on a bus no pin is switched

  // Each differs from the device in one respect, and one is enough to lose the connection.
  for (const wrong of [{ id: 2 }, { ip: '192.168.1.50' }, { port: 503 }]) {
    const modbus_conf = { ...welderCommunication.modbus_conf, ...wrong }
    await post('communication', { ...welderCommunication, modbus_conf })
    expect([await start(), await rpc('isConnected')]).toEqual([-4, [-4, false]])
  }

  // Back on the pins, the wrong port left in the bus settings no longer matters.
  await choose({})
  box.switches.switchWelder(false)
  // A machine without mains is connected but not ready, so the trouble code stays 0.
  expect([await start(), await rpc('welderIsReady')]).toEqual([1002, [0, false]])
  expect(() => box.welder.begin()).toThrow('not ready')
  expect(await rpc('setGasStatus', 1)).toBe(1001)
  expect(await rpc('constructor')).toMatchObject({ code: -32601 })
})

test('another box has no welder on its pins, and only a welding box finds a plain program unfit', async () => {
  // Started without the welding edition, at an address of its own, since the other box is still
  // running.
  const plain = await startBox({ address: await freeAddress() })
  onTestFinished(plain.stop)
  plain.switches.setInput('DI10', true)
  // The pins exist here too, but no machine hangs on them, so this counts as not connected.
  expect(plain.welder.switchByHand('arc_port', true)).toBe(-4)
  plain.welder.readState()
  // Reading the state must not overwrite an input that serves another purpose on this box.
  expect(plain.switches.getSignal('DI10')).toBeTruthy()

  const file = { name: 'plain', type: 'PROGRAM', loadType: 'mainPro' }
  for (const one of [plain, box]) {
    one.openProgram.create()
    one.openProgram.save('/plain.pro')
    const { data } = await clientOf(one).call('POST', '/api/file/file-attribute', file)
    // Both boxes hold the same kind of program, so the edition alone makes the difference.
    expect(data.isWelderPlugin).toBe(one === plain)
  }
})
