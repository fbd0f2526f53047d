/*
 * Checks that a vision node, its named variables and the poses known to the box stay in agreement
 * through camera choice, renaming, copying, deletion and undo. Actions of the vision plugin change
 * the node and the box together, while undo and paste come through the editor, after which the
 * plugin has to bring the box up to date. Tests set refusals on the box to see that a node without
 * its counterpart there is incomplete, and watch outgoing requests to see which poses are sent.
 * One box serves the whole run, so each test begins with a new program.
 */
import { afterAll, afterEach, describe, expect, onTestFinished, test, vi } from 'vitest'
import { freeAddress } from '@test/helpers/address'
import '@test/helpers/kinds'
import { startBox } from '../../box/box'
import { recordMarker } from '@/plugins/vision/nodes/location/record'
import { actions } from '@/plugins/vision/nodes/visual/actions'
import { editor, type Operation } from '@/program/editor'
import { kindNamed } from '@/program/model/kinds'
import { program } from '@/program/session'
import { visualApi, visualLocalizationApi } from '@/shared/paths'
import { dispatch, state } from '@/store'

vi.mock('@/kit/toast', () => ({ toast: vi.fn() }))

const address = await freeAddress()
const box = await startBox({ address })
afterAll(() => box.stop())
// Only faults are taken away between tests; the program is replaced by begin().
afterEach(() => box.faults.mendCalls())

dispatch('ipConnect/backendIP', address)
dispatch('ipConnect/backendWsRes', true)
dispatch('ipConnect/robotInfoList', [{ index: 0, access: true }] as never)
dispatch('ipConnect/selectRobotArmIndex', 0)
dispatch('data/runStatusNow', 'Stopped')

const DOCUMENT = '1.32.0'
const at = (line: number) => editor().node(editor().idAt(line)!)!

async function begin(version: string, type: string) {
  dispatch('ipConnect/backendInterfaceVersion', version)
  await editor().show()
  await program().create()
  await editor().show()
  await editor().select(at(3).id)
  await editor().add(kindNamed(type)!)
  return at(3).id
}
async function act(...operations: Operation[]) {
  for (const operation of operations) await editor().act(operation)
  // Waits for the work that follows an operation as well, since variables and poses are brought up
  // to date after the edit itself.
  await editor().settled()
}

async function choose(id: string, camera: string) {
  await actions().chooseCamera(id, box.cameras.configOf(`camera-${camera}`)!)
  await editor().settled()
}
async function beginVision(version: string) {
  const id = await begin(version, 'Visual')
  await editor().write(id, { config_type: 'VISUAL_LOCALIZATION' })
  return id
}
const variables = () => box.named.names('variable').sort()

describe.each([DOCUMENT, '1.42.0'])('a Vision node of %s', (version) => {
  test('its variables follow camera, name, paste, deletion and undo', async () => {
    const id = await beginVision(version)
    await choose(id, 'absolute')
    expect([at(3).isComplete, ...variables()]).toEqual([
      true,
      'Vision_Success_1',
      'Vision_Waypoint_1',
    ])

    // Another kind of camera exchanges the waypoint variable for an offset variable, while the
    // success flag stays.
    await choose(id, 'relative')
    await actions().rename(id, 'Vision_Offset_1', 'shift')
    // The rename has freed 'Vision_Offset_1', so the pasted copy can take it. Its success flag
    // gets the number 2, as 1 is in use.
    await act('copy', 'paste')
    expect(box.named.offsetVariables).toEqual(['shift', 'Vision_Offset_1'])
    expect(at(4).values).toMatchObject({ success_flag_name: 'Vision_Success_2' })

    // Removes the copy with its own two variables and leaves those of the first node; undo brings
    // the count back from two to four.
    await act('delete')
    expect(variables()).toEqual(['Vision_Success_1', 'shift'])
    await act('undo')
    expect([at(4).isComplete, variables().length]).toEqual([true, 4])
  })

  test('a switch of type leaves the users of the old variable incomplete, until it is undone', async () => {
    const id = await beginVision(version)
    await choose(id, 'absolute')
    await editor().add(kindNamed('Move')!)
    await editor().write(at(5).id, { type: 'VARIABLE', variable: 'Vision_Waypoint_1' })
    await editor().write(id, { variable_type: 'offset_variable' })
    await editor().settled()
    // Reads both nodes and the names together. It is polled because the user of the variable gets
    // its new verdict only after the box has exchanged the variable.
    const verdicts = () => [at(3).isComplete, at(5).isComplete, ...variables()]
    await expect.poll(verdicts).toEqual([true, false, 'Vision_Offset_1', 'Vision_Success_1'])
    await act('undo')
    await expect.poll(verdicts).toEqual([true, true, 'Vision_Success_1', 'Vision_Waypoint_1'])
    await act('redo')
    await expect.poll(verdicts).toEqual([true, false, 'Vision_Offset_1', 'Vision_Success_1'])
  })

  test('a camera that shows no base pose does not inherit one', async () => {
    const id = await beginVision(version)
    await choose(id, 'own')
    await actions().keepBasePose(id, 'Vision_Waypoint_1', [1, 2, 3, 4, 5, 6])
    // The pose was kept for the previous camera; choosing one that shows none resets it to zeros.
    await choose(id, 'relative')
    expect(at(3).values.base_pose).toEqual([0, 0, 0, 0, 0, 0])
  })

  test('a base pose that the box refuses is not stored', async () => {
    const id = await beginVision(version)
    await choose(id, 'absolute')
    box.faults.calls[visualApi.updateCodeVariable] = { refuse: 500 }
    // The rejection is swallowed, as the point is what the node has stored afterwards: still
    // zeros.
    await actions()
      .keepBasePose(id, 'Vision_Waypoint_1', [1, 2, 3, 4, 5, 6])
      .catch(() => {})
    expect(at(3).values.base_pose).toEqual([0, 0, 0, 0, 0, 0])
  })
})

test('a camera is stored only with its variables', async () => {
  const id = await beginVision(DOCUMENT)
  // Without its variables the camera must not be stored either, or the node would look complete
  // while the box lacks them.
  box.faults.calls[visualApi.addVisual] = { refuse: 500 }
  await choose(id, 'absolute')
  expect([at(3).isComplete, at(3).values.camera_id]).toEqual([false, ''])

  delete box.faults.calls[visualApi.addVisual]
  await choose(id, 'absolute')
  // On a change of camera the old state survives whole: the former camera together with its
  // waypoint variable.
  box.faults.calls[visualApi.switchVariable] = { refuse: 500 }
  await choose(id, 'relative')
  expect(at(3)).toMatchObject({
    isComplete: true,
    values: { camera_id: 'camera-absolute', variable_type: 'waypoint_variable' },
  })
})

test('the box has the base pose that a document shows, or else the node is incomplete', async () => {
  const [first, second] = [1, 2].map((x) => [x, 0, 0, 0, 0, 0])
  const id = await beginVision(DOCUMENT)
  await choose(id, 'absolute')
  await actions().keepBasePose(id, 'Vision_Waypoint_1', first)
  // The second pose gives undo something to go back from; the first is what every later step
  // should send.
  await actions().keepBasePose(id, 'Vision_Waypoint_1', second)

  // Only watches: the requests still reach the box.
  const requests = vi.spyOn(globalThis, 'fetch')
  onTestFinished(() => requests.mockRestore())
  await act('undo', 'delete', 'undo')
  await editor().select(id)
  await act('copy', 'paste')
  const sent = requests.mock.calls.filter(([url]) => `${url}`.endsWith('/update-variable'))
  // Undo sends the first pose for variable 1, the restored node sends it again, and the pasted
  // copy sends it for its own variable 2.
  expect(sent.map(([, request]) => JSON.parse(request!.body as string))).toEqual(
    [1, 1, 2].map((number) => ({ featureName: `Vision_Waypoint_${number}`, basePose: first })),
  )

  box.faults.calls[visualApi.updateCodeVariable] = { refuse: 500 }
  // Acts on the pasted copy. Its pose does not reach the box when it is restored, and a new name
  // does not make up for that, so it stays incomplete while the first node is unaffected.
  await act('delete', 'undo')
  await actions().rename(at(4).id, 'Vision_Waypoint_2', 'place')
  await editor().settled()
  expect([at(3).isComplete, at(4).isComplete]).toEqual([true, false])
  delete box.faults.calls[visualApi.updateCodeVariable]
  // Keeping the pose again sends it, now with success, and that completes the node.
  await actions().keepBasePose(at(4).id, 'place', first)
  await editor().settled()
  expect(at(4).isComplete).toBe(true)
})

test('the box has the base pose of a copied If again, once that is all that is left', async () => {
  const [first, second] = [1, 2].map((x) => [x, 0, 0, 0, 0, 0])
  await begin(DOCUMENT, 'If')
  await editor().select(at(4).id)
  await editor().add(kindNamed('Visual')!)
  const { id } = at(4)
  await editor().write(id, { config_type: 'VISUAL_LOCALIZATION' })
  await choose(id, 'absolute')
  await actions().keepBasePose(id, 'Vision_Waypoint_1', first)
  await editor().select(at(3).id)
  // The copy holds the first pose, since it is taken before the second is set.
  await act('copy')
  await actions().keepBasePose(id, 'Vision_Waypoint_1', second)

  const requests = vi.spyOn(globalThis, 'fetch')
  onTestFinished(() => requests.mockRestore())
  // The pasted If takes the place of the deleted one, so the box has to go back to the first pose.
  await act('delete', 'paste')
  expect(at(4).values.base_pose).toEqual(first)
  // Takes back the paste and then the deletion, which returns the original with its second pose.
  // The two steps together send just that one pose.
  await act('undo', 'undo')
  expect(at(4).values.base_pose).toEqual(second)
  const sent = requests.mock.calls.filter(([url]) => `${url}`.endsWith('/update-variable'))
  const poses = sent.map(([, request]) => JSON.parse(request!.body as string).basePose)
  expect(poses).toEqual([first, second])
})

test('a new name of its variable leaves the base pose alone', async () => {
  const id = await beginVision(DOCUMENT)
  await choose(id, 'absolute')
  await actions().keepBasePose(id, 'Vision_Waypoint_1', [1, 2, 3, 4, 5, 6])
  // Would make any sending of the pose fail; the node stays complete, so a rename does not depend
  // on one.
  box.faults.calls[visualApi.updateCodeVariable] = { refuse: 500 }
  await actions().rename(id, 'Vision_Waypoint_1', 'place')
  await editor().settled()
  expect(at(3).isComplete).toBe(true)
})

test('before a run the box has the base pose that the node shows, also one that it had refused', async () => {
  const id = await beginVision(DOCUMENT)
  await choose(id, 'absolute')
  const name = 'Vision_Waypoint_1'
  for (const x of [1, 2]) await actions().keepBasePose(id, name, [x, 2, 3, 4, 5, 6])
  box.faults.calls[visualApi.updateCodeVariable] = { refuse: 500 }
  // The node shows the first pose again, but the box refused it and still has the second, hence
  // incomplete.
  await act('undo')
  expect(at(3).isComplete).toBe(false)
  box.faults.mendCalls()
  const requests = vi.spyOn(globalThis, 'fetch')
  onTestFinished(() => requests.mockRestore())
  // The check before a run sends the missing pose once more. Exactly one request is expected, with
  // 1 as its first number, the value the node shows.
  await program().isComplete()
  expect(at(3).isComplete).toBe(true)
  const sent = requests.mock.calls.filter(([url]) => `${url}`.endsWith('/update-variable'))
  expect(sent.map(([, request]) => JSON.parse(request!.body as string).basePose[0])).toEqual([1])
})

describe('a Location node', () => {
  const featureOf = (name: unknown) =>
    box.installation.data.features.find((one) => one.name === name)
  // Tells whether the work marked the installation as changed. The mark is cleared first, so that
  // an earlier step cannot count.
  async function marks(work: () => Promise<unknown>) {
    dispatch('data/installationDataIsChange', false)
    await work()
    await editor().settled()
    return state.data.installationDataIsChange
  }

  test('its feature goes with the last node that names it, and comes back with its pose', async () => {
    expect(await marks(() => begin(DOCUMENT, 'VisualLocalizationNode'))).toBe(true)
    const name = at(3).values.vp_cal_feature_coord
    expect(await marks(() => recordMarker(at(3).id))).toBe(true)
    const { pose } = featureOf(name)!

    // Ends in a deletion after one round of undo, so the feature has to go again with a node that
    // was itself restored.
    await act('delete', 'undo', 'delete')
    expect(featureOf(name)).toBeUndefined()
    expect(await marks(() => act('undo'))).toBe(true)
    // The feature returns with its recorded pose, not merely with its name.
    expect([at(3).isComplete, featureOf(name)?.pose]).toEqual([true, pose])

    await editor().select(at(3).id)
    // The copy names the same feature, so deleting it leaves one node that still needs the
    // feature.
    await act('copy', 'paste', 'delete')
    expect(featureOf(name)).toBeDefined()
  })

  test('it is incomplete without a marker, and when its feature cannot be restored', async () => {
    const id = await begin(DOCUMENT, 'VisualLocalizationNode')
    // With no marker in view, recording changes neither the node nor the installation.
    box.switches.moveMarker(null)
    expect(await marks(() => recordMarker(id))).toBe(false)
    expect([at(3).isComplete, at(3).values.calibrate_picture]).toEqual([false, ''])

    box.switches.moveMarker([0, 0, 0, 0, 0, 0])
    await recordMarker(id)
    expect(await marks(() => act('delete'))).toBe(true)
    // The feature went with the node. Undo brings the node back, but the feature cannot be
    // restored, and the node has to show that.
    box.faults.calls[visualLocalizationApi.getFeature] = { refuse: 500 }
    await act('undo')
    expect(at(3).isComplete).toBe(false)
  })
})
