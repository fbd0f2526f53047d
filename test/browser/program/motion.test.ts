/*
 * Exercises the Move, Waypoint, Direction and Home forms in a browser page and compares what the
 * page shows with what the box holds: taught joint poses under `box.named`, joint angles in
 * `box.arm`, node rows in the tree. The suite is handed to `onBothSides`, and tests branch on
 * `side` where request paths, names or counts differ. Move Here is judged by where the gripper
 * ends up, so joint poses are first turned into positions by forward kinematics. Storing happens
 * behind the page, which is why checks on the box are mostly polled.
 */
import type { Route } from 'playwright-core'
import { expect, test } from 'vitest'
import { onBothSides } from '@test/helpers/both-sides'
import { tapKeys } from '@test/helpers/browser'
import { fingerOn } from '@test/helpers/finger'
import { lookFaults } from '@test/helpers/look'
import { lengthOf, minus } from '@/shared/geometry/frame'
import { forwardKinematics } from '@/shared/geometry/kinematics'
import { near } from '@test/helpers/near'
import { installationHomeApi, programTreeApi, waypointApi } from '@/shared/paths'
import { WaypointMoveType } from '@/shared/robot/move-request'
import { pause } from '@/shared/waiting/pause'
import { assign, main, move, node, point } from '../../../box/examples/build'

/**
 * Both are joint poses, not positions. Their points differ only in y, by 0.18 - 0.1 = 0.08 m,
 * which the relative waypoint test reads back as 80.00 mm.
 */
const [HERE, THERE] = [point('', 0.45, 0.1, 0.4).position, point('', 0.45, 0.18, 0.4).position]
const GRIPPER = [0, 0, 0.12, 0, 0, 0]

onBothSides((screen, side) => {
  const button = (name: string) => screen.form.getByRole('button', { name, exact: true })
  const radio = (name: string) => screen.form.getByRole('radio', { name, exact: true })
  const taught = (name: string) => screen.box.named.taught.get(name)?.position

  /** Holds the Move screen's button until the gripper is at `place`. */
  async function moveHere(name: string, place: number[]) {
    const { arm } = screen.box
    // Compares the position alone, to within 0.1 mm; the last three components, the orientation,
    // are cut off. The joints are read afresh at each call, so the check follows the arm as it
    // moves.
    const isThere = () =>
      lengthOf(minus(forwardKinematics(arm.joints, GRIPPER).slice(0, 3), place)) < 1e-4
    await button(name).tap()
    const finger = await fingerOn(screen.page)
    await finger.holdUntil('Auto', arm.motion, isThere)
    await screen.button('Cancel').tap()
  }

  // Changes the feature on the box only; a page that has already read the installation keeps the
  // old pose until `visitAgain`. `change` must return a new array, as the callers do with `with`,
  // so that the former pose is not altered in place.
  function placeTable(change: (pose: number[]) => number[]) {
    const { installation } = screen.box
    const moved = installation.data.features.map((one) =>
      one.name === 'Table' ? { ...one, pose: change(one.pose) } : one,
    )
    installation.set({ features: moved })
  }
  test('what could not be read is told, and is read again, or taught', async () => {
    const { faults } = screen.box
    // The two sides fetch a waypoint by different paths, so the refusal has to be set on the one
    // that this side uses. Home is read by the same path on both.
    const reads = {
      A: side === 'tree' ? programTreeApi.callNodeFunction : '/api/program/waypoint/A',
      Home: installationHomeApi.getHome,
    }
    await screen.load('unread', main(node('Home'), move({ ...point('A', 0.45, 0.1, 0.4) })))
    for (const [row, path] of Object.entries(reads)) {
      // The refusal must stand before the row is selected, since selecting it is what sets off the
      // read.
      faults.calls[path] = { refuse: 500 }
      await screen.select(row)
      await button('Retry').waitFor()
      expect(await lookFaults(screen.page)).toEqual([])
      faults.mendCalls()
      await button('Retry').tap()
      await button('Retry').waitFor({ state: 'detached' })
      // A trial tap waits until the button could be tapped but does not tap it, so the form is
      // shown to be usable again without the arm being moved.
      await button('Joint Move Here').tap({ trial: true })
    }

    // The second way out of a failed read: the pose is taught anew without Retry. On the document
    // side the read goes on being refused until the new pose has been stored.
    faults.calls[reads.A] = { refuse: 500 }
    await screen.select('A')
    await button('Retry').waitFor()
    await button('Set Waypoint').tap()
    await screen.button('Finish').waitFor()
    if (side === 'tree') faults.mendCalls() // all that its nodes do has one path
    await screen.finishAt(THERE)
    await expect.poll(() => taught('A')).toEqual(near(THERE))
    faults.mendCalls()
  })

  /** The installation is read anew at a visit. */
  async function visitAgain() {
    // Waiting for the other page's address makes sure that the program screen was really left
    // before it is opened again.
    await screen.page.locator('aside').getByText('I/O', { exact: true }).tap()
    await screen.page.waitForURL(/#\/io$/)
    await screen.open()
  }

  test('a waypoint follows its feature with its tool, for Move Here as for Play, and warns out of reach', async () => {
    await screen.add('Move')
    await screen.select('MoveJ')
    await button('MoveL').tap()
    await screen.choose('Set TCP', 'Gripper')
    await screen.choose('Coordinate', 'Table')
    expect(await lookFaults(screen.page)).toEqual([])
    await screen.select('Waypoint_1')
    // Nothing has been taught yet, so there is no pose to lead to.
    expect(await button('Line Move Here').isDisabled()).toBe(true)
    await screen.teach('Set Waypoint', HERE)
    await screen.form.locator('img[src^="data:image"]').waitFor()
    expect(await lookFaults(screen.page)).toEqual([])

    // Raises the Table by 5 cm. The waypoint is kept relative to it, so the expected gripper
    // position is that of HERE with the same x and y and 0.05 more in z.
    placeTable((pose) => pose.with(2, pose[2] + 0.05))
    await visitAgain()
    // Starts 8 cm away from the taught point, so that Move Here has a real way to go.
    await screen.stand(THERE)
    const [x, y, z] = forwardKinematics(HERE, GRIPPER)
    await moveHere('Line Move Here', [x, y, z + 0.05])

    // A snapshot of the joints that Move Here reached. The program run below has to end at the
    // same ones, although the arm is first put back to THERE.
    const movedTo = [...screen.box.arm.joints]
    await screen.select('Program')
    await screen.choose('Program start waypoint:', 'Ignore')
    await screen.untilTaken()
    // Without this the program would begin again after each round and the wait for Stopped would
    // not end.
    await screen.form.getByRole('checkbox', { name: 'Program Loops Forever' }).uncheck()
    await screen.stand(THERE)
    await screen.play()
    await expect.poll(() => screen.box.arm.joints).toEqual(near(movedTo))
    await screen.untilRunState('Stopped')
    await screen.select('Waypoint_1')

    // Five metres more puts the point beyond the arm, so the form has to warn and both ways of
    // moving there have to be locked.
    placeTable((pose) => pose.with(2, pose[2] + 5))
    await visitAgain()
    await screen.form.getByText('Waypoint is not reachable').waitFor()
    expect(await button('Joint Move Here').isDisabled()).toBe(true)
    expect(await button('Line Move Here').isDisabled()).toBe(true)
    // Sets the height outright to 0, whatever the two raises have added to it.
    placeTable((pose) => pose.with(2, 0))
  })

  test('Move Here leads to the pose that was just taught, also while that is still being stored', async () => {
    await screen.add('Move')
    await screen.select('MoveJ')
    await screen.choose('Coordinate', 'Table')
    await screen.select('Waypoint_1')
    await screen.teach('Set Waypoint', HERE)
    await expect.poll(() => button('Joint Move Here').isEnabled()).toBe(true)

    // Holds back the feature lookup from before THERE is taught until `goOn` is called, so that
    // Move Here is tapped while the new pose is still on its way.
    const goOn = screen.box.faults.hold('/api/installation/general/features/getByName')
    await screen.teach('Set Waypoint', THERE)
    // The arm stands at the former pose. If Move Here still led to that one, the gripper would
    // stay 80 mm from the target and `isThere` would not become true.
    await screen.stand(HERE)
    // A timer instead of an awaited call, because the release has to come while `moveHere` is
    // already under way.
    setTimeout(goOn, 500)
    await moveHere('Joint Move Here', forwardKinematics(THERE, GRIPPER).slice(0, 3))
  })

  test.runIf(side === 'tree')(
    'a waypoint that is taught again takes its external axes along',
    async () => {
      const { box } = screen
      const { groupId: id, groupName: name } = box.installation.data.axisGroups.at(-1)!
      const axes = {
        moveType: WaypointMoveType.Linkage,
        extAxisGroup: { id, name },
        extAxisPose: [0.2, 0.3],
      }
      await screen.load('rail', main(move({ ...point('Station', 0.45, 0.1, 0.3), ...axes })))
      await screen.select('Station')
      // Only the first axis differs from the stored [0.2, 0.3]. Finding 0.25 afterwards proves
      // that the axes were read when the waypoint was taught, and the move type must survive that.
      box.arm.axes.motion.joints = [0.25, 0.3]
      await screen.teach('Set Waypoint', THERE)
      await expect.poll(() => taught('Station')).toEqual(near(THERE))
      const { moveType, extAxisPose } = box.named.waypoint('Station')!
      expect([moveType, extAxisPose]).toEqual([axes.moveType, [0.25, 0.3]])
    },
  )

  test('a waypoint is shared, made its own again and renamed; Undo gives the former one back', async () => {
    await screen.add('Move')
    await screen.select('Waypoint_1')
    await screen.teach('Set Waypoint', HERE)
    await screen.add('Waypoint')
    await screen.teach('Set Waypoint', THERE)
    await expect.poll(() => taught('Waypoint_2')).toEqual(near(THERE))

    await button('Link').tap()
    await screen.page.getByRole('option', { name: 'Waypoint_1' }).tap()
    await button('Unlink').waitFor()
    // Linking leaves both nodes on Waypoint_1, and the name that no node uses any more is gone
    // from the box. Undo therefore has to bring back the name together with its pose THERE.
    await expect.poll(() => screen.box.named.names('waypoint')).toEqual(['Waypoint_1'])
    await screen.act('Undo')
    await expect.poll(() => taught('Waypoint_2')).toEqual(near(THERE))
    await screen.act('Redo')

    await button('Unlink').tap()
    await screen.row('Waypoint_2').waitFor()
    // Unlinking starts the new waypoint from the pose of the shared one, so it now holds HERE and
    // not the THERE that it had before the link.
    expect(taught('Waypoint_2')).toEqual(taught('Waypoint_1'))

    await button('Rename').tap()
    const entry = screen.page.locator('input.entry')
    // This name is refused while the entry stays open, so the next `fill` replaces it in the same
    // field.
    await entry.fill('String_type')
    await screen.page.getByText('cannot be reused').waitFor()
    // The slash and the quote mark test that a name survives being put into paths and quoted text.
    const name = side === 'tree' ? 'a/"b' : 'a/ "b' // a tree's has no blank
    await entry.fill(name)
    await tapKeys(screen.page, 'confirm')
    await screen.row(name).waitFor()
    // The button is enabled only when a pose is known, so this shows that the waypoint is found
    // under its new name.
    await expect.poll(() => button('Joint Move Here').isEnabled()).toBe(true)
    expect((await screen.rows()).join()).not.toContain('!')
  })

  test('a relative waypoint is typed, or taught by two points', async () => {
    await screen.add('Move')
    await screen.select('Waypoint_1')
    await button('Relative Pos').tap()
    await screen.choose('Relative to', 'Previous waypoint')
    await expect.poll(screen.rows).toContain('    Relative to Previous waypoint')
    expect(await lookFaults(screen.page)).toEqual([])

    await button('Teaching').tap()
    // Choosing Teaching creates two waypoints whose numbers are not fixed here, hence the pattern.
    await screen.row(/^Waypoint_\d Waypoint_\d$/).waitFor()
    await screen.teach('Set From Waypoint', HERE)
    await screen.teach('Set To WayPoint', THERE)
    await screen.form.getByText('Distance 80.00 mm').waitFor()
    await expect.poll(async () => (await screen.rows()).join()).not.toContain('!')
    // The names held differ by side: the tree side ends with one more than the document side.
    expect(screen.box.named.names('waypoint')).toHaveLength(side === 'tree' ? 3 : 2)
  })

  test('a variable waypoint may name a point, and is incomplete without that', async () => {
    // The node refers to its point by name alone. Table is a feature of the installation and is
    // accepted; Shelf is not known there, so its row gets the exclamation mark of an incomplete
    // node.
    const at = (variable: string) =>
      node('Waypoint', { type: 'VARIABLE', variable, variableType: 'VARIABLE_POSE' })
    await screen.load('points', main(node('Move', {}, at('Table'), at('Shelf'))))
    await expect
      .poll(async () => (await screen.rows()).slice(-2))
      .toEqual(['    Table', '    !Shelf'])
  })

  test('no name that Undo or Redo brings back is marked as missing', async () => {
    const { form, page } = screen
    // Spinners are counted too, since a name that is still being looked up is not yet marked as
    // missing and would let the check pass too early.
    const isKnown = () => expect.poll(() => form.locator('.missing, .spinner').count()).toBe(0)
    // Returns as soon as the entry is confirmed, so callers go on by waiting for, or selecting, a
    // row with the new name.
    async function rename(to: string) {
      await button('Rename').tap()
      await page.locator('input.entry').fill(to)
      await tapKeys(page, 'confirm')
    }
    const variable = { type: 'VARIABLE', variable: 'a', variableType: 'VARIABLE_POSE' }
    const relative = { type: 'RELATIVE', relative_type: 'INPUT', relative_waypoint: 'A' }
    // Both nodes only refer to a name: the variable `a` is assigned in the first step and the
    // waypoint `A` belongs to the last Move. Renaming either has to carry over to these
    // references, and so has Undo.
    const steps = node('Move', {}, node('Waypoint', variable), node('Waypoint', relative))
    await screen.load('names', main(assign('a', '1'), steps, move(point('A', 0.45, 0.1, 0.4))))

    // Undo leads back to the node of the change before, whose form stays.
    await screen.select('a')
    // A change made on the form of the referring node comes before the rename, so that Undo lands
    // on a form that shows the name.
    await radio('joint type').tap()
    await screen.untilTaken()
    await screen.select('a:=1')
    await rename('b')
    await screen.select('b')
    await screen.act('Undo')
    await screen.row('a').waitFor()
    await isKnown()

    await screen.select('Relative to A')
    await screen.choose('Coordinate:', 'Table')
    await screen.untilTaken()
    await screen.select('A')
    await rename('B')
    await screen.select('Relative to B')
    await screen.act('Undo')
    await screen.row('Relative to A').waitFor()
    await isKnown()

    // A document has the name before the box has.
    const late = (route: Route) => pause(500).then(() => route.continue())
    // Delays the rename on its way to the box by half a second, which opens the span in which the
    // row already reads B while the box still has A.
    await page.route(`**${waypointApi.waypointRename}`, late)
    await screen.act('Redo')
    // `and` asks for one element that matches both: the row B must itself be the selected one.
    await screen.row('B').and(page.locator('[aria-selected=true]')).waitFor()
    await isKnown()
    await page.unroute(`**${waypointApi.waypointRename}`)
  })

  test('a Direction ends at a contact with an action, and keeps its Move linear', async () => {
    await screen.add('Move')
    await screen.select('MoveJ')
    await button('MoveL').tap()
    await screen.row('MoveL').waitFor()
    await screen.add('Direction')
    await screen.choose('Axial direction:', 'Z-')
    await screen.row('Direction:BaseZ-').waitFor()
    await screen.add('Until')
    await button('Tool Contact').tap()
    await screen.row(/^Until Contact/).waitFor()
    await screen.enter('Distance from Contact', 15)
    await screen.row('Until Contact:retract 15.00mm').waitFor()
    await button('Distance from Contact').tap()
    // Confirming an emptied field keeps the former value: the row selected below still reads
    // 15.00mm.
    await tapKeys(screen.page, 'Clear All', 'confirm')
    await button('Add action').tap()
    await screen.row('Empty').waitFor()
    await screen.select('Until Contact:retract 15.00mm')
    await button('Remove action').tap()
    await screen.row('Empty').waitFor({ state: 'detached' })

    await screen.select('MoveL')
    await button('MoveS').tap()
    // MoveS is refused because the Move holds a Direction. Two alerts follow one another, and each
    // has to be closed before the form can be used.
    for (const text of ['Direction node are not allowed', 'Only Waypoints can be included']) {
      const alert = screen.page.getByRole('dialog').filter({ hasText: text })
      await alert.waitFor()
      await alert.getByRole('button', { name: 'OK' }).tap()
    }
    await screen.enter('Tool Speed', 50)
    await screen.untilTaken()
    // Reset replaces the 50 just entered by 250.00. The row still reads MoveL after that, so the
    // refused change has left no trace.
    await button('reset').tap()
    await button('Tool Speed').getByText('250.00').waitFor()
    await screen.row('MoveL').waitFor()
  })

  test('Home leads the arm home', async () => {
    await screen.stand(HERE)
    await screen.add('Home')
    await screen.form.getByText('The Home Position is configured in Safety').waitFor()
    await screen.form.locator('img[src^="data:image"]').waitFor()
    await radio('time').tap()
    await screen.enter('time', 3)
    const { home } = screen.box.installation.data
    await moveHere('Joint Move Here', forwardKinematics(home, GRIPPER).slice(0, 3))
    // `moveHere` compares the gripper's position only, which other joint angles could reach as
    // well; this checks the joints themselves.
    expect(screen.box.arm.joints).toEqual(near(home))
  })
})
