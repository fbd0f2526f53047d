/*
 * Runs seeded sequences of random edits on a program in a started box and checks what must hold
 * after each step. A step first makes an edit that may change the program and undoes until the
 * program is whole again, then compares each waypoint's target with the pose it was taught. Next
 * it picks a neutral pair of operations, such as down and up, and expects the same generated
 * script before and after. The box and its tree are shared by the seeds, so each test opens the
 * program anew.
 */
import { afterAll, expect, test } from 'vitest'
import { freeAddress } from '@test/helpers/address'
import { near } from '@test/helpers/near'
import {
  assign,
  expr,
  main,
  move,
  node,
  openProgram,
  point,
  times,
  to,
  wait,
} from '@test/helpers/programs'
import { sketchOf } from '@test/helpers/sketch'
import { targetAt } from '@box/backend/tree/teaching'
import { startBox } from '@box/box'
import { generate } from '@box/script/generate'
import { TABLE } from '@box/subjects/features/records'
import { operate } from '@box/subjects/tree/node-operation'
import type { NodeOperationType } from '@/shared/wire/program-tree'
import { isComplete } from './judge'
import { placementOf } from './kinds'
import { outlineOf, type Place } from './outline'
import { isParted, unitAt } from './placement'

/**
 * The first seed and how many follow from it: "5 3" runs seeds 5, 6 and 7. Seed 0 would stay 0 in
 * the generator and pick the first item each time.
 */
const [FIRST, SEEDS] = (process.env.SEEDS ?? '1 12').split(' ').map(Number)
const STEPS = 40

const box = await startBox({ address: await freeAddress() })
afterAll(() => box.stop())
const { tree } = box

const [A, B] = [point('A', 0.45, 0.1, 0.3), point('B', 0.4, 0, 0.4)]
const branch = (type: string, text: string, ...steps: Parameters<typeof main>) =>
  node(type, text ? { expression: expr(text) } : {}, ...steps)
const onTable = { feature: 'Table' }
const there = { baseToFeature: TABLE.pose }
const PROGRAM = [
  main(
    branch('If', '$Loop_1 > 1', wait(1)),
    branch('ElseIf', '$n == 2', times(3, wait(2))),
    branch('Else', '', node('Call', { subprog: 'part' })),
    branch('If', '$n == 3', move(A), wait(3)),
    node('Move', onTable, to(A, there), to(B, there)),
    times(
      2,
      assign('n', '$n + 1'),
      branch('If', '$Loop_2 == 1', wait(4)),
      branch('Else', '', wait(5)),
    ),
    { ...branch('If', '$n == 4', wait(6)), flags: { disabled: true } },
    node(
      'Switch',
      { expression: expr('$n') },
      node('Case', { caseNumber: 0 }, wait(7)),
      node('Case', { caseNumber: 1 }, node('Call', { subprog: 'part' })),
    ),
    move(B),
  ),
  node(
    'SubProgram',
    { subProg: 'part' },
    move(B),
    branch('If', '$n == 5', wait(8)),
    branch('Else', '', wait(9)),
  ),
]

const act = (type: NodeOperationType, id: string) => operate(tree, { type, id, baseVersion: 0 })

/** These leave a program as it is. Where the first step can't be done, none is. */
const NEUTRAL: Record<string, (at: Place) => (() => boolean)[]> = {
  'moved down and up': ({ id }) => [() => act('DOWN', id), () => act('UP', id)],
  'moved up and down': ({ id }) => [() => act('UP', id), () => act('DOWN', id)],
  'cut and pasted in place'(at) {
    // A paste lands after the selected node, so the sibling before is selected. At index 0 there
    // is none: the node is pasted behind a sibling outside its unit and then moved up past it.
    const unit = unitAt(at)
    const beside = at.siblings[at.index - 1] ?? at.siblings.find((node) => !unit.includes(node))
    // Such a sibling would take the pasted node in as its first child, and the place would be
    // lost.
    const isTakenIn = placementOf(at.node).isPastedInto?.includes(beside?.labelName)
    const mayBegin = !!beside && !isTakenIn && placementOf(beside).role !== 'placeholder'
    return [
      () => mayBegin && act('CUT', at.id),
      () => act('PASTE', beside.id) && (!!at.index || act('UP', tree.focusId)),
    ]
  },
  'undone and redone': () => [() => tree.go('undo'), () => tree.go('redo')],
  'saved and loaded': () => [
    () => {
      // Neither call's result is looked at, so this step counts as done, and a loss shows up when
      // the scripts are compared.
      box.openProgram.save('/random.pro')
      box.openProgram.load('/random.pro')
      return true
    },
  ],
}

/** These change it. */
const OTHERS: ((id: string, other: string) => unknown)[] = [
  (id) => act('UP', id),
  (id) => act('DOWN', id),
  (id) => act('DISABLED', id),
  (id) => act('DELETE', id),
  (id, other) => act('COPY', id) && act('PASTE', other),
  (id, other) => act('CUT', id) && act('PASTE', other),
]

const isBroken = () =>
  !isComplete(tree.nodes) ||
  outlineOf(tree.nodes).places.some(({ siblings, index }) => isParted(siblings, index))

/** What a run does, without the lines of the nodes. */
const script = () =>
  generate(box, tree.nodes, 'tree')
    .replace(/setLabel\(\d+/g, 'setLabel(')
    .split('\n')

/** Where the arm goes for each waypoint. */
const places = () =>
  outlineOf(tree.nodes)
    .places.filter(({ node }) => node.labelName === 'Waypoint')
    .map((at) => [at.node.title, targetAt(box, at, at.node.title)?.pose])

test.each(Array.from({ length: SEEDS }, (_, i) => i + FIRST))('random edits %i', (seed) => {
  let random = seed
  const anyOf = <T>(list: readonly T[]) => {
    // The product stays below 2^53, so it is exact and a seed repeats its run. Seed 1 gives 48271
    // first, and 48271 % 6 = 1 picks the second of the six edits.
    random = (random * 48271) % 0x7fffffff
    return list[random % list.length]
  }
  const anyNode = () => anyOf(outlineOf(tree.nodes).places)
  openProgram(box, ...PROGRAM)
  expect(isComplete(tree.nodes)).toBe(true)

  for (let step = 1; step <= STEPS; step++) {
    const before = sketchOf({ nodes: tree.nodes })
    // The result is ignored, as a refused edit is no failure. Both ids may be of the same node.
    anyOf(OTHERS)(anyNode().id, anyNode().id)
    // One undo may not be enough, so this goes on until the program is whole or there is no undo
    // left to do.
    while (isBroken() && tree.go('undo'));
    // Names and their order come from the program as it is now, so deleted or copied waypoints are
    // fine and only the poses are tested.
    const taught = places().map(([name]) => [name, near((name === 'A' ? A : B).pose)])
    expect(places(), `step ${step} in ${before}`).toEqual(taught)

    // The script must be taken before the pair begins, since it is what the end result is held
    // against.
    const [name, at, now] = [anyOf(Object.keys(NEUTRAL)), anyNode(), script()]
    const sketch = sketchOf({ nodes: tree.nodes, selected: at.id })
    const told = `step ${step}: ${at.node.title} ${name} in ${sketch}`
    const [begin, ...others] = NEUTRAL[name](at)
    // A refused first step has to leave nothing behind, but once it succeeds the others must too,
    // or the program would stay half changed.
    if (!begin()) continue
    for (const go of others) expect(go(), told).toBe(true)
    expect(script(), told).toEqual(now)
  }
})
