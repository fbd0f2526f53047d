/*
 * Applies random edits to a program held either by the box's tree or by the page's document. After
 * each step the waypoints must still have their poses, and an edit meant to be neutral must leave
 * the generated script as it was. A Holder gives both sides the same operations, so one test body
 * drives both: it makes a changing edit, undoes until the program is whole, then tries a neutral
 * one. The seed fixes every pick, so a failing run can be repeated. Boxes are shared by the runs,
 * and each run first loads the program afresh.
 */
import { afterAll, expect, test, vi } from 'vitest'
import { freeAddress } from '@test/helpers/address'
import { near } from '@test/helpers/near'
import { SIDES, type Side } from '@test/helpers/program'
import {
  assign,
  expr,
  main,
  move,
  node,
  point,
  programOf,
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
import { restoreKept } from '@/program/document/kept'
import { editor } from '@/program/editor'
import { isComplete } from '@/program/model/judge'
import { placementOf } from '@/program/model/kinds'
import { outlineOf, type Place } from '@/program/model/outline'
import { isStrayBranch, withItsBranches } from '@/program/model/placement'
import { currentDocument } from '@/program/open-document'
import { program } from '@/program/session'
import { editInTurn } from '@/program/turns'
import type { ProgramNode } from '@/shared/program/vuro-program'
import type { NodeOperationType } from '@/shared/wire/program-tree'
import { dispatch, state } from '@/store'

vi.mock('@/kit/toast', () => ({ toast: vi.fn() }))

/**
 * The first number is the first seed and the second is how many: '1 12' runs the seeds 1 to 12,
 * and '40 1' repeats seed 40 alone.
 */
const [FIRST, SEEDS] = (process.env.SEEDS ?? '1 12').split(' ').map(Number)
const STEPS = 40

/**
 * One box serves the tree, and two serve the document, so that it can move from one to the other.
 */
const boxes = await Promise.all(
  [SIDES.tree, SIDES.document, SIDES.document].map(async (options) =>
    startBox({ address: await freeAddress(), restartTime: 0, ...options }),
  ),
)
const [boxOfTree, ...boxesOfDocument] = boxes
/**
 * Set anew by keepIn whenever the page changes its box, so read it when it is needed and don't
 * hold on to it.
 */
let [boxOfDocument] = boxesOfDocument
afterAll(() => boxes.forEach((box) => box.stop()))

/**
 * The check in each step knows the expected pose by the name alone. A waypoint with a third name
 * would be compared with the pose of B.
 */
const [A, B] = [point('A', 0.45, 0.1, 0.3), point('B', 0.4, 0, 0.4)]
const branch = (type: string, text: string, ...steps: Parameters<typeof main>) =>
  node(type, text ? { expression: expr(text) } : {}, ...steps)
const onTable = { feature: 'Table' }
const there = { baseToFeature: TABLE.pose }
/**
 * The waits have the numbers 1 to 9, each used once, so a step that ends up in another place shows
 * in the script. The part is called from two places, and one If is disabled.
 */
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

type Operation = NodeOperationType | 'UNDO' | 'REDO'

/** The box edits its tree, and the page a document. */
interface Holder {
  box: typeof boxOfTree
  nodes(): ProgramNode[]
  selected(): string
  /** Gives whether anything has changed. */
  act(type: Operation, id?: string): boolean | Promise<boolean>
  open(file: string): unknown
  save(file: string): unknown
  restart(): Promise<unknown>
  /** Only a document can go on in another box. */
  changeBox?(): Promise<unknown>
}

/** What another box has open: the waypoints have the same names, and other poses. */
const OTHERS_PROGRAM = [
  main(move({ ...B, name: 'A' }), move({ ...A, name: 'B' }), times(2, wait(1))),
  node('SubProgram', { subProg: 'part' }, wait(1)),
]

/** The page goes on with its document in a box that lacks what isn't saved. */
async function keepIn(box: typeof boxOfDocument) {
  boxOfDocument = box
  // The address changes while the link is down, so the page meets the box as a new connection. The
  // final wait keeps the next step from acting on a document that is only half restored.
  dispatch('ipConnect/backendWsRes', false)
  dispatch('ipConnect/backendIP', box.options.address)
  dispatch('ipConnect/backendWsRes', true)
  await editInTurn(restoreKept)
  await editor().settled()
}

const HOLDERS: Record<Side, Holder> = {
  tree: {
    box: boxOfTree,
    nodes: () => boxOfTree.tree.nodes,
    selected: () => boxOfTree.tree.focusId,
    // Undo and redo go through the tree's own history, and everything else through operate.
    // Without an id, the focused node is meant.
    act(type, id = boxOfTree.tree.focusId) {
      const { tree } = boxOfTree
      if (type === 'UNDO' || type === 'REDO') return tree.go(type === 'UNDO' ? 'undo' : 'redo')
      return operate(tree, { type, id, baseVersion: 0 })
    },
    open: (file) => boxOfTree.openProgram.load(`/${file}.pro`),
    save: (file) => boxOfTree.openProgram.save(`/${file}.pro`),
    restart() {
      // The tree lives in the box, so it is saved before the restart. The document's side doesn't
      // save, because keeping unsaved edits is what it has to prove.
      boxOfTree.openProgram.save()
      return boxOfTree.restart()
    },
  },
  document: {
    // A getter, because a plain property would stay with the first box after changeBox.
    get box() {
      return boxOfDocument
    },
    nodes: () => state.data.cacheNodes as ProgramNode[],
    selected: () => editor().selected!,
    async act(type, id) {
      if (id) await editor().select(id)
      // Taken after the select, so that only the action counts. A change is recognised by a new
      // array in the store; copying makes none and counts as done, or the paste after it would be
      // skipped.
      const before = state.data.cacheNodes
      await editor().act(type.toLowerCase() as 'undo')
      await editor().settled()
      return type === 'COPY' || state.data.cacheNodes !== before
    },
    async open(name) {
      await program().open({ name: `${name}.pro`, path: '/' })
      await editor().show()
      await editor().settled()
    },
    save: (name) => program().save({ name, path: '/' }),
    async restart() {
      await boxOfDocument.restart()
      await keepIn(boxOfDocument)
    },
    changeBox() {
      // There are just two boxes for the document, so repeated changes go back and forth between
      // them.
      const other = boxesOfDocument.find((box) => box !== boxOfDocument)!
      other.files.write('/other.pro', JSON.stringify(programOf(...OTHERS_PROGRAM)))
      other.openProgram.load('/other.pro')
      return keepIn(other)
    },
  },
}

dispatch('ipConnect/backendIP', boxOfDocument.options.address)
dispatch('ipConnect/backendInterfaceVersion', SIDES.document.interfaceVersion)
dispatch('ipConnect/backendWsRes', true)
dispatch('ipConnect/controlWsRes', true)
dispatch('ipConnect/robotInfoList', [{ index: 0, access: true }] as never)
dispatch('ipConnect/selectRobotArmIndex', 0)
dispatch('data/robotDof', 6)
dispatch('data/runStatusNow', 'Stopped')

type Go = () => unknown

/** Edits that leave a program as it is. Where the first step can't be done, none is. */
const NEUTRAL: Record<string, (holder: Holder, at: Place) => Go[]> = {
  'moved down and up': ({ act }, { id }) => [() => act('DOWN', id), () => act('UP', id)],
  'moved up and down': ({ act }, { id }) => [() => act('UP', id), () => act('DOWN', id)],
  'cut and pasted in place'({ act, selected }, at) {
    const unit = withItsBranches(at)
    // The node is pasted after this neighbour. A node at index 2 uses the one at index 1; the
    // first node has none before it, so it uses the first sibling that isn't cut along with it,
    // and has to be moved up once afterwards.
    const beside = at.siblings[at.index - 1] ?? at.siblings.find((node) => !unit.includes(node))
    // Such a neighbour would take the node in as a child instead of letting it follow, so the edit
    // is not begun. The same goes for a placeholder or no neighbour at all.
    const isTakenIn = placementOf(at.node).isPastedInto?.includes(beside?.labelName)
    const mayBegin = !!beside && !isTakenIn && placementOf(beside).role !== 'placeholder'
    return [
      () => mayBegin && act('CUT', at.id),
      async () => (await act('PASTE', beside.id)) && (!!at.index || act('UP', selected())),
    ]
  },
  'undone and redone': ({ act }) => [() => act('UNDO'), () => act('REDO')],
  'saved and loaded': ({ save, open }) => [
    async () => {
      await save('random')
      await open('random')
      return true
    },
  ],
  'kept over a restart': ({ restart }) => [() => restart().then(() => true)],
  'kept in another box': ({ changeBox }) => [() => changeBox?.().then(() => true)],
}

/** Edits that change a program. */
const OTHERS: ((act: Holder['act'], id: string, other: string) => unknown)[] = [
  (act, id) => act('UP', id),
  (act, id) => act('DOWN', id),
  (act, id) => act('DISABLED', id),
  (act, id) => act('DELETE', id),
  async (act, id, other) => (await act('COPY', id)) && act('PASTE', other),
  async (act, id, other) => (await act('CUT', id)) && act('PASTE', other),
]

/**
 * Random deletes and pastes can leave a node incomplete or a branch without the one it belongs to.
 * Scripts are compared only for programs without either.
 */
const isBroken = (nodes: ProgramNode[]) =>
  !isComplete(nodes) ||
  outlineOf(nodes).places.some(({ siblings, index }) => isStrayBranch(siblings, index))

/** What a run does, without the lines of the nodes. */
const scriptOf = (side: Side) =>
  (side === 'tree'
    ? generate(boxOfTree, boxOfTree.tree.nodes, side)
    : generate(boxOfDocument, currentDocument().VuroProgram.Nodes, side)
  )
    .replace(/setLabel\(\d+/g, 'setLabel(')
    .split('\n')

/** Where the arm goes for each waypoint. */
const placesIn = ({ box, nodes }: Holder) =>
  outlineOf(nodes())
    .places.filter(({ node }) => node.labelName === 'Waypoint')
    .map((at) => [at.node.title, targetAt(box, at, at.node.title)?.pose])

/**
 * Each seed runs once for each side, so 12 seeds give 24 tests.
 */
const RUNS = Array.from({ length: SEEDS }, (_, i) => i + FIRST).flatMap((seed) =>
  (['tree', 'document'] as const).map((side) => [seed, side] as const),
)

test.each(RUNS)('random edits %i of a %s', { timeout: 60_000 }, async (seed, side) => {
  const holder = HOLDERS[side]
  const { nodes, act } = holder
  let random = seed
  const anyOf = <T>(list: readonly T[]) => {
    // The next number depends only on the one before. Seed 1 gives 48271, which modulo the 6
    // entries of OTHERS is 1, so that run begins with a move down. A seed of 0 would stay 0 and
    // pick the first entry each time.
    random = (random * 48271) % 0x7fffffff
    return list[random % list.length]
  }
  const anyNode = () => anyOf(outlineOf(nodes()).places)
  // Goes to the box in use now, as an earlier run may have left the document in the other one.
  holder.box.files.write('/test.pro', JSON.stringify(programOf(...PROGRAM)))
  await holder.open('test')
  expect(isComplete(nodes())).toBe(true)

  for (let step = 1; step <= STEPS; step++) {
    const before = sketchOf({ nodes: nodes() })
    await anyOf(OTHERS)(act, anyNode().id, anyNode().id)
    // Goes back until the program is whole, or until there is nothing left to undo. Whether the
    // edit before was refused doesn't matter here.
    while (isBroken(nodes()) && (await act('UNDO')));
    // Names and order come from the program as it is now, so only the poses are checked: those
    // taught at the start, within the tolerance of near.
    const taught = placesIn(holder).map(([name]) => [name, near((name === 'A' ? A : B).pose)])
    expect(placesIn(holder), `step ${step} in ${before}`).toEqual(taught)

    // The script is taken before the neutral edit begins, as the measure for the comparison at the
    // end of the step.
    const [name, at, now] = [anyOf(Object.keys(NEUTRAL)), anyNode(), scriptOf(side)]
    const sketch = sketchOf({ nodes: nodes(), selected: at.id })
    const told = `step ${step}: ${at.node.title} ${name} in ${sketch}`
    const [begin, ...others] = NEUTRAL[name](holder, at)
    // A first step that gives false or undefined means the edit isn't possible here, as with
    // another box on the tree's side. Once it has begun, the others must all succeed, or a cut
    // node could stay lost unnoticed.
    if (!(await begin())) continue
    for (const go of others) expect(await go(), told).toBe(true)
    expect(scriptOf(side), told).toEqual(now)
  }
})
