import { afterAll, expect, test, vi } from 'vitest'
import { freeAddress } from '@test/helpers/address'
import '@test/helpers/kinds'
import { startBox } from '../../box/box'
import { readWaypoint } from '@/link/program/waypoints'
import { renameInDocument, storeTaught } from '@/program/document/things'
import { editor } from '@/program/editor'
import { kindNamed, kindsWithTiles } from '@/program/model/kinds'
import { program } from '@/program/session'
import { dispatch, state } from '@/store'

const toast = vi.hoisted(() => vi.fn())
vi.mock('@/kit/toast', () => ({ toast }))

const address = await freeAddress()
const box = await startBox({ address })
afterAll(() => box.stop())

dispatch('ipConnect/backendIP', address)
dispatch('ipConnect/backendInterfaceVersion', '1.32.0')
dispatch('ipConnect/backendWsRes', true)
dispatch('ipConnect/robotInfoList', [{ index: 0, access: true }] as never)
dispatch('ipConnect/selectRobotArmIndex', 0)
dispatch('data/runStatusNow', 'Stopped')

const at = (line: number) => editor().node(editor().idAt(line)!)!

async function begin() {
  await program().create()
  await editor().show()
}

test('a taught waypoint outlives a rename, a deletion, their undoing and its file', async () => {
  const changePose = [0.4, 0, 0.3, 3, 0, 0]
  const taught = {
    changePose,
    changeJointPositions: [0, 0, 1, 0, 1, 0],
    changeTcpOffset: [0, 0, 0, 0, 0, 0],
  }
  await begin()
  await editor().add(kindNamed('Move')!)
  const name = at(4).title
  await storeTaught(at(4).id, 'waypoint', taught)
  await renameInDocument('waypoint', name, 'a "b"/c')
  await editor().act('delete')
  await editor().settled()
  expect(await readWaypoint('a "b"/c')).toBeNull()

  await editor().act('undo')
  await editor().act('undo')
  await program().save({ name: 'mine', path: '/' })
  await begin()
  await program().open({ name: 'mine.pro', path: '/' })
  expect([at(4).title, await program().isComplete()]).toEqual([name, true])
  expect(await readWaypoint(name)).toMatchObject({ pose: changePose })
})

test('the box makes, deletes and restores the things of every kind', async () => {
  await begin()
  const main = editor().selected!
  for (const kind of kindsWithTiles('document', () => true)) {
    await editor().select(main)
    const before = state.data.cacheNodes
    await editor().add(kind)
    if (state.data.cacheNodes === before) continue // not offered there
    await editor().act('undo')
    await editor().act('redo')
  }
  await editor().settled()
  const types = editor().rows.map(({ id }) => editor().node(id)!.kind!.type.document)
  expect(types).toEqual(
    expect.arrayContaining([
      'Waypoint',
      'Assignment',
      'Timer',
      'Loop',
      'Thread',
      'SubProgram',
      'Pallet',
    ]),
  )
  expect(toast).not.toHaveBeenCalled()
})
