/*
 * Cuts the link, holds calls back or refuses them while buttons are tapped, and compares what the
 * page says with what the arm does. Before each test the faults are mended, the program is aborted
 * and the arm is powered until it runs, since several tests switch it off. The settings, the open
 * screen and a pressed STOP are not reset there. Tests that need a certain mode therefore set it
 * and reload, and those that press STOP release it at their end.
 */
import { setTimeout as wait } from 'node:timers/promises'
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest'
import { openPage, untilConnected } from '@test/helpers/browser'
import { fingerOn } from '@test/helpers/finger'
import { OperationalMode } from '@/shared/robot/constants'
import { hashPassword } from '../../box/backend/passwords'
import { StopSource } from '../../box/controller/arm-power'

// What keeps the arm safe while links break, replies are late and modes change.

let open: Awaited<ReturnType<typeof openPage>>
const box = () => open.box
const button = (name: string) => open.page.getByRole('button', { name, exact: true })
const text = (words: string) => open.page.getByText(words).first()
const menu = (name: string) => open.page.getByRole('navigation').getByText(name)
const becomes = <T>(read: () => T | Promise<T>, wanted: T) => expect.poll(read).toBe(wanted)

/**
 * The mode is in the box before the reload, so the page meets it when it connects.
 */
async function reloadIn(operationalMode: OperationalMode) {
  const passwords = { SettingPwd_OpModePwd: hashPassword('1') }
  box().settings.set({ passwords, operationModel: { operationalMode, linkMode: 0 } })
  await open.page.reload()
  await untilConnected(open.page)
}

async function runProgram() {
  // The loop never ends on its own, so the program runs until something stops it; start returns 0
  // when it has begun. The Pause button shows that the page has heard of it.
  expect(box().program.start('while true do setLabel(2, "Wait") sleep(0.1) end')).toBe(0)
  await button('Pause').waitFor()
}

/**
 * Leaves the arm at collision level 0, with the page on the screen that has Finish.
 */
async function releaseByHand() {
  box().arm.collide()
  await button('Manual Release').tap()
  await becomes(() => box().arm.collisionLevel, 0)
  await button('Finish').waitFor()
}

beforeAll(async () => {
  open = await openPage()
})
afterAll(() => open.close())
beforeEach(async () => {
  const { program, arm, faults } = box()
  // Faults go first, so that nothing an earlier test refused or held back gets in the way of the
  // steps below.
  faults.mendCalls()
  program.abort()
  await becomes(() => program.state, 'Stopped')
  arm.power.on()
  // Start is asked for every 20 ms until the arm really runs, whatever it answers in between.
  while (arm.power.mode !== 'Running') await wait(20).then(() => arm.power.start())
  await open.page.locator('header').getByText('Running').waitFor()
})

test('a STOP that finds no link is told of, stays pressed, and arrives with the link', async () => {
  await runProgram()
  box().cut('sdk')
  await button('STOP').tap()
  await text('The stop has not reached the robot').waitFor()
  // Without a link a second tap must not take the STOP back: the arm still has to go off once the
  // link returns.
  await button('STOP').tap()
  await box().open('sdk')
  await becomes(() => box().arm.power.mode, 'PowerOff')
  await text('The stop has not reached the robot').waitFor({ state: 'hidden' })
  await open.page.locator('header').getByText('Manual Mode (Restricted)').waitFor()
  // Move becomes available only after the page has found its way back. Only then does it mean
  // something that STOP is still pressed.
  await button('Move').and(open.page.locator(':enabled')).waitFor()
  expect(await button('STOP').getAttribute('aria-pressed')).toBe('true')
  // Now that the stop has arrived, a tap does release it.
  await button('STOP').tap()
  expect(await button('STOP').getAttribute('aria-pressed')).toBe('false')
})

// The name of the button, the call that the box refuses, and words of the warning.
test.each([
  ['Pause', 'pause', 'could not be paused'],
  ['Stop', 'abort', 'could not be stopped'],
])('a %s that is refused is shown', async (name, call, warning) => {
  await runProgram()
  box().faults.calls[call] = { refuse: -1 }
  await button(name).tap()
  await text(warning).waitFor()
})

test('the emergency stop that is named is the one that still holds the arm', async () => {
  const { power } = box().arm
  power.pressEmergencyStop(StopSource.controlBox)
  await text('Emergency Stop button (Control Box)').waitFor()
  power.pressEmergencyStop(StopSource.teachPendant)
  // Both buttons were pressed and the first is let go, so the notice has to change to the other
  // one.
  power.releaseEmergencyStop(StopSource.controlBox)
  await text('Emergency Stop button (Teach Pendant)').waitFor()
  power.releaseEmergencyStop()
})

test('no step is taken while the collision detection is off', async () => {
  await runProgram()
  await releaseByHand()
  box().faults.calls.setCollisionLevel = { refuse: -1 }
  const { program } = box()
  const step = program.step.bind(program)
  const levels: number[] = []
  // Notes the collision level at the moment of each step. A step let through while the detection
  // was off would add a 0, so the list [3] proves both that the first tap did nothing and that the
  // second came after the level was restored.
  program.step = () => (levels.push(box().arm.collisionLevel), step())

  await button('Step').tap()
  await text('The collision detection is still off').waitFor()
  box().faults.calls.setCollisionLevel = undefined
  await button('Step').tap()
  await expect.poll(() => levels).toEqual([3])
  await menu('Home').tap()
})

test('Play waits until the backend works with the arm', async () => {
  const release = box().faults.hold('/api/robot/select')
  await open.page.reload()
  await untilConnected(open.page)
  expect(await button('Play').isDisabled()).toBe(true)
  release()
  await becomes(() => button('Play').isDisabled(), false)
})

test('a STOP at a cut does not wait for the backend to take the arm, nor is it released by that', async () => {
  await runProgram()
  const release = box().faults.hold('/api/robot/select')
  // The wait has to start together with the reload, as the request may be sent before the reload
  // is over.
  await Promise.all([open.page.waitForRequest(/robot\/select/), open.page.reload()])
  box().cut('sdk')
  await button('STOP').tap()
  await box().open('sdk')
  // The selection is still held here, so the stop got through without it.
  await becomes(() => box().arm.power.mode, 'PowerOff')
  release()
  await button('Move').and(open.page.locator(':enabled')).waitFor()
  expect(await button('STOP').getAttribute('aria-pressed')).toBe('true')
  await button('STOP').tap()
})

test.each(['/api/installation/safety/io/list', '/api/settings/password/findOne'])(
  'while %s fails the mode is not manual, and it is read again',
  async (path) => {
    box().faults.calls[path] = { drop: true }
    await reloadIn(OperationalMode.Automatic)
    // I/O works, so the page is up, and the buttons below are disabled because of the mode alone.
    await button('I/O').and(open.page.locator(':enabled')).waitFor()
    await button('Mode unknown').waitFor()
    for (const name of ['Move', 'Program', 'Play'])
      expect(await button(name).isDisabled()).toBe(true)
    // The Move button is disabled, so the screen is reached by its address. Its joints must be
    // locked as well.
    await open.page.evaluate(() => (location.hash = '#/move'))
    expect(await button('Joint1+').isDisabled()).toBe(true)
    box().faults.calls[path] = undefined
    // No reload happens here: the page has to ask again by itself.
    await button('Auto Mode').waitFor()
  },
)

test('hand guiding ends with a switch to Auto Mode, and can be ended there', async () => {
  const isGuided = () => box().arm.handGuide.isOn
  await reloadIn(OperationalMode.Manual)
  await button('Manual Mode').waitFor()
  box().arm.guideByHand(true)
  await button('HandGuide Disable').waitFor()
  await button('Manual Mode').tap()
  await button('Auto Mode').tap()
  await becomes(() => box().operating.name, 'Automatic')
  expect(isGuided()).toBe(false)
  const noted = () => box().settings.now.operationModel.operationalMode
  await becomes(noted, OperationalMode.Automatic) // or it would replace the mode of the next test

  // In Auto Mode the guiding begins at the arm, and the page must still offer a way to end it.
  box().arm.guideByHand(true) // by the button on the arm
  await button('HandGuide Disable').tap()
  await becomes(isGuided, false)
})

test('a slow tap on Disable does not reach what guards a running program', async () => {
  await reloadIn(OperationalMode.Manual)
  await menu('Move').tap()
  await button('HandGuide').tap()
  box().arm.guideByHand(true)
  await runProgram()
  const finger = await fingerOn(open.page)
  await finger.press('Disable')
  // The button turns from Disable into Enable while the finger is still down. Lifting it must not
  // count as a tap on Enable, which would bring up a question over the running program.
  await button('Enable').waitFor()
  await finger.lift()
  await button('Stop').tap() // a question would cover it
  await becomes(() => box().program.state, 'Stopped')
  expect(await open.page.getByRole('dialog').count()).toBe(0)
})

test('the next device gets an arm that stops when it touches something', async () => {
  await releaseByHand()
  box().clients.requestTakeOver({ deviceName: 'Other', appIp: '127.0.0.9', uuid: 'a' })
  // Agreeing cuts this page off, so level 3 must be back before that. The test stands last because
  // the page has lost its box afterwards.
  await button('Agree and disconnect').tap()
  await text('Connection has been disconnected').waitFor()
  expect(box().arm.collisionLevel).toBe(3)
})
