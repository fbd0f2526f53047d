/*
 * Tests pallets from the taught corners to the finished run: the places visited, the counters,
 * corrections, leaving early, the generated script, the drawn path, undoing and sub-programs. One
 * running box serves the whole file, so the tests share its program, names and corrections, and
 * each opens or runs a program of its own. Most expectations are in mm, although poses are in m.
 */
import { afterAll, expect, test } from 'vitest'
import { times } from '@/shared/geometry/frame'
import { freeAddress } from '@test/helpers/address'
import { powerUp } from '@test/helpers/power'
import {
  assign,
  expr,
  main,
  node,
  programOf,
  runProgram,
  openProgram,
  point,
  times as repeated,
} from '@test/helpers/programs'
import { insert } from '@/program/model/edits'
import { kindNamed } from '@/program/model/kinds'
import { everyNode } from '@/program/model/outline'
import { NO_OFFSET } from '@/shared/geometry/kinematics'
import { teachInTree } from '../backend/tree/teaching'
import { thingsOf } from '@/program/model/references'
import { takeIn } from '../backend/sub-programs'
import { startBox } from '../box'
import { pallet } from '../examples/handling'
import { generate } from '../script/generate'
import { strokesOf } from './ways/preview'

const box = await startBox({ address: await freeAddress(), pace: 50 })
afterAll(() => box.stop())
await powerUp(box)

/** At each tool action: x, y and z in mm, and the two counters. */
async function visits(values: Record<string, unknown>) {
  const note = assign('seen', 'append($seen)')
  // The counters are divided by 1000 because each row is multiplied by 1000 below, which turns m
  // into mm and brings the counters back.
  const script = `function append(list)
    local p = getTcpPose()
    return list .. table.concat({ p[1], p[2], p[3], Pallet_1_cnt / 1000, Pallet_1_layer / 1000 }, ",") .. ";"
  end`
  // Joined to one line; Lua takes a space as well as a line break here.
  const define = node('Script', { expression: expr(script.replaceAll('\n', ' ')) })
  const { seen } = await runProgram(box, main(assign('seen', '""'), define, pallet(values, note)))
  // Each entry ends in `;`, so the split leaves an empty last piece, which is dropped.
  const rows = String(seen).split(';').slice(0, -1)
  // Adding 0 turns -0 into 0, which `toEqual` would otherwise tell apart.
  return rows.map((row) =>
    times(row.split(',').map(Number), 1000).map((value) => Math.round(value) + 0),
  )
}

test('the tool stands at each place of each layer, and the counters follow', async () => {
  // The order matters: y runs fastest, then x, then the layer, which makes 3 × 2 × 2 = 12 places.
  const places = [150, 200].flatMap((z, layer) =>
    [450, 550].flatMap((x) => [-100, 0, 100].map((y) => [x, y, z, layer + 1])),
  )
  // Puts the running count before the layer: `[450, -100, 150, 1]` becomes `[450, -100, 150, 1,
  // 1]`.
  expect(await visits({ row: 3, column: 2, layer: 2, height: 50 })).toEqual(
    places.map((place, index) => place.toSpliced(3, 0, index + 1)),
  )
})

test('a single row goes from corner 1 to corner 4, displaced by its correction', async () => {
  // In m: 0.02 along y takes -100 to -80, and 0.01 along z takes 150 to 160.
  box.switches.setCorrection('found', [0, 0.02, 0.01, 0, 0, 0])
  expect(await visits({ row: 1, column: 2, offset_correction: 'found' })).toEqual([
    [450, -80, 160, 1, 1],
    [550, -80, 160, 2, 1],
  ])
  // No correction was ever set under this name.
  await expect(visits({ offset_correction: 'lost' })).rejects.toThrow('incomplete')
})

test('a Break within it leaves the Loop around it', async () => {
  const loop = node(
    'Loop',
    { type: 'COUNTER', loopCount: 3 },
    pallet({}, assign('n', '$n + 1'), node('Break')),
  )
  // If the Break left the pallet alone, the Loop would go round three times and `n` would be 3.
  expect(await runProgram(box, main(assign('n', '0'), loop))).toMatchObject({ n: 1 })
})

test('after a Break or a stop its coordinate lies again where it was taught', async () => {
  // The default grid is 2 by 2, so the fourth place lies at x = 0.55. A coordinate still displaced
  // would give that instead of the taught 0.45.
  const leavingBy = (type: string) =>
    repeated(1, pallet({}, node('If', { expression: expr('$Pallet_1_cnt == 4') }, node(type))))
  const taught = await runProgram(box, main(leavingBy('Break'), assign('x', 'PalletPoint_1[1]')))
  expect(taught.x).toBeCloseTo(0.45)
  const afterStop = node('AfterStop', {}, assign('x', 'PalletPoint_1[1]'))
  expect((await runProgram(box, main(leavingBy('Halt')), afterStop)).x).toBeCloseTo(0.45)
})

test("the script doesn't grow with the grid", () => {
  const linesOf = (row: number) => {
    openProgram(box, main(pallet({ row, column: row }, assign('n', '1'))))
    return generate(box, box.tree.nodes, 'tree').split('\n').length
  }
  // Ten thousand million places against four: the script has to count in a loop and not list them.
  expect(linesOf(100_000)).toBe(linesOf(2))
})

test('the drawn path goes to each place, of a huge pallet to the first hundred', () => {
  const lowest = (values: Record<string, unknown>) => {
    openProgram(box, main(pallet(values, assign('n', '1'))))
    const points = [...strokesOf(box, box.tree.nodes)].flatMap(({ point }) =>
      point ? [point] : [],
    )
    // Keeps the points at the height of the lowest layer, leaving out those above it on the path.
    return points.map((point) => times(point, 1000).map(Math.round)).filter(([, , z]) => z === 150)
  }
  expect(lowest({})).toEqual([450, 550].flatMap((x) => [-100, 100].map((y) => [x, y, 150])))
  expect(lowest({ row: 100_000, column: 100_000 })).toHaveLength(100)
  // Drawing must not leave the pallet's coordinate displaced, as a run does while it lasts.
  expect(box.movedFeatures.size).toBe(0)
})

test('a smaller grid brings the moves, and its undoing takes the reference point away', () => {
  const { tree, named } = box
  openProgram(box, main(assign('n', '1')))
  tree.edit((draft) => {
    // Selects the last node, so the pallet is inserted there and is the last one found below.
    draft.selected = everyNode(draft.nodes).at(-1)!.id
    insert(draft, kindNamed('Pallet')!)
  })
  const { id } = everyNode(tree.nodes).at(-1)!
  const { pose, position } = point('', 0.45, 0, 0.2)
  teachInTree(box, id, 'Corner_1', pose, position, NO_OFFSET, '')
  tree.edit((draft) => {
    draft.keepsNames = true // as in every update
    draft.set(id, { row: 1, column: 1 })
  })
  // Corner 1 is the one corner taught, and a grid of a single place needs no other.
  expect(named.referencePoints).toHaveLength(1)
  // A single undo must take back both the grid and the reference point that came with it.
  tree.go('undo')
  expect(named.referencePoints).toEqual([])
})

test('a sub-program with a taken pallet gets names of its own, and its steps follow', () => {
  // The same plan is opened and then taken in, so its names are sure to clash.
  const plan = main(pallet({}, assign('n', '$Pallet_1_cnt')))
  openProgram(box, plan)
  const { Nodes } = takeIn(box, programOf(plan)).VuroProgram
  // Titles are blanked, since a title may still show the old name; no other value may.
  expect(
    JSON.stringify(
      Nodes.map(({ children }) => children),
      (key, value) => (key === 'title' ? '' : value),
    ),
  ).not.toMatch(/Pallet(Point)?_1/)
  expect(thingsOf(Nodes).map(({ name }) => name)).toEqual(
    expect.arrayContaining(['Pallet_2', 'Pallet_2_cnt', 'Pallet_2_layer', 'PalletPoint_2']),
  )
  expect(box.named.referencePoints.map(({ name }) => name)).toEqual([
    'PalletPoint_1',
    'PalletPoint_2',
  ])
})
