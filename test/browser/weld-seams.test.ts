/*
 * Teaches and edits weld seams on the job screen and checks the nodes that a save hands back. The
 * page, the screen helper and the toast reader are made once before the tests and shared by them,
 * with the arm powered up. A test loads a sketched seam under its own program name, opens it with
 * Edit, works in its form and in dialogs, confirms, and then compares the result of
 * `screen.save()`. Places come from the simulated arm, so expected joints are read from it or from
 * the point it was driven to.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { tapKeys, untilConnected } from '@test/helpers/browser'
import { lookFaults } from '@test/helpers/look'
import { powerUp } from '@test/helpers/power'
import { seamScreen } from '@test/helpers/seam-screen'
import { PLAIN, sketchSeam } from '@test/helpers/seams'
import { noteToasts } from '@test/helpers/toasts'
import { openWeldingPage } from '@test/helpers/welding'
import { point } from '../../box/examples/build'
import { TABLE_CORNER } from '../../box/subjects/welding/cell/reference-points'
import { pose_trans } from '@/shared/geometry/pose'

/**
 * Filled in by `beforeAll`. The helpers below are functions so that they read these variables when
 * a test calls them, not while they are still unset.
 */
let open: Awaited<ReturnType<typeof openWeldingPage>>
let screen: ReturnType<typeof seamScreen>
let seeToast: Awaited<ReturnType<typeof noteToasts>>

beforeAll(async () => {
  open = await openWeldingPage()
  screen = seamScreen(open)
  await powerUp(open.box)
  await screen.open()
  seeToast = await noteToasts(open.page)
})
afterAll(() => open.close())

/**
 * A dialog and the page beneath it can both have a Cancel, so the search is limited to one of
 * them; `onMove` does the same for the main area.
 */
const inDialog = (name: string) =>
  open.page.getByRole('dialog').getByRole('button', { name, exact: true })
const onMove = (name: string) =>
  open.page.getByRole('main').getByRole('button', { name, exact: true })
/**
 * A precision of 2 accepts a difference below 0.005, which leaves room for the small error of
 * solved and driven joints.
 */
const near = (values: number[]) => values.map((value) => expect.closeTo(value, 2))

/** After a "Cancel" that would drop what took minutes. */
async function stay() {
  const question = open.page.getByRole('dialog', { name: 'Discard changes?' })
  await question.getByRole('button', { name: 'Cancel' }).tap()
  // Until the question has gone, a Cancel looked up by `inDialog` could match two dialogs, and the
  // tap would fail.
  await question.waitFor({ state: 'detached' })
}

/**
 * Only for a confirmation that is accepted: New Weld Seam appears again once the form has closed.
 * Tests that expect a refusal tap Confirm themselves.
 */
async function confirm() {
  await screen.button('Confirm').tap()
  await screen.button('New Weld Seam').waitFor()
}

test('a seam is taught with crafts and laser values, and a lost craft is replaced', async () => {
  const old = sketchSeam('line line', { name: 'Old' })
  // The nodes name a craft by an id that the installation doesn't have, which gives the seam its
  // error mark and makes the first Confirm fail.
  for (const node of old.nodes) node.weldParam = { ...PLAIN, uuid: 'gone', name: 'Gone' }
  await screen.load('first', old)
  await screen.seamRow('Old').getByRole('img', { name: 'Error' }).waitFor()
  await screen.seamButton('Old', 'Edit').tap()
  await screen.button('Confirm').tap()
  await seeToast('Node No1 Welding Skill Not Found')
  await screen.choose('Welding Skill', 'Weave 8 mm')
  // The craft was chosen once, and the second node must show it too. Both names are checked again
  // after the save.
  await screen.nodeRow(2).getByText('Sine Weaving').waitFor()
  await confirm()

  await screen.button('New Weld Seam').tap()
  await screen.form.getByRole('tab', { name: 'Smart' }).tap()
  await screen.add('Laser Homing')
  await screen.enter('Job ID', 7)
  await screen.form.getByRole('tab', { name: 'Basic' }).tap()
  await screen.add('Straight Line')
  // A line has been started by now, and an air move is not offered in the middle of it.
  expect(await screen.button('Air Move').isDisabled()).toBe(true)
  await screen.add('Straight Line')
  // Ties the last node to the point that the laser homing found. After the save, both nodes must
  // hold the same id.
  await screen.choose('Waypoint Position', 'P1')
  await screen.choose('Welding Skill', 'Custom Skill')
  await screen.button('Edit Parameters').tap()
  await inDialog('Welding Current').tap()
  await tapKeys(open.page, '9', '5', 'confirm')
  await inDialog('Welding Voltage').tap()
  await tapKeys(open.page, '2', '1', 'confirm')
  // The dialog and the form around it each ask before dropping edits. Staying must keep the 95 in
  // both cases, which the saved nodes prove.
  await inDialog('Cancel').tap()
  await stay()
  await inDialog('Save').tap()
  await screen.nodeRow(3).getByText('95A').waitFor()
  expect(await lookFaults(open.page)).toEqual([])
  await screen.button('Cancel').tap()
  await stay()
  await confirm()

  const [mended, taught] = await screen.save()
  expect(mended.nodes.map((node) => node.craft_param!.name)).toEqual(['Weave 8 mm', 'Weave 8 mm'])
  const custom = { name: 'Custom Skill', welder: { current: 95_000 } }
  // The arm isn't driven in this test, so the taught joints are those where it still stands. The
  // custom craft appears on both lines although it was entered once, with its 95 stored as 95_000.
  expect(taught.nodes).toMatchObject([
    { laser_param: { laser_channel: 7 }, q: near(open.box.arm.joints) },
    { craft_param: custom },
    { craft_param: custom, laser_point_ids: [taught.nodes[0].laser_point_ids![0]] },
  ])
})

test('the arm goes to a node with the tool that it was taught with, and brings poses back', async () => {
  const tcpOffset = [0, 0, 0.12, 0, 0, 0] // not the active one
  const seam = sketchSeam('avoid avoid avoid', { name: 'Poses' })
  const [straight, other] = [point('', 0.45, 0, 0.4), point('', 0.45, 0.05, 0.4)]
  // A turn of 0.3 rad about the flange's own z axis. The joints stored with the nodes belong to
  // the unturned pose, so pose and joints disagree on purpose.
  const turned = pose_trans(other.pose, [0, 0, 0, 0, 0, 0.3])
  for (const [index, flange] of [straight.pose, turned, turned].entries()) {
    const tcpPose = pose_trans(flange, tcpOffset)
    Object.assign(seam.nodes[index], { q: other.position, tcpPose, tcpOffset })
  }
  await screen.load('second', seam)
  await screen.seamButton('Poses', 'Edit').tap()

  await screen.nodeRow(2).tap()
  await screen.nodeMenu('Restore Previous Point Pose')
  // The box must have switched to the tool of the node before the arm moves, or the stored tip
  // pose would be reached with the wrong length.
  await expect.poll(() => open.box.arm.tcpOffset).toEqual(tcpOffset)
  await screen.finishAt(other.position)

  // The arm still stands at `other`, but the tool of node 2 was active for its own move only. This
  // node must therefore be saved with the zero offset of the active tool.
  await screen.nodeRow(3).tap()
  await screen.nodeMenu('Update Position')
  await onMove('Finish').tap()
  await screen.nodeRow(1).tap()
  await screen.nodeMenu('Update Position')
  await onMove('Finish').waitFor() // the form of the seam has a "Cancel", too
  await onMove('Cancel').tap()
  await confirm()

  const [{ nodes }] = await screen.save()
  // The cancelled update leaves node 1 exactly as loaded, hence the strict comparison.
  expect(nodes[0].tcp_pose).toEqual(seam.nodes[0].tcpPose)
  expect(nodes[1]).toMatchObject({ q: near(other.position), tcp_offset: tcpOffset })
  // Only x, y and z are compared. The tool points along z, so the turn about z leaves the tip in
  // place: 0.12 further along the same axis, with another orientation.
  expect(nodes[1].tcp_pose.slice(0, 3)).toEqual(near(seam.nodes[1].tcpPose.slice(0, 3)))
  expect(nodes[2]).toMatchObject({ q: near(other.position), tcp_offset: [0, 0, 0, 0, 0, 0] })
})

test('an intersection gets its lines and an offset its points, and a cut link costs nothing', async () => {
  const seam = sketchSeam('seek seek seek intersectionNode offsetNode', { name: 'Crossing' })
  seam.nodes[3].intersectionTargetNode = { id: 'x', name: 'X' }
  await screen.load('crossing', seam)
  await screen.seamButton('Crossing', 'Edit').tap()
  // No row has been tapped yet, and both choices end up in the last node, the offset. Its second
  // point is X, the result of the intersection before it.
  await screen.choose('Reference Point 1', TABLE_CORNER.name)
  await screen.choose('Reference Point 2', 'X')

  await screen.nodeRow(4).getByText('No4').tap()
  await screen.button('Add Points').tap()
  // Each of the two lines offers the same point names, so `line` picks which of the equal
  // checkboxes is meant.
  const tick = (name: string, line: number) =>
    screen.form.getByRole('checkbox', { name }).nth(line).tap()
  await tick('P2', 0)
  await tick('P1', 0)
  await tick('P2', 1)
  // The second line has only P2 so far, and one point doesn't make a line, so the form must
  // refuse.
  await screen.button('Confirm').tap()
  await seeToast('Node No4 Each segment')

  // The link is cut with three ticks made and nothing confirmed. After the reconnection only P3 is
  // added, so the saved lines show whether the earlier ticks survived.
  open.box.cut('sdk')
  await open.page.getByText('NoController').first().waitFor()
  await open.box.open('sdk')
  await untilConnected(open.page)
  await tick('P3', 1)
  await screen.form.getByRole('switch', { name: 'Save to Global Reference Point' }).tap()
  await screen.choose('Reference Point', TABLE_CORNER.name)
  expect(await lookFaults(open.page)).toEqual([])
  await confirm()

  const [{ nodes }] = await screen.save()
  // The ids come from the three seek nodes. The expected lines keep the order of the ticks: P2
  // came before P1, so the first is [p2, p1].
  const [p1, p2, p3] = seam.nodes.map((node) => node.laserTargetNode?.id)
  expect(nodes.slice(3)).toMatchObject([
    {
      intersection_ref_lines: { ref_line1: [p2, p1], ref_line2: [p2, p3] },
      laser_point_ids: [
        ['Intersection_OutPut_Point', 'x'],
        ['Intersection_OutPut_Global_Point', TABLE_CORNER.uuid],
      ],
    },
    { offset_ref_pts: { ref_pt1: TABLE_CORNER.uuid, ref_pt2: 'x' } },
  ])
})

test('the multi-pass dialog keeps its edits over a trip, and only Apply stores them', async () => {
  const seam = sketchSeam('mpStart avoid line line mpEnd', { name: 'Passes' })
  await screen.load('third', seam)
  await screen.seamButton('Passes', 'Edit').tap()
  await screen.nodeRow(1).getByText('No1').tap()
  await screen.choose('Multi-Pass Skill', 'Three passes Default')
  const radio = (name: string) => open.page.getByRole('radio', { name })

  await screen.button('Edit Parameters').tap()
  await radio('Vertical Plate').tap()
  // No question follows here, since a single changed choice is dropped at once. The saved
  // `mp_is_h_plane: true` shows that Vertical Plate is gone.
  await inDialog('Cancel').tap()
  await screen.button('Edit Parameters').tap()
  await radio('Ping-Pong').tap()
  // Each point leads away to the move page and back. The dialog must return with Ping-Pong still
  // chosen and the button marked as done.
  for (const name of ['Set Point O', 'Set Point P']) {
    await inDialog(name).tap()
    await onMove('Finish').tap()
    await inDialog(name).and(open.page.locator('[data-tone=success]')).waitFor()
  }
  // With taught points at stake the same Cancel now asks first.
  await inDialog('Cancel').tap()
  await stay()
  await inDialog('Apply').tap()
  await confirm()

  const [{ nodes }] = await screen.save()
  expect(nodes[0].multi_channel).toMatchObject({
    layers_parameter: { name: 'Three passes' },
    mp_is_h_plane: true,
    mp_is_return_mode: true,
    mp_p_point: { name: 'P_Point', q: near(open.box.arm.joints) },
  })
})
