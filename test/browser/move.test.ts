/*
 * Holds and taps the buttons of the Move page and checks what the arm of the simulated box does
 * and which orders reach it. The tests share one page and one box from the helper module, so
 * versions, modes and stored entries that a test changes are put back at its end. Requests to move
 * or teach are sent through `caller`, an object in the browser page, and their results are fetched
 * there too. Faults, held answers and cut links are set on the box, which makes late, refused and
 * lost replies repeatable.
 */
import { setTimeout as wait } from 'node:timers/promises'
import { expect, test } from 'vitest'
import { WaypointMoveType, type MovePageRequest } from '@/shared/robot/move-request'
import { tapKeys } from '@test/helpers/browser'
import {
  box,
  button,
  finger,
  isMoving,
  open,
  said,
  see,
  stand,
  untilEnabled,
  untilItStands,
  useMoveScreen,
} from '@test/helpers/move-screen'

useMoveScreen()

test('after the clock of the box was set, the second press moves the arm', async () => {
  // The clock of the box is one hour ahead, in milliseconds, so an order stamped with the time of
  // the page looks an hour old and is not carried out. The second press must work without the page
  // being loaded again.
  box.clock.offset = 3_600_000
  await finger.press('Joint1+')
  await see('The robot did not start to move.')
  await finger.lift()
  expect(isMoving()).toBe(false)

  await finger.press('Joint1-')
  await expect.poll(isMoving).toBe(true)
  await finger.lift()
  await untilItStands()

  box.clock.offset = -3_600_000 // slow: no order looks old
  await finger.press('Joint1-')
  await expect.poll(isMoving).toBe(true)
})

test('nothing moves for a finger that is gone before the limits are known', async () => {
  const limits = '/api/installation/safety/joint-limits'
  // The test before ends with the arm moving, so the pose is set only once it stands.
  await untilItStands()
  await stand([0.1, -0.3, 1.7, 0.4, 1.5, 0])
  // The answer with the limits is kept back until `release` is called, so the finger can come and
  // go while the page is still waiting for it.
  const release = box.faults.hold(limits)
  await finger.press('Align')
  await expect.poll(() => button('Align').getAttribute('class')).toContain('held')
  await finger.lift()
  await expect.poll(() => said).toEqual(['STOP'])
  release()
  // Gives a late move order time to show up. The list is compared as a whole, so the one STOP for
  // the lifted finger must stay the only order.
  await wait(500)
  expect(said).toEqual(['STOP'])
})

test('the arm goes home only where home is known to be', async () => {
  const target = box.installation.data.home
  // Leaves the page and comes back, which makes it read the home position again. The function runs
  // inside the browser, where `caller` is a global.
  const comeAgain = () =>
    open.page.evaluate(async () => {
      await caller.goTo('I/O')
      await caller.goTo('Move')
    })
  async function staysAway() {
    await wait(300)
    await finger.press('Home')
    await wait(600)
    await finger.lift()
    expect(said).toEqual([])
  }
  await stand([0.2, -0.3, 1.7, 0.4, 1.5, 0])
  // Seven values for an arm with six joints: such a home must not be used, not even its first six
  // values.
  box.installation.set({ home: [...target, 0] }) // for an arm with more joints
  await comeAgain()
  await staysAway()

  box.installation.set({ home: target })
  // Now the home is right but its answer is kept back, so the page does not know it yet. The same
  // press works after the release.
  const release = box.faults.hold('/api/installation/general/home')
  await comeAgain()
  await staysAway()
  release()
  await finger.holdUntil('Home', box.arm.motion, () => box.arm.joints[0] === target[0])
  expect(box.arm.joints).toEqual(target)
})

/**
 * Goes to the program page first, so that Finish and Cancel have it to return to. The request is
 * passed as an argument because a function sent to the browser cannot see variables of the test.
 */
const ask = async (request: MovePageRequest) => {
  await open.page.evaluate(() => caller.goTo('Program'))
  await open.page.evaluate((request) => caller.teach(request), request)
}

test('a target opens the mode that has "Auto", a pose to teach keeps the mode', async () => {
  const setAuto = (isOn: boolean) =>
    open.page.evaluate((isOn) => caller.dispatch('data/isAuto', isOn), isOn)
  await setAuto(false) // in restricted mode every visit begins in Basic Mode
  await button('Step Mode').tap()
  await ask({ curName: 'By steps' })
  await see('By steps')
  expect(await button('Step Mode').getAttribute('aria-pressed')).toBe('true')

  await ask({ type: 'move', targetJointPositions: [0.3, -0.3, 1.7, 0.4, 1.5, 0] })
  await see('Long press "Auto"')
  // The target is the place where the arm already stands, so Finish is open at once and nothing
  // asks for "Auto".
  await ask({ type: 'move', targetJointPositions: box.arm.joints })
  await untilEnabled('Finish') // it is there
  expect(await open.page.getByText('Long press "Auto"').count()).toBe(0)
  await button('Cancel').tap()
  await expect.poll(() => open.page.url()).toContain('#/program')
  await setAuto(true)
})

test('Auto waits for the tick of a typed place, although the arm trembles', async () => {
  await stand([0.1, -0.3, 1.7, 0.4, 1.5, 0])
  await button('X').tap()
  // The 300 is typed but not confirmed, and the tap at the left edge of the screen must not close
  // the keyboard either.
  await tapKeys(open.page, 'Clear All', '3', '0', '0')
  await open.page.touchscreen.tap(3, 400)
  const [joint, ...others] = box.arm.joints
  // A shift of 0.0003 rad, about 0.02 degrees, stands for the trembling. The new position must not
  // replace the text being typed.
  await stand([joint + 0.0003, ...others])
  await open.page.waitForTimeout(300) // it is shown
  await finger.press('Auto')
  await finger.lift()
  expect(await open.page.locator('.keyboard input').inputValue()).toBe('300')
  await tapKeys(open.page, 'close')
})

test('what was moved at the last visit makes no target of the next one count as reached', async () => {
  const version = await open.page.evaluate(() => caller.state.ipConnect.backendInterfaceVersion)
  const setVersion = (version: string) =>
    open.page.evaluate((v) => caller.dispatch('ipConnect/backendInterfaceVersion', v), version)
  await setVersion('1.34.0') // no request names axes there
  await ask({ curName: 'Before' })
  await see('Before')
  await untilEnabled('X')
  await open.page.locator('.move-select').getByRole('combobox').tap()
  await open.page.getByRole('option', { name: 'External axes only: Positioner' }).tap()
  await button('X').waitFor({ state: 'detached' }) // nothing would drive there

  await ask({ type: 'move', targetJointPositions: [0.3, -0.3, 1.7, 0.4, 1.5, 0], curName: 'Start' })
  await see('Start')
  // Finish is also disabled while the page is not ready. Waiting for "Auto" first makes sure that
  // it is disabled because the target is not reached.
  await expect.poll(() => button('Auto').getAttribute('class')).not.toContain('off')
  expect(await button('Finish').isDisabled()).toBe(true)
  await button('Cancel').tap()
  await setVersion(version)
})

test('a target is reached with its own tool, and Finish waits for that target alone', async () => {
  const offset = [0, 0, 0.12, 0, 0, 0]
  const pose = [0.45, 0.05, 0.35, Math.PI, 0, 0]
  await ask({ type: 'move', targetPose: pose, targetTCPOffset: offset, curName: 'Above part' })
  await see('Above part')
  await expect.poll(() => button('Auto').getAttribute('class')).not.toContain('off')
  expect(await button('Finish').isDisabled()).toBe(true)

  // Moves the arm somewhere else and lets it stop. Coming to rest is not enough; Finish must stay
  // disabled until the target itself is reached.
  await finger.press('Zero')
  await expect.poll(isMoving).toBe(true)
  await finger.lift()
  await untilItStands()
  expect(await button('Finish').isDisabled()).toBe(true)

  await finger.holdUntil('Auto', box.arm.motion, () => button('Finish').isEnabled())
  // With three digits each value may differ by less than 0.0005. The tool offset is compared
  // exactly, since it is set and not travelled to.
  expect(box.arm.pose).toEqual(pose.map((value) => expect.closeTo(value, 3)))
  expect(box.arm.tcpOffset).toEqual(offset)
  await button('Finish').tap()
  await expect.poll(() => open.page.url()).toContain('#/program')
  await expect.poll(() => box.arm.tcpOffset).toEqual([0, 0, 0, 0, 0, 0])
})

test('nothing is taught with a tool that the controller has not taken', async () => {
  const offset = [0, 0, 0.1, 0, 0, 0]
  box.switches.trouble('setTcpOffset', { refuse: 1 })
  await ask({ targetTCPOffset: offset, curName: 'Refused' })
  await see('State error')
  expect(await button('Finish').isDisabled()).toBe(true)
  // The refusal ends and no new request is made, so the page itself has to send the tool again
  // before Finish opens.
  box.switches.trouble('setTcpOffset')
  await untilEnabled('Finish')
  expect(box.arm.tcpOffset).toEqual(offset)
  await button('Cancel').tap()
  await expect.poll(() => box.arm.tcpOffset).toEqual([0, 0, 0, 0, 0, 0]) // no program begins with it
})

test('under a paused program a pose is taught with the tool of that program, and with no other one', async () => {
  // The endless loop keeps the program from ending by itself, so it stays paused until it is
  // aborted below.
  box.program.start('while true do sleep(0.1) end')
  box.program.pause()
  await expect.poll(() => box.program.state).toBe('Paused')
  await ask({ curName: 'Meanwhile' })
  await see('Meanwhile')
  await untilEnabled('Finish')

  await ask({ targetTCPOffset: [0, 0, 0.1, 0, 0, 0], curName: 'With another tool' })
  await see('The program works with another tool.')
  expect(await button('Finish').isDisabled()).toBe(true)
  // Once the program is gone its tool no longer counts, and the same request can be finished
  // without asking again.
  box.program.abort()
  await untilEnabled('Finish')
  await button('Cancel').tap()
})

test('no way leads here while another machine commands the arm', async () => {
  const link = (isOn: boolean) =>
    open.page.evaluate((isOn) => caller.dispatch('data/isLinkMode', isOn), isOn)
  await open.page.evaluate(() => caller.goTo('I/O'))
  await link(true)
  // Two ways are tried, a request to teach and the browser's history. The short wait leaves time
  // for a page change that must not come.
  await open.page.evaluate(() => caller.teach({}))
  await open.page.goBack()
  await wait(300)
  expect(open.page.url()).toContain('#/io')
  await link(false)
})

test('a taught pose comes back to who asked for it, and a tap stays a step after a lost link', async () => {
  await ask({ curName: 'Corner' })
  await see('Corner')
  await untilEnabled('Finish')
  await button('Step Mode').tap()
  box.cut('sdk') // the arm may move on unseen
  await expect.poll(() => button('Finish').isDisabled()).toBe(true)
  await box.open('sdk')
  await untilEnabled('Finish')
  expect(await button('Step Mode').getAttribute('aria-pressed')).toBe('true')
  await button('Finish').tap()
  await expect.poll(() => open.page.url()).toContain('#/program')
  const near = (values: readonly number[]) => values.map((value) => expect.closeTo(value, 6))
  const taught = {
    noCheckProgramVersion: true,
    curName: 'Corner',
    changeJointPositions: near(box.arm.joints),
    changePose: near(box.arm.pose),
    changeTcpOffset: [0, 0, 0, 0, 0, 0],
  }
  // The taught pose is handed out once: the first call returns it, the second finds nothing, so an
  // old pose cannot be taken for a new one.
  expect(await open.page.evaluate(() => caller.takeTaught())).toMatchObject(taught)
  expect(await open.page.evaluate(() => caller.takeTaught())).toBe(undefined)
})

test('a track holds the pauses of the arm, and has no gap', async () => {
  await open.page.evaluate(() => {
    // This entry makes the next request open the recording of a track. It outlasts page changes
    // within the tab and is therefore removed at the end.
    sessionStorage.installation_page_info = '{"name":"Record"}'
  })
  await ask({})
  await button('Start').tap()
  await see(/00:00:0[1-9]/)
  // A lost link would leave a hole in the track, so the recording is given up and has to be
  // started again.
  box.cut('sdk')
  await see('Record the track again.')
  await box.open('sdk')
  await untilEnabled('Start')
  await button('Start').tap()
  await button('Stop').tap() // in the bar, too early
  await open.page.getByRole('button', { name: 'OK', exact: true }).tap()
  await see(/00:00:0[2-9]/)
  await button('Stop').tap()
  await expect.poll(() => open.page.url()).toContain('#/program')
  const track = await open.page.evaluate(() => caller.state.data.recFileData)
  // The arm stands still during the recording. A recorder that kept only changes of position would
  // have about one point here, not more than 20.
  expect(track!.count).toBeGreaterThan(20)
  expect(track!.points).toHaveLength(track!.count)
  await open.page.evaluate(() => sessionStorage.removeItem('installation_page_info'))
})

test('no jog goes along a frame of the installation before, and a lost read is repeated', async () => {
  const { page } = open
  const FEATURES = '/api/installation/general/features/all'
  // Takes the first joint solution for a pose whose y is 0, so a later movement along y can be
  // read directly from its sign.
  await stand(box.arm.solve(box.arm.joints, [0.4, 0, 0.3, Math.PI, 0, 0])[0])
  await page.getByRole('main').getByText('View', { exact: true }).first().tap()
  await page.getByRole('option', { name: 'Table', exact: true }).tap()
  await untilEnabled('X+')

  // The frame is turned in the data of the box, behind the back of the page, which still has the
  // old one. The dropped read then keeps it from learning the new one.
  box.installation.data.features.find(({ name }) => name === 'Table')!.pose[5] = -Math.PI / 2
  box.faults.calls[FEATURES] = { drop: true }
  const isOpened = await page.evaluate(async () => {
    const file = { name: 'Turned', path: '' }
    await caller.installation.save(file)
    return caller.installation.open({ ...file, name: 'Turned.ins' })
  })
  expect(isOpened).toBe(true)
  await see('Network error')
  expect(await button('X+').isDisabled()).toBe(true)

  delete box.faults.calls[FEATURES]
  await untilEnabled('X+')
  await finger.press('X+')
  // With the frame turned by -90 degrees its X axis points along negative y of the base. X+ must
  // therefore take y from 0 to below -0.002.
  await expect
    .poll(() => open.page.evaluate(() => caller.state.data.CURRENT_TCP_POSE[1]))
    .toBeLessThan(-0.002)
})

test('a held Auto ends with its request', async () => {
  const far = (joint: number) => ({
    type: 'move' as const,
    targetJointPositions: box.arm.joints.with(0, joint),
  })
  await ask(far(2.5))
  await expect.poll(() => button('Auto').getAttribute('class')).not.toContain('off')
  await finger.press('Auto')
  await expect.poll(() => said.includes('moveJoint')).toBe(true)
  // Sent without `ask`, which would first go to the program page and so end the movement by
  // leaving. The finger stays down; only the request changes.
  await open.page.evaluate((request) => caller.teach(request), far(-2.5))
  await expect.poll(() => said.includes('STOP'), { timeout: 3000 }).toBe(true)
})

// Turntable is the second value in `motion.joints` and Track the first. A group of Turntable alone
// leaves the first value at 0.4; with both axes it goes back to 0.1. The group lists them in the
// opposite order, so positions must be matched by axis.
test.each([
  [['Turntable'], [0.4, 0.2]],
  [
    ['Turntable', 'Track'],
    [0.1, 0.2],
  ],
])('Auto takes the group %j back to where each of its axes was taught', async (names, end) => {
  const { motion } = box.arm.axes
  const [all, group] = box.installation.data.axisGroups
  const children = names.map((name) => all.children.find((axis) => axis.name === name)!)
  box.installation.set({ axisGroups: [all, { ...group, children }] })
  const linked = { waypointMoveType: WaypointMoveType.Linkage, externalAxisGroupId: group.groupId }

  motion.joints = [0.1, 0.2]
  await ask({ type: 'edit', controlBtnShow: true, showControlMode: 'externalAxis', ...linked })
  const rows = open.page.locator('.external-axes > *')
  await expect
    .poll(() => rows.allTextContents())
    .toEqual(names.map((name) => expect.stringContaining(name)))
  // 0.2 rad is 11.46 degrees. Seeing it means that the page has read the axes, so Finish does not
  // teach positions from before.
  await see('11.46')
  await button('Finish').tap()
  await open.page.waitForURL(/program/)
  const taught = (await open.page.evaluate(() => caller.takeTaught()))!

  motion.joints = [0.4, 0]
  // The arm has not moved since the pose was taught, so only the external axes have a way to go.
  await ask({
    type: 'move',
    targetJointPositions: taught.changeJointPositions,
    targetExternalAxisPositions: taught.changeExternalAxisPositions,
    ...linked,
  })
  await finger.holdUntil('Auto', motion, () => Math.abs(motion.joints[1] - 0.2) < 0.001)
  expect(motion.joints).toEqual(end.map((position) => expect.closeTo(position)))
})
