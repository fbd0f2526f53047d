/*
 * Exercises the box's requests for waypoints, variables, timers and threads, the things that a
 * program refers to by name. One box serves all tests, and a new program before each of them
 * clears the names, so numbering starts again at 1. The tests look at the answers of the requests,
 * and the last one also at the box's own register after a file is loaded.
 */
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest'
import { freeAddress } from '@test/helpers/address'
import { clientOf } from '@test/helpers/box-client'
import { nodesOf } from '@test/helpers/sketch'
import { thingsOf } from '@/program/model/references'
import { newDocument } from '@/shared/program/vuro-program'
import { startBox, type Box } from '@box/box'

const TAUGHT = {
  pose: [0.4, 0, 0.3, 3, 0, 0],
  position: [0, 1, 2, 3, 4, 5],
  tcpOffset: [0, 0, 0, 0, 0, 0],
}
let box: Box

const call = (method: string, path: string, data?: unknown) =>
  clientOf(box).call(method, `/api/${path}`, data)
/**
 * Gives the data alone; where the code of the answer matters, `call` is used directly.
 */
const named = async (method: string, path: string, data?: unknown) =>
  (await call(method, `program/${path}`, data)).data
const add = async (sort: string, request?: object) =>
  (await named('POST', `${sort}/add`, request)).name
/**
 * The name is a stem to which the box adds a number: "Standby_" comes back as "Standby_1".
 */
const addWaypoint = (name = '') => add('waypoint', { name, configType: '' })

beforeAll(async () => {
  box = await startBox({ address: await freeAddress(), interfaceVersion: '1.32.0' })
})
beforeEach(() => box.openProgram.create())
afterAll(() => box.stop())

test('a waypoint is taught, renamed, deleted and restored', async () => {
  expect([await addWaypoint(), await addWaypoint(), await addWaypoint('Standby_')]).toEqual([
    'Waypoint_1',
    'Waypoint_2',
    'Standby_1',
  ])
  expect(await named('GET', 'waypoint/Waypoint_1')).toMatchObject({ hasDefined: false })
  // Teaching is what turns `hasDefined` to true; a new waypoint has a name but no pose.
  await named('PATCH', 'waypoint/set', { name: 'Waypoint_1', ...TAUGHT })
  await named('PATCH', 'waypoint/rename', { name: 'Waypoint_1', newName: 'Here' })
  const here = await named('GET', 'waypoint/Here')
  expect(here).toEqual({ name: 'Here', hasDefined: true, ...TAUGHT })

  await named('DELETE', 'waypoint/delete', { names: ['Here', 'Standby_1'] })
  expect(await named('GET', 'waypoint/all')).toEqual([{ name: 'Waypoint_2' }])
  // The waypoint was deleted just before, so an update also creates what is not there, with its
  // pose.
  await named('PUT', 'waypoint/update', { waypoints: [here] })
  // Waypoint_2 still exists but was never taught, and it is missing from this answer.
  expect(await named('POST', 'waypoint/bulk', { names: [] })).toEqual({ Here: here })
  // The request still carries the pose, but `hasDefined: false` outweighs it and the pose reads as
  // empty.
  await named('PATCH', 'waypoint/set', { ...here, hasDefined: false })
  expect(await named('GET', 'waypoint/Here')).toMatchObject({ hasDefined: false, pose: [] })
})

test('a name that is taken, a thing that is not there and half a pose are refused', async () => {
  // One thing of each sort, since names are unique across sorts: renaming the variable to the
  // timer's name gives 5001. The other three requests fail with 400, for a thing that is not there
  // or a pose of one number instead of six.
  const [variable, timer, waypoint] = [
    await add('assignment'),
    await add('timer'),
    await addWaypoint(),
  ]
  const code = async (path: string, data: object) =>
    (await call('PATCH', `program/${path}`, data)).code
  expect([
    await code('assignment/rename', { name: variable, newName: timer }),
    await code('timer/rename', { name: 'None', newName: 'Other' }),
    await code('waypoint/set', { ...TAUGHT, name: 'None' }),
    await code('waypoint/set', { ...TAUGHT, name: waypoint, pose: [1] }),
  ]).toEqual([5001, 400, 400, 400])

  // Deleting goes by sort as well as by name: asked for as a variable, the timer stays.
  await named('DELETE', 'assignment/delete', { names: [timer] })
  expect(await named('GET', 'timer/all')).toEqual([{ name: timer }])
})

test('a loaded file has what its nodes name, and its poses, and nothing of the program before', async () => {
  const Nodes = nodesOf(
    'Program(Loop(Timer Assignment Move(Waypoint))) SubProgram(Halt) Thread(Halt)',
  )
  // The names are read from the nodes themselves, so the test need not know how the sketch numbers
  // them.
  const things = thingsOf(Nodes)
  const { name } = things.find(({ sort }) => sort === 'waypoint')!
  const program = { VuroProgram: { ...newDocument().VuroProgram, Nodes } }
  // Taught before the file is saved, because the pose is expected to be there once it is loaded.
  await named('PUT', 'waypoint/update', { waypoints: [{ name, ...TAUGHT }] })
  await call('POST', 'file/save', { name: 'all', path: '/', type: 'PROGRAM', program })
  // Added after the save, so the file does not know it and loading has to remove it.
  const stray = await add('thread')

  await call('POST', 'file/load', { name: 'all', path: '/', type: 'PROGRAM' })
  expect(things.map((thing) => box.named.has(thing.sort, thing.name))).toEqual(Array(6).fill(true))
  expect([box.named.has('thread', stray), box.named.waypoint(name)?.pose]).toEqual([
    false,
    TAUGHT.pose,
  ])
  expect((await call('POST', 'file/program-file-info', { name: 'all' })).data).toMatchObject({
    directory: '/',
    installation: 'default',
  })
})
