/*
 * Settings go in through the box's interface, signals are set directly on its switches, and the
 * tests wait for the arm, the program or an output to follow. One box serves all the tests, so
 * each begins with a new installation and a restart. Most commands given by an input need link
 * mode, which several tests check by sending the same signal before and after switching it on.
 * Settings for the start are saved to a file before the box restarts.
 */
import { afterAll, beforeEach, expect, test, vi } from 'vitest'
import { sdkErrorText } from '@/shared/messages/error-texts'
import { freeAddress } from '@test/helpers/address'
import { clientOf } from '@test/helpers/box-client'
import { powerUp } from '@test/helpers/power'
import { main, openProgram, reaches, until, wait } from '@test/helpers/programs'
import { startBox } from '../../box/box'
import { Refused } from '../../box/controller/arm-codes'

// What the box does by its I/O setup, its start-up settings and its background scripts.

const box = await startBox({ address: await freeAddress(), pace: 10, restartTime: 50 })
afterAll(box.stop)

const { call } = clientOf(box)
const ask = (method: string, path: string, data?: unknown) =>
  call(method, `/api/installation/general/${path}`, data)
/**
 * Binds one action after another and fails at the first that is refused. What is passed as more
 * goes along with each of them.
 */
const bind = async (actions: Record<string, string>, more = {}) => {
  for (const [name, action] of Object.entries(actions))
    expect(await ask('PUT', 'io/setAction', { name, action, ...more })).toMatchObject({ code: 200 })
}
const set = (name: string, isHigh: boolean) => box.switches.setInput(name, isHigh)
/**
 * Raises and lowers the input at once, which leaves it low; set alone keeps the level.
 */
const pulse = (name: string) => [true, false].forEach((isHigh) => set(name, isHigh))
const becomes = (name: string, value: number) => until(() => box.switches.getSignal(name) === value)
/**
 * Reads the settings and sends them back whole, so those not named in changed keep their values.
 */
const setStartup = async (changed: object) =>
  ask('PUT', 'startup', { ...(await ask('GET', 'startup')).data, ...changed })

beforeEach(async () => {
  box.installation.create(true)
  await box.restart()
})

test('in link mode inputs power the arm and command the program, and outputs follow', async () => {
  await bind({
    DI00: 'StartProgram',
    DI01: 'StopProgram',
    DI02: 'PauseProgram',
    DI03: 'ResumeProgram',
    DI04: 'PowerOn',
  })
  await bind({
    DO01: 'RunningHigh',
    DO02: 'ProgramAborted',
    AO02: 'PausedHigh',
    IntOut00: 'RobotOperable',
  })
  openProgram(box, main(wait(60)))
  // Link mode is still off, so this pulse must not power the arm.
  pulse('DI04')
  expect(box.arm.power.mode).toBe('PowerOff')

  box.operating.link(true)
  pulse('DI00') // refused without power, which harms nothing
  pulse('DI04')
  await until(() => box.arm.power.mode === 'Idle')
  // The first pulse brings the arm to Idle, and a second one is needed before it is operable.
  pulse('DI04')
  await becomes('IntOut00', 1)

  // Left high until the end: when the program is stopped below, the level that remains must not
  // start it again.
  set('DI00', true)
  await becomes('DO01', 1)
  pulse('DI02')
  // An analog output shows the bound state as 20 while it holds and as 4 when it doesn't.
  await becomes('AO02', 20)
  pulse('DI03')
  await becomes('AO02', 4)
  pulse('DI01')
  await becomes('DO02', 1)
  expect([box.program.state, box.switches.getSignal('DO01')]).toEqual(['Stopped', 0]) // a level starts nothing
})

test('what an input or the start orders in vain is logged', async () => {
  async function isLogged(code: number) {
    await until(() => box.log.entries.some(({ msg }) => msg === sdkErrorText(code)))
    // Emptied after each match, so an earlier message can't answer for a later one; the emergency
    // stop is expected twice.
    box.log.entries = []
  }
  await setStartup({ initializeIo: 'DI03' })
  await bind({ DI00: 'PowerOn', DI01: 'GoHome', DI02: 'ResumeProgram' })
  box.installation.save('/starts.ins')
  await box.restart()
  // The emergency stop is what makes the start ordered through DI03 fail.
  box.switches.emergencyStop()
  set('DI03', true)
  await isLogged(Refused.robotEmergencyStop)

  box.switches.releaseEmergencyStop()
  box.operating.link(true)
  pulse('DI02')
  await isLogged(Refused.notPaused)
  set('DI01', true)
  await isLogged(Refused.notRunning)
  box.switches.emergencyStop()
  pulse('DI00')
  await isLogged(Refused.robotEmergencyStop)
})

test('levels guard the run, slow the arm down, and move it home only while they last', async () => {
  await powerUp(box)
  await bind({ DI00: 'RunningGuard', DI01: 'xSlowDown2', DI02: 'GoHome', DO01: 'AtHome' })
  // The input is low here and the arm is slowed: this action works on the low level, and a high
  // one lifts it.
  expect(box.arm.motion.slowDownLevel).toBe(2)
  set('DI01', true)
  expect(box.arm.motion.slowDownLevel).toBe(0)

  // Zero means that the start was accepted. The guard refuses it while its input is low, and
  // pauses the run when the input falls.
  expect(box.program.start('sleep(60)')).not.toBe(0)
  set('DI00', true)
  expect(box.program.start('sleep(60)')).toBe(0)
  set('DI00', false)
  await reaches(box, 'Paused')
  expect(box.program.resume()).not.toBe(0)
  box.program.abort()
  await reaches(box, 'Stopped')

  box.operating.link(true)
  // Home is set to 3 for the first joint, so the arm has a way to go. Lowering the input must stop
  // it before it gets there, which the limit of 2.9 shows.
  box.installation.set({ home: box.arm.joints.with(0, 3) })
  set('DI02', true)
  await until(() => !box.arm.motion.isSteady)
  set('DI02', false)
  await until(() => box.arm.motion.isSteady)
  expect(box.arm.joints[0]).toBeLessThan(2.9)
  await becomes('DO01', 0)
  set('DI02', true)
  await becomes('DO01', 1)
})

test('inputs dismiss a popup, end a protective stop and power off, but only in link mode', async () => {
  await powerUp(box)
  const { power } = box.arm
  await bind({ DI00: 'PopupDismiss', DI01: 'UnlockProtectiveStop', DI02: 'PowerOff' })
  power.protectiveStop()
  const send = vi.spyOn(box.reports, 'send')
  // Link mode is off, so none of the three inputs may have an effect, neither on the arm nor as a
  // message.
  for (const name of ['DI00', 'DI01', 'DI02']) pulse(name)
  expect([power.mode, power.safety]).toEqual(['Running', 'ProtectiveStop'])
  expect(send).not.toHaveBeenCalledWith(2, 'INFO', 'Robot')

  box.operating.link(true)
  pulse('DI01')
  expect(power.safety).toBe('Normal')
  pulse('DI00')
  expect(send).toHaveBeenCalledWith(2, 'INFO', 'Robot')
  pulse('DI02')
  await until(() => power.mode === 'PowerOff')
})

test('an input frees the arm while it is high, and never in link mode', async () => {
  await powerUp(box)
  await bind({ DI00: 'Handguide' })
  // Sets the input and reads the state directly after, without waiting.
  const isFreeAt = (isHigh: boolean) => (set('DI00', isHigh), box.arm.handGuide.isOn)
  expect([true, false, true].map(isFreeAt)).toEqual([true, false, true])

  // The input is still high from the last step, so it is link mode itself that ends the hand
  // guiding.
  box.operating.link(true)
  await until(() => !box.arm.handGuide.isOn)
  expect([false, true].map(isFreeAt)).toEqual([false, false])
})

test('an output tells that the arm is at a waypoint variable', async () => {
  await bind({ DO01: 'WaypointArrived' }, { objectName: 'parkPoint', threshold: 0.05 })
  await becomes('DO01', 1)
  // Moves the last joint by 0.06, just beyond the threshold of 0.05, so the arm no longer counts
  // as being at the waypoint.
  box.arm.motion.joints = box.arm.joints.with(5, box.arm.joints[5] + 0.06)
  await becomes('DO01', 0)
})

test('an input loads a program of the switch list, which takes none without its installation', async () => {
  const add = (id: number, program: string) =>
    ask('POST', 'startup/add-program', { id, program, name: '', isExist: false })
  box.openProgram.save('/orphan.pro') // its installation was never saved
  expect((await add(1, '/orphan.pro')).data).toBe(false)
  expect((await add(5, '/ask-first.pro')).data).toBe(true)
  // The number 5 is taken already, so a second program under it is refused rather than put in its
  // place.
  expect((await add(5, '/pick-and-place.pro')).code).toBe(400)

  // The input refers to the program by its number in the list, here 5, which stands for
  // /ask-first.pro.
  await ask('POST', 'io/set-load-program', { displayIoName: 'DI00', programId: 5 })
  box.operating.link(true)
  const send = vi.spyOn(box.reports, 'send')
  pulse('DI00')
  expect(box.openProgram.file).toBe('/ask-first.pro')
  expect(send).toHaveBeenCalledWith(15, 'INFO', 'Robot', 'ask-first')
})

test('the start-up settings follow their inputs, and act at the next start only', async () => {
  openProgram(box, main(wait(60)))
  // Another program is opened on top, so finding /test.pro open after the restart proves that the
  // start loaded it.
  box.openProgram.load('/ask-first.pro')
  await setStartup({
    autoLoad: 'true',
    defaultProgram: '/test.pro',
    initializeIo: 'DI00',
    toInitialize: 'Low',
    programIo: 'DI01',
  })
  // The settings have to follow the new name: the renamed input is still the one that starts the
  // program, both in this list and after the restart.
  await ask('PUT', 'io/rename', { name: 'DI01', newName: 'Go' })
  const { input } = (await ask('GET', 'io/view?view=Digital')).data
  expect(input.slice(0, 3)).toMatchObject([
    { customAction: 1 },
    { name: 'Go', customAction: 2 },
    { customAction: 0 },
  ])
  expect(box.arm.power.mode).toBe('PowerOff')

  box.installation.save('/starts.ins')
  await box.restart()
  // DI00 is low, the level chosen for initializing, so the arm comes up without a signal. The
  // program waits until its own input rises.
  await until(() => box.arm.power.mode === 'Running')
  expect([box.openProgram.file, box.program.state]).toEqual(['/test.pro', 'Stopped'])
  set('Go', true)
  await reaches(box, 'Running')

  // An input has one use: binding an action to it empties the start-up setting, and the other way
  // round is refused while the action is bound.
  await bind({ Go: 'StopProgram' })
  expect(box.installation.data.startup.programIo).toBe('')
  expect((await setStartup({ programIo: 'Go' })).code).toBe(400)
})

test('a marked script starts with its installation and ends with it; one that fails is logged', async () => {
  const script = (order: string, data: object) => ask('POST', `background-script/${order}`, data)
  // A background script that tries to move the arm fails, and the log entry has to name both the
  // script and the call.
  box.files.write('/bad.lua', 'moveJoint({0, 0, 0, 0, 0, 0})')
  await script('add', { path: '/bad.lua' })
  const log = vi.spyOn(box.log, 'add')
  await script('run', { path: '/bad.lua' })
  await until(() => !box.runningScripts.size)
  expect(log).toHaveBeenCalledWith('ERROR', expect.any(String), [
    'bad.lua',
    expect.stringContaining('moveJoint'),
  ])

  await script('change-auto-run', { path: '/background/blink.lua', status: true })
  box.installation.save('/blinks.ins')
  await box.restart()
  await becomes('DO15', 1)
  // The script already runs since the restart, so a second run is turned down.
  expect((await script('run', { path: '/background/blink.lua' })).data).toBe(false)
  box.installation.create(true)
  // Checked without waiting: the scripts have to be gone by the time create returns.
  expect(box.runningScripts.size).toBe(0)
})
