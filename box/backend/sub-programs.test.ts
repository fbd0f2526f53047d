/*
 * Runs programs with sub-programs through one box that all the tests share: they write program
 * files, load them, edit the tree, save, and compare the tree, the names and the files. As
 * `/part.pro` outlives a test, those that depend on it write it first. Heights stand in for poses,
 * so a number tells which file or edit a waypoint came from.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { freeAddress } from '@test/helpers/address'
import { clientOf } from '@test/helpers/box-client'
import {
  assign,
  expr,
  main,
  move,
  node,
  openProgram,
  point,
  programOf,
  wait,
  type Plan,
} from '@test/helpers/programs'
import { everyNode } from '@/program/model/outline'
import { valuesOf } from '@/program/model/values'
import { startBox, type Box } from '../box'

let box: Box
beforeAll(async () => void (box = await startBox({ address: await freeAddress() })))
afterAll(() => box.stop())

const write = (file: string, ...plans: Plan[]) =>
  box.files.write(file, JSON.stringify(programOf(...plans)))
const all = (type: string, nodes = box.tree.nodes) =>
  everyNode(nodes).filter(({ labelName }) => labelName === type)

/** How high each waypoint is, in the order of the lines. */
const heights = (file?: string) => {
  // Without a file, the nodes are undefined, so `all` falls back to the open tree and the poses
  // come from the box's taught waypoints.
  const saved = file ? box.openProgram.read(file) : undefined
  return all('Waypoint', saved?.VuroProgram.Nodes)
    .map((node) => valuesOf(node).waypoint as string)
    .map((name) => (saved ? saved.waypoints[name] : box.named.taught.get(name))?.pose[2])
}
/**
 * Each point has the name P, so two programs with different heights clash over it.
 */
const at = (height: number) => move(point('P', 0.45, 0, height))

const synced = (subProg: string, ...steps: Plan[]) =>
  node('SubProgram', { subProg, filePath: '/part.pro', hasload: true, keepUpdate: true }, ...steps)

async function call(type: string, nodeName: string, funcName: string, ...params: unknown[]) {
  const request = { nodeName, funcName, params: [all(type)[0].id, ...params] }
  return (await clientOf(box).call('POST', '/api/program-v2/call-node-func', request)).data
}

test('a file brings its names, but never takes a waypoint of the program; an undo takes them away', async () => {
  write('/part.pro', main(at(0.2), assign('n', '1'), node('Timer', { timer: 'clock' })))
  openProgram(box, main(at(0.4), node('Call')))
  expect(await call('Call', 'CallNode', 'loadProgramFile', '/', 'part.pro')).toEqual({
    success: true,
  })
  // The program's P stays at 0.4, and the file's P at 0.2 is still there beside it, so it has got
  // another name.
  expect(heights()).toEqual([0.4, 0.2])
  expect(box.named.names('variable', 'timer', 'subProgram').sort()).toEqual(['clock', 'n', 'part'])
  expect(box.tree.nodes.every(({ hasDefined }) => hasDefined)).toBe(true)
  expect((await call('Call', 'CallNode', 'loadProgramFile', '/', 'part.pro')).message).toContain(
    'already loaded',
  )

  box.tree.go('undo')
  expect(box.named.names('variable', 'timer', 'subProgram', 'waypoint')).toEqual(['P'])
  box.tree.go('redo')
  expect(heights()).toEqual([0.4, 0.2])
})

test('a file that is loaded again into its own sub-program keeps its names and brings its poses back', async () => {
  write('/part.pro', main(at(0.2)))
  openProgram(box, main(wait(1)), node('SubProgram', { subProg: 'part' }))
  const load = () => call('SubProgram', 'SubProgNode', 'loadProgramFile', '/', 'part.pro')
  const names = () => all('Waypoint').map((node) => valuesOf(node).waypoint)
  await load()
  const before = box.named.waypoint('P')!
  // The pose changes to 0.5 in the box alone; the file still says 0.2.
  box.tree.edit((draft) =>
    draft.teach(all('Waypoint')[0].id, 'waypoint', {
      before,
      after: { ...before, pose: before.pose.with(2, 0.5) },
    }),
  )
  // An array's entries are evaluated in order, so the first heights are read before the load and
  // the last ones after it.
  expect([heights(), await load(), names(), heights()]).toEqual([
    [0.5],
    { success: true },
    ['P'],
    [0.2],
  ])
  box.tree.go('undo')
  expect([names(), heights()]).toEqual([['P'], [0.5]])
})

test('"Keep Sync" writes the file at a save, spares what else it holds, and follows it at a load', async () => {
  write('/part.pro', node('BeforeStart', {}, at(0.1)), main(wait(1)))
  write('/test.pro', main(at(0.4)), synced('part', at(0.4)))
  box.openProgram.load('/test.pro')
  // The file's main part, a wait, has replaced the waypoint saved in the sub-program. The file's
  // BeforeStart isn't brought along, so 0.1 is missing here.
  expect([heights(), all('Wait').length]).toEqual([[0.4], 1])

  box.tree.edit((draft) =>
    draft.patch(all('SubProgram')[0].id, {
      children: [draft.make('Move', {}, [draft.make('Waypoint', { waypoint: 'P' })])],
    }),
  )
  box.openProgram.save()
  // The edit reaches the file's main part as 0.4, while its BeforeStart keeps 0.1 although both
  // began as P.
  expect(heights('/part.pro')).toEqual([0.1, 0.4])

  write('/part.pro', main(at(0.3)))
  box.openProgram.load('/test.pro')
  expect(heights()).toEqual([0.4, 0.3])

  // A file that can't be a sub-program is neither written nor followed.
  write('/part.pro', main(wait(1)), node('Thread'))
  // With a thread the file is unfit, so the save must leave its text alone and the load falls back
  // to the 0.3 saved in the program.
  const unfit = String(box.files.read('/part.pro'))
  box.openProgram.save()
  box.openProgram.load('/test.pro')
  expect([heights(), String(box.files.read('/part.pro'))]).toEqual([[0.4, 0.3], unfit])
})

test('"Keep Sync" writes only changes, so a second sub-program of the file undoes none', () => {
  write('/part.pro', main(wait(1)))
  openProgram(box, main(wait(9)), synced('one', wait(1)), synced('two', wait(1)))
  // The waits are 9, 1 and 1, so this edits only the first sub-program. The second still holds 1
  // at the save, and writing that too would undo the 2.
  box.tree.edit((draft) => draft.set(all('Wait')[1].id, { waitTime: 2 }))
  box.openProgram.save()
  box.openProgram.load('/test.pro')
  expect(all('Wait').map((one) => valuesOf(one).waitTime)).toEqual([9, 2, 2])

  // Neither sub-program was edited since the load, so the save leaves this newer file alone.
  write('/part.pro', main(at(0.3)))
  box.openProgram.save()
  expect(heights('/part.pro')).toEqual([0.3])

  box.openProgram.load('/test.pro')
  // Only the pose changes here, not a node, and that must count as a change too.
  box.named.teach(point('P', 0.45, 0, 0.2))
  box.openProgram.save()
  expect(heights('/part.pro')).toEqual([0.2])
})

test('"Keep Sync" spares a newer file when a page saves a document that the box has no longer open', () => {
  write('/part.pro', main(wait(1)))
  write('/test.pro', main(wait(9)), synced('part', wait(1)))
  box.openProgram.load('/test.pro')
  // This copy still has the wait in its sub-program, as a page would that missed the newer file.
  const document = structuredClone(box.openProgram.content)
  write('/part.pro', main(at(0.3)))
  // The document is stale both when another program is open and when its own program has been
  // loaded again with the newer file.
  for (const open of ['/part.pro', '/test.pro']) {
    box.openProgram.load(open)
    box.openProgram.save('/test.pro', document)
    expect(heights('/part.pro')).toEqual([0.3])
  }
})

test('"Keep Sync" leaves a counter that the program reads, and a waypoint that it shares, their names', () => {
  const loop = node('Loop', { variable: 'Rounds' }, at(0.4))
  write('/part.pro', main(loop))
  openProgram(box, main(at(0.4), assign('n', '$Rounds')), synced('part', loop))
  // P has the same pose on both sides, so it's shared rather than renamed, and `$Rounds` still
  // finds its counter.
  expect(box.named.names('loop', 'waypoint').sort()).toEqual(['P', 'Rounds'])
})

test.each([
  ['subProgram', 'part', 'None'],
  ['variable', 'n', '_keep_m'],
  ['variable', 'n', 'select_varname'],
] as const)('the %s %s is not renamed %s, which nodes would misread', (sort, from, to) => {
  openProgram(box, main(assign('n', '1')), node('SubProgram', { subProg: 'part' }))
  expect(() => box.tree.edit((draft) => draft.rename({ sort, from, to }))).toThrow('reserved')
})

test('a variable that only an expression names is saved with the program', () => {
  openProgram(box, main(assign('n', '1'), node('If', { expression: expr('$n > 0') }, wait(1))))
  // Now only the expression of the If names `n`, so it has to come back from the variables saved
  // in the file.
  box.tree.edit((draft) => draft.remove(all('Assignment')[0].id))
  box.openProgram.save()
  box.openProgram.load('/test.pro')
  expect(all('If')[0].hasDefined).toBe(true)
})
