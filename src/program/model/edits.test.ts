/*
 * Checks edits of a program by writing the tree before and after as short sketches, in which
 * parentheses hold children and a star marks the selected node. A sketch or an earlier step goes
 * through `edited`, which runs a change on a draft and gives back a step that later edits can
 * start from. The first half covers adding, moving, removing and pasting, then what happens to
 * ids, named things and taught waypoints. The last two groups cover what the selection allows and
 * when a node counts as complete. Lists from `everyNode` run parent first, then its children, and
 * many tests pick nodes by their position in that order.
 */
import { describe, expect, test } from 'vitest'
import { english, testWorld } from '@test/helpers/kinds'
import { edited, nodesOf, placeOf, sketchOf } from '@test/helpers/sketch'
import loop from '@/nodes/loop/kind'
import { typedToken } from '@/shared/program/expression'
import type { ProgramNode } from '@/shared/program/vuro-program'
import { noDelta } from './delta'
import type { Draft, Step } from './draft'
import { cut, insert, move, paste, remove, suppress, withOwnIds } from './edits'
import { focusState, mayAdd } from './focus'
import { History } from './history'
import { allKinds, kindNamed, kindsWithTiles } from './kinds'
import { titleOf } from './looks'
import { countersOf } from './named'
import { everyNode, outlineOf } from './outline'
import { withItsBranches } from './placement'
import { valuesOf } from './values'
import { linkWaypoint } from './waypoints'

/**
 * Takes the starred node together with its branches, as a copy does. From `Program(*If Wait Else)`
 * it takes If and Else, and leaves the Wait that stands between them.
 */
const copied = (sketch: string) => withItsBranches(placeOf(nodesOf(sketch)))
const focusOf = (sketch: string, copy?: string, side: 'tree' | 'document' = 'document') =>
  focusState(placeOf(nodesOf(sketch)), {
    side,
    copied: copy ? copied(copy) : [],
    canUndo: false,
    canRedo: false,
  })

// The selection alone doesn't decide the spot. Beside a selected Loop a Wait goes after it, but a
// Break goes into it. An Else skips the Wait and goes after the last ElseIf, and a Case goes after
// the last Case but before the DefaultCase. The new node ends up selected, and an Empty that stood
// in its spot is gone.
test.each([
  ['Program(*Empty)', 'Move', 'Program(*Move(Waypoint))'],
  ['*Program(Empty)', 'Loop', 'Program(*Loop(Empty))'],
  ['*Program(Halt)', 'Wait', 'Program(*Wait Halt)'],
  ['Program(*Loop(Empty))', 'Wait', 'Program(Loop(Empty) *Wait)'],
  ['Program(*Loop(Empty))', 'Break', 'Program(Loop(*Break))'],
  ['Program(*If(Empty) Else(Empty))', 'Wait', 'Program(If(*Wait) Else(Empty))'],
  ['Program(*If(Halt) Else(Halt))', 'ElseIf', 'Program(If(Halt) *ElseIf(Empty) Else(Halt))'],
  ['Program(*If Wait ElseIf If)', 'Else', 'Program(If Wait ElseIf *Else(Empty) If)'],
  [
    'Program(*Move(Waypoint))',
    'CircleMove',
    'Program(Move(*CircleMove(Waypoint Waypoint) Waypoint))',
  ],
  ['Program(Move(*Waypoint))', 'Until', 'Program(Move(Waypoint(*Until)))'],
  ['Program(Move(Waypoint(*Until)))', 'Until', 'Program(Move(Waypoint(Until *Until)))'],
  ['Program(*Switch(Empty))', 'Case', 'Program(Switch(*Case(Empty)))'],
  [
    'Program(Switch(*Case Case DefaultCase))',
    'Case',
    'Program(Switch(Case Case *Case(Empty) DefaultCase))',
  ],
  ['*InitVariables Program', 'Thread', 'InitVariables *Thread(Empty) Program'],
])('in %s a new %s gives %s', (before, type, after) => {
  expect(sketchOf(edited(before, (draft) => insert(draft, kindNamed(type)!)))).toBe(after)
})

// An If moves with its whole chain, which closes up on the way: `If Wait Else` moved up arrives as
// `If Else`. A neighbour's chain is passed in one step, so nothing lands between an If and its
// branches. An Else that is moved itself goes alone.
test.each([
  ['Program(Halt *If Else Wait)', 'down', 'Program(Halt Wait *If Else)'],
  ['Program(Halt *If Wait Else)', 'up', 'Program(*If Else Halt Wait)'],
  ['Program(If *Else)', 'up', 'Program(*Else If)'],
  ['Program(*If If ElseIf Else Halt)', 'down', 'Program(If ElseIf Else *If Halt)'],
  ['Program(If ElseIf Else *Wait)', 'up', 'Program(*Wait If ElseIf Else)'],
] as const)('%s moved %s is %s', (before, direction, after) => {
  expect(sketchOf(edited(before, (draft) => move(draft, direction)))).toBe(after)
})

// The selection falls to the sibling before, or to the parent if there is none. A Move can't be
// empty and gets an Empty. An Assembly gets an AssemblyUntil instead, except when that is what was
// deleted, since it would come straight back.
test.each([
  ['Program(Move(*Waypoint))', 'Program(*Move(Empty))'],
  ['Program(*Wait Halt)', '*Program(Halt)'],
  ['Program(Halt *If Wait Else If)', 'Program(*Halt Wait If)'],
  ['Program(Assembly(*MoveDirection))', 'Program(*Assembly(AssemblyUntil(Empty)))'],
  ['Program(Assembly(*AssemblyUntil))', 'Program(*Assembly)'],
  ['Program Thread *Thread', 'Program *Thread'],
])('deleting or cutting in %s leaves %s', (before, after) => {
  // Both start from the sketch, so the cut doesn't work on what the removal left.
  expect(sketchOf(edited(before, remove))).toBe(after)
  expect(sketchOf(edited(before, cut))).toBe(after)
})

// The pasted nodes decide the spot too: a Thread goes beside the Program, and a Waypoint goes into
// the selected Move as its first child. A second If goes behind the whole chain of the selected
// one, while a lone ElseIf joins that chain right after the If.
test.each([
  ['Program(*Empty)', 'Program(*If Wait Else)', 'Program(*If Else)'],
  ['*Program(Empty)', 'Program(*Wait)', 'Program(*Wait)'],
  ['*Program(Halt)', '*Thread(Halt)', 'Program(Halt) *Thread(Halt)'],
  ['Program(*Move(Waypoint))', 'Move(*Waypoint)', 'Program(Move(*Waypoint Waypoint))'],
  ['Program(Switch(*Case(Empty)))', 'Program(*Wait)', 'Program(Switch(Case(*Wait)))'],
  ['Program(*Switch(Case))', 'Switch(*Case(Halt))', 'Program(Switch(Case *Case(Halt)))'],
  ['Program(*If ElseIf Else Halt)', 'Program(*If)', 'Program(If ElseIf Else *If Halt)'],
  ['Program(*If Else)', 'Program(*ElseIf)', 'Program(If *ElseIf Else)'],
])('in %s a paste from %s gives %s', (before, source, after) => {
  expect(sketchOf(edited(before, (draft) => paste(draft, copied(source))))).toBe(after)
})

test('a pasted node has ids and a counter of its own, and shares its waypoints', () => {
  const counter = [{ key: 'name', tagName: 'Variable', value: 'Loop_1' }]
  // The If inside the Loop reads the Loop's counter, so a paste has to change two nodes to stay
  // consistent.
  const named = edited('Program(*Loop(If(Move(Waypoint))))', (draft) => {
    const [loopNode, condition] = everyNode([draft.at().node])
    draft.set(loopNode.id, { variable: 'Loop_1' })
    draft.set(condition.id, { expression: counter })
  })
  // The original is still in the program, so the pasted Loop counts as a copy and can't keep the
  // name Loop_1.
  const { nodes } = edited(named, (draft) => paste(draft, [draft.at().node]))
  const all = everyNode(nodes)
  // The Program and twice the four nodes Loop, If, Move and Waypoint make nine; a shared id would
  // make the set smaller.
  expect(new Set(all.map(({ id }) => id)).size).toBe(9)
  // The holes skip the Program and the two Moves. The copy stands right after its original.
  const [, first, firstIf, , firstPoint, second, secondIf, , secondPoint] = all
  const made = valuesOf(second, loop).variable
  expect([valuesOf(first, loop).variable, titleOf(firstIf, english)]).toEqual([
    'Loop_1',
    'If Loop_1',
  ])
  // The new name isn't fixed here. What counts is that it differs from Loop_1 and that the If in
  // the copy shows the same one.
  expect([made === 'Loop_1', titleOf(secondIf, english)]).toEqual([false, `If ${made}`])
  expect(valuesOf(secondPoint).waypoint).toBe(valuesOf(firstPoint).waypoint)
})

test.each([
  ['Loop', 'variable', {}],
  ['Visual', 'feature_variable', { camera_id: 'camera' }],
])(
  'what others read of a %s is its own after a cut, and that of the copy beside a copy',
  (type, field, more) => {
    const before = edited(`Program(*Folder(${type} Assignment) Assignment)`, (draft) => {
      // The holes skip Program and Folder. The first reader is inside the Folder and is copied
      // with it; the second is outside and stays where it is.
      const [, , owner, ...readers] = everyNode(draft.nodes)
      draft.set(owner.id, { ...more, [field]: 'own' })
      for (const { id } of readers) draft.set(id, { variable: 'own' })
    })
    const folder = withItsBranches(outlineOf(before.nodes).byId.get(before.selected)!)
    const pastedInto = (step: Step) => {
      const { nodes } = edited(step, (draft) => paste(draft, folder))
      // Gives the names in program order: that of the owner, or else the variable of a reader.
      // Nodes with neither drop out through the empty list.
      return everyNode(nodes).flatMap(
        (node) => valuesOf(node)[field] ?? valuesOf(node).variable ?? [],
      )
    }
    // After the cut no node of the owner's type has the name. The Assignment left behind has it
    // too, but `isCopy` compares nodes of one type, so the pasted owner keeps its name and that
    // reader still finds it.
    expect(pastedInto(edited(before, cut))).toEqual(['own', 'own', 'own'])
    const names = pastedInto(before)
    // In order: owner and reader of the original, owner and reader of the copy, and the reader
    // outside. The copy's reader follows the copy, while the one outside stays with the original.
    expect(names).toEqual(['own', 'own', names[2], names[2], 'own'])
    expect(names[2]).not.toBe('own')
  },
)

test("what a copied pallet holds reads its own counter, also where the original's was renamed", () => {
  const before = edited('InitVariables Program(*Pallet(Assignment))', (draft) => {
    const [, , pallet, reader] = everyNode(draft.nodes)
    // The counters' names are derived from the pallet's name, so a copy with a new name has other
    // counters.
    const [counter] = countersOf(valuesOf(pallet).pallet_name as string)
    draft.set(reader.id, { variable: counter })
    // From here the reader no longer has the derived name. A paste that looked just for that name
    // would leave the copy's reader at `count`, the counter of the original.
    draft.rename({ sort: 'variable', from: counter, to: 'count' })
  })
  const { nodes } = edited(before, (draft) => paste(draft, [draft.at().node]))
  const [, , , reader, copy, itsReader] = everyNode(nodes).map((node) => valuesOf(node))
  expect([reader.variable, itsReader.variable]).toEqual([
    'count',
    countersOf(copy.pallet_name as string)[0],
  ])
})

// Each row is a list of further edits: none in the first run, a removal in the second. With the
// chain removed, no node in the program can tell where the waypoint was taught.
test.each([[], [remove]])(
  'a pasted chain has its waypoints where they were last taught, also if it was deleted since',
  (...more) => {
    const [feature, later] = [1, 2].map((x) => [x, 0, 0, 0, 0, 0])
    // The world says that the feature is now at 2, while the waypoint is taught at 1. A paste that
    // asked the world would store the wrong place.
    const world = testWorld({}, { featurePose: () => later })
    const nodes = nodesOf('Program(*If(Move(Waypoint)) Else)')
    const { id: selected } = placeOf(nodes)
    const points = (all: ProgramNode[]) =>
      everyNode(all).filter(({ labelName }) => labelName === 'Waypoint')
    const [{ id, config }] = points(nodes)
    const name = valuesOf(points(nodes)[0]).waypoint as string
    const after = { name, hasDefined: true, pose: [0, 0, 1, 0, 0, 0], position: [1], tcpOffset: [] }
    const history = new History(nodes, selected)
    // The copy is taken before the teaching, so what it holds is out of date by the time it is
    // pasted.
    history.copy(placeOf(nodes))
    const edit = (change: (draft: Draft) => void) => {
      // Each edit starts from the history's present nodes with the If selected, so the removal
      // takes the whole chain.
      const step = { nodes: history.nodes, selected, delta: noDelta() }
      history.push(edited(step, change, world))
    }
    edit((draft) => draft.teach(id, 'waypoint', { before: after, after }, feature))
    // Read before the further edits, because one of them may delete this node.
    const [own] = points(history.nodes)
    for (const change of more) edit(change)
    const { copied, copiedFeature, retaught } = history
    edit((draft) => {
      // The If may be gone, and a draft throws when its selected node isn't there. The root
      // remains in both runs.
      draft.selected = history.nodes[0].id!
      paste(draft, copied, copiedFeature, retaught)
    })
    expect(points(history.nodes).map((point) => point.config)).toContainEqual(own.config)
    // Shows that the teaching changed the node. Otherwise an untouched old copy would pass the
    // check above.
    expect(own.config).not.toEqual(config)
  },
)

test('a shared waypoint is at one point in every feature; a copied pallet has it beside its own corner', () => {
  const poseAt = (x: number) => [x, 0, 0, 0, 0, 0]
  // `featurePose` looks here at each call, so a later change of A moves that feature for the edits
  // that follow.
  const places: Record<string, number> = { A: 1, B: 2, Table: 3 }
  const world = testWorld({}, { featurePose: (name) => poseAt(places[name]) })
  const moves = 'Pallet(Move(Waypoint)) Pallet(Move(Waypoint)) Move(Waypoint)'
  const ofType = (nodes: readonly ProgramNode[], type: string) =>
    everyNode(nodes).filter(({ labelName }) => labelName === type)
  const named = edited(`*Program(${moves})`, (draft) => {
    const all = draft.nodes
    for (const [i, feature] of Object.keys(places).entries()) {
      // There are three Moves but two Pallets, so the last round finds none and sets just the
      // feature and the waypoint.
      const pallet = ofType(all, 'Pallet').at(i)
      if (pallet) draft.set(pallet.id, { reference_feature_name: feature })
      draft.set(ofType(all, 'Move')[i].id, { feature })
      draft.set(ofType(all, 'Waypoint')[i].id, { waypoint: 'shared' })
    }
  })
  // Teaches the waypoint in the first Pallet. `isFirst` decides whether it had a pose before,
  // which the draft gets as `hasDefined` of the state before.
  const taughtAgain = (before: Step, isFirst: boolean) =>
    edited(
      before,
      (draft) => {
        const after = { name: 'shared', pose: poseAt(9), position: [1], tcpOffset: [] }
        const taught = { before: { ...after, hasDefined: !isFirst }, after }
        draft.teach(ofType(draft.nodes, 'Waypoint')[0].id, 'waypoint', taught, poseAt(places.A))
      },
      world,
    )
  const anchors = ({ nodes }: Step) =>
    ofType(nodes, 'Waypoint').map((node) => (valuesOf(node).baseToFeature as number[])[0])
  const first = taughtAgain(named, true)
  // Links the second waypoint to another name and back, so that the last link is a real change of
  // name and not a repeat of the one it has.
  const relink = (draft: Draft) => {
    const at = { id: ofType(draft.nodes, 'Waypoint')[1].id, field: 'waypoint' }
    const waypoint = { name: 'shared', pose: poseAt(9), position: [1], tcpOffset: [] }
    linkWaypoint(draft, at, { ...waypoint, name: 'other' })
    linkWaypoint(draft, at, waypoint)
  }
  const linked = edited(first, relink, world)
  // Has to come after `first` and `linked` are made: those must still have seen A at 1, and the
  // teaching below must see it at 4.
  places.A = 4
  const again = [first, linked].map((step) => anchors(taughtAgain(step, false)))
  // The first teaching gives the second Pallet's waypoint A's anchor 1, not its own feature's 2,
  // and teaching again takes it along to 4. Once linked by hand it has B's 2 and keeps that. The
  // waypoint under Table stays at 3 throughout.
  expect([anchors(first), ...again]).toEqual([
    [1, 1, 3],
    [4, 4, 3],
    [4, 2, 3],
  ])
})

test('a cut waypoint comes back to its place; if it was taught again meanwhile, to that of its twin', () => {
  const [moved, own, again] = [1, 2, 3].map((x) => [x, 0, 0, 0, 0, 0])
  // Its twin has another anchor: that one's Move was given this coordinate later.
  const both = edited('*Program(Move(Waypoint) Move(Waypoint))', (draft) => {
    const waypoints = everyNode(draft.nodes).filter(({ labelName }) => labelName === 'Waypoint')
    // The two nodes share a name but not an anchor: the twin is at 1, the one to be cut at 2.
    for (const [i, baseToFeature] of [moved, own].entries())
      draft.set(waypoints[i].id, { waypoint: 'shared', baseToFeature })
  })
  const [twin, last] = everyNode(both.nodes).filter(({ labelName }) => labelName === 'Waypoint')
  const history = new History(both.nodes, last.id)
  history.copy(outlineOf(both.nodes).byId.get(last.id)!)
  history.push(edited({ ...both, selected: last.id }, cut))
  // Reads the history anew at each call and doesn't push its result, so the second call isn't
  // affected by the first paste.
  const pasted = () => {
    const { nodes, copied, copiedFeature, retaught } = history
    // The cut has left an Empty in the second Move, which is the last node. The paste replaces it,
    // so the pasted waypoint is the last node afterwards.
    const selected = everyNode(nodes).at(-1)!.id
    const step = edited({ ...both, nodes, selected }, (draft) =>
      paste(draft, copied, copiedFeature, retaught),
    )
    return valuesOf(everyNode(step.nodes).at(-1)!).baseToFeature
  }
  // Taking the anchor from the twin would give 1 here.
  expect(pasted()).toEqual(own)

  const after = { name: 'shared', hasDefined: true, pose: again, position: [1], tcpOffset: [] }
  const teach = (draft: Draft) => draft.teach(twin.id, 'waypoint', { before: after, after }, again)
  // Teaches the twin at 3 while the other is still cut. The copied node holds 2, which is now
  // older than what the history knows.
  history.push(edited({ ...both, nodes: history.nodes, selected: twin.id }, teach))
  expect(pasted()).toEqual(again)
})

test('a new or pasted Case has a number that no other branch has', () => {
  // `??` drops nodes without a number but keeps the number 0, which `||` would lose.
  const numbers = ({ nodes }: Pick<Step, 'nodes'>) =>
    everyNode(nodes).flatMap((node) => valuesOf(node).caseNumber ?? [])
  const add = (draft: Draft) => insert(draft, kindNamed('Case')!)
  const three = edited(edited(edited('Program(*Switch(Empty))', add), add), add)
  // The list is Program, Switch, then each Case followed by its Empty, so index 4 is the middle
  // Case, which has number 1.
  const two = edited({ ...three, selected: everyNode(three.nodes)[4].id }, remove)
  // The added Case goes last and gets 3, although 1 is free again.
  expect([numbers(three), numbers(two), numbers(edited(two, add))]).toEqual([
    [0, 1, 2],
    [0, 2],
    [0, 2, 3],
  ])
  // Index 2 is the Case with number 0. Its copy lands right behind it and gets 1, which is free
  // between 0 and 2.
  const again = edited(two, (draft) => paste(draft, [everyNode(two.nodes)[2]]))
  expect(numbers(again)).toEqual([0, 1, 2])

  // Of an old file's doubles the first runs, also in a copy of the whole.
  const doubles = 'Program(*Switch(Case Case))'
  // Here the Switch is pasted, not a Case by itself, so the two zeros inside it stay as they are.
  const twice = edited(doubles, (draft) => paste(draft, [draft.at().node]))
  expect(numbers(twice)).toEqual([0, 0, 0, 0])
})

test('a thing goes with the last node that needs it', () => {
  const named = (name: string) => [{ key: 'name', tagName: 'Variable' as const, value: name }]
  // Reassigned by each removal below, so that every one works on what the previous one left.
  let step = edited('Program(*Loop(Assignment If)) SubProgram', (draft) => {
    const [, loopNode, assignment, condition] = everyNode(draft.nodes)
    draft.set(loopNode.id, { variable: 'Loop_1' })
    draft.set(assignment.id, { variable: 'n' })
    // The If reads both names, so it keeps `n` in use after the Assignment is gone.
    draft.set(condition.id, { expression: [...named('n'), ...named('Loop_1')] })
    draft.set(everyNode(draft.nodes).at(-1)!.id, { subProg: 'part' })
  })
  const removedWith = (type: string) => {
    const { id } = everyNode(step.nodes).find(({ labelName }) => labelName === type)!
    step = edited({ ...step, selected: id }, remove)
    return step.delta.removed.map(({ sort, name }) => `${sort} ${name}`)
  }
  // `map` goes from left to right, and the order matters. The Assignment takes nothing along
  // because the If still reads `n`; the If then takes `n`, but not Loop_1, which the Loop itself
  // still has.
  expect(['Assignment', 'If', 'SubProgram', 'Loop'].map(removedWith)).toEqual([
    [],
    ['variable n'],
    ['subProgram part'],
    ['loop Loop_1'],
  ])
})

test('an Assignment may set the counter of a Loop, which counts while that is there', () => {
  // The world knows no variables at all, so the name Loop_1 can come from nowhere but the Loop.
  const world = testWorld({ has: (sort) => sort !== 'variable' })
  const step = edited(
    'Program(*Loop Assignment)',
    (draft) => {
      const [, loopNode, assignment] = everyNode(draft.nodes)
      draft.set(loopNode.id, { variable: 'Loop_1' })
      draft.set(assignment.id, { variable: 'Loop_1', expression: [typedToken('0')] })
    },
    world,
  )
  const isComplete = ({ nodes }: Step) => everyNode(nodes).at(-1)!.hasDefined
  // Cutting the selected Loop leaves the Assignment untouched, yet it becomes incomplete, because
  // the thing it sets is gone.
  expect([isComplete(step), isComplete(edited(step, cut, world))]).toEqual([true, false])
})

test('the doubles of a loaded file get ids of their own', () => {
  const [main] = nodesOf('Program(Wait)')
  // The same child object stands in the list twice, so both places have one id.
  const twice = [{ ...main, children: [...(main.children || []), ...(main.children || [])] }]
  const ids = everyNode(withOwnIds(twice)).map(({ id }) => id)
  // The first of the doubles keeps its id; the second gets the new one.
  expect(ids.slice(0, 2)).toEqual(everyNode([main]).map(({ id }) => id))
  expect(new Set(ids).size).toBe(3)
})

test('sequences and the default case follow their flags', () => {
  const tick = (flags: Record<string, boolean>) => (sketch: string) =>
    edited(sketch, (draft) => draft.set(draft.selected, flags))
  const added = tick({ addBeforeResumeSequence: true })(
    'InitVariables BeforeStart AfterStop *Program',
  )
  expect(sketchOf(added)).toBe('InitVariables BeforeStart *BeforeResume(Empty) AfterStop Program')

  // The new sequence is selected, so this deletes it. The selection then goes to the Program,
  // which holds the flag, and not to the sibling before as with other nodes.
  const deleted = edited(added, remove)
  expect(sketchOf(deleted)).toBe('InitVariables BeforeStart AfterStop *Program')
  // With the sequence gone, the Program is fourth in the list. Its flag has to follow, or it would
  // claim a sequence that isn't there.
  expect(valuesOf(deleted.nodes[3]).addBeforeResumeSequence).toBe(false)

  // The DefaultCase takes the place of the Empty, and the Empty returns when the flag is cleared.
  // The Switch stays selected both times.
  expect(sketchOf(tick({ hasDefaultCase: true })('Program(*Switch(Empty))'))).toBe(
    'Program(*Switch(DefaultCase(Empty)))',
  )
  expect(sketchOf(tick({ hasDefaultCase: false })('Program(*Switch(DefaultCase))'))).toBe(
    'Program(*Switch(Empty))',
  )
})

describe('what is allowed', () => {
  const SPECIAL =
    'Waypoint Direction CircleMove Until Thread SubProgram Break ElseIf Else Case Wait'.split(' ')
  const tiles = (sketch: string, side?: 'tree') => {
    const focus = focusOf(sketch, undefined, side)
    // The filter keeps the order of `SPECIAL`, so the expected strings below have to list their
    // types in that order.
    return SPECIAL.filter((type) => mayAdd(focus, kindNamed(type)!.type.tree)).join(' ')
  }

  // What surrounds the selection matters as much as its own type. A MOVE_L offers a Direction and
  // an Until for its Waypoint, a MOVE_S neither of them nor a Wait. An If that has its Else offers
  // no second one.
  test.each([
    ['*InitVariables Program', 'Thread SubProgram'],
    ['*Program(Empty)', 'Thread SubProgram Wait'],
    ['Program(*Move(Waypoint))', 'Waypoint CircleMove ElseIf Else Wait'],
    ['Program(Move:MOVE_L(*Waypoint))', 'Waypoint Direction CircleMove Until Wait'],
    ['Program(Move:MOVE_S(*Waypoint))', 'Waypoint CircleMove'],
    ['Program(Loop(Move(CircleMove(*Waypoint))))', 'Until'],
    ['Program(Move(Direction(*Empty)))', 'Until'],
    ['Program(Move(Direction(*Until)))', 'Waypoint Until Wait'],
    ['Program(Move(Loop(*Wait)))', 'Waypoint CircleMove Break Wait'],
    ['Program(*If Wait Else)', 'ElseIf Wait'],
    ['Program(Loop(Switch(*Empty)))', 'Case'],
    ['Program(Assembly(*MoveDirection(Waypoint)))', 'Waypoint'],
    ['Program(Assembly(MoveDirection(*Waypoint)))', ''],
  ])('in %s the tiles are: %s', (sketch, types) => expect(tiles(sketch)).toBe(types))

  test('a tree offers nothing that it would refuse', () => {
    // In a document the same Move also offers ElseIf and Else, though no If stands before it.
    expect(tiles('Program(*Move(Waypoint))', 'tree')).toBe('Waypoint CircleMove Wait')
    // A CircleMove holds two Waypoints. A document lets one be deleted and a tree doesn't.
    const locked = 'Program(Move(CircleMove(*Waypoint Waypoint)))'
    expect([focusOf(locked).delete, focusOf(locked, undefined, 'tree').delete]).toEqual([
      true,
      false,
    ])
  })

  // The names come in the order of the keys that `focusState` gives. A Thread can't pass the
  // Program or InitVariables, so it may move just down here, and a copied Thread can't be pasted
  // beside a Wait.
  test.each([
    ['InitVariables *Program Thread', 'Program(*Wait)', 'paste'],
    ['InitVariables *AfterStop Program', undefined, 'disabled delete'],
    ['Program *Thread Thread', undefined, 'disabled delete copy cut down'],
    ['InitVariables *Thread Program', undefined, 'disabled delete copy cut down'],
    ['Program(*Empty)', 'Move(*Waypoint)', 'disabled copy'],
    ['Program(Halt *Wait)', '*Thread', 'disabled delete copy cut up'],
  ])('in %s with a copy from %s the buttons are: %s', (sketch, copy, buttons) => {
    const allowed = Object.entries(focusOf(sketch, copy)).filter(([, may]) => may === true)
    expect(allowed.map(([name]) => name).join(' ')).toBe(buttons)
  })

  test('each side has its own tiles', () => {
    const types = (side: 'tree' | 'document', has: boolean) =>
      kindsWithTiles(side, () => has).map(({ type }) => type.document)
    // Sorted, so that the order in which the kinds are registered doesn't matter.
    const without = (all: string[], some: string[]) =>
      all.filter((type) => !some.includes(type)).sort()
    expect(without(types('tree', true), types('document', true))).toEqual([
      'ConveyorTracking',
      'Gripper',
    ])
    expect(without(types('document', true), types('document', false))).toEqual([
      'Assembly',
      'Force',
      'Visual',
    ])
  })
})

describe('completeness', () => {
  const isComplete = (step: ReturnType<typeof edited>) => step.nodes[0].hasDefined

  test('an undefined node counts for all above it, until it is suppressed', () => {
    const added = edited('Program(Move(Waypoint(*Until:DISTANCE)))', (draft) =>
      insert(draft, kindNamed('Wait')!),
    )
    expect(isComplete(added)).toBe(false)
    // The added Wait is the selected node, so it is the one suppressed, and what it lacks no
    // longer counts for the Program.
    expect(isComplete(edited(added, suppress))).toBe(true)
  })

  test('a loop without its expression stays undefined when a child is edited', () => {
    const step = edited('Program(Loop:EXPRESSION(*Wait))', (draft) =>
      draft.set(draft.selected, { type: 'TIME' }),
    )
    // In the order Program, Loop, Wait. The Wait becomes complete with its type, but the Loop
    // still lacks its expression and keeps the Program incomplete too.
    expect(everyNode(step.nodes).map(({ hasDefined }) => hasDefined)).toEqual([false, false, true])
  })

  test('every kind can be made, and has a title', () => {
    for (const { type } of allKinds().filter((kind) => kind.title && kind.only !== 'tree')) {
      // `put` doesn't check whether a kind may stand at a spot, so all of them can go beside the
      // Program, without a parent of their own.
      const { nodes } = edited(
        '*Program',
        (draft) => draft.put({ index: 1 }, draft.make(type.document)),
        testWorld(),
      )
      // The title must have at least one character and no trace of a value that was not filled in,
      // such as `undefined` or a leftover `%1`.
      expect(nodes[1].title).toMatch(/^(?!.*(undefined|NaN|%\d))./)
    }
  })
})
