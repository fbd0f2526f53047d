/*
 * Turns a one-line sketch into judged program nodes, and nodes back into such a line, so that
 * programs can be written and compared as text. nodesOf parses a sketch and marks the starred node
 * through its id, edited runs one change on a Draft made from a sketch or from an earlier step,
 * and sketchOf prints what came out. One counter serves both the given names and the marked ids
 * and runs on across calls, so numbers aren't reused.
 */
import { Draft, type Step } from '@/program/model/draft'
import { judged } from '@/program/model/judge'
import { NAMED } from '@/program/model/named'
import { childrenOf, outlineOf } from '@/program/model/outline'
import type { ProgramNode } from '@/shared/program/vuro-program'
import { testWorld } from './kinds'

// A sketch is a program in one line: "Program(Loop:COUNTER(*Wait))". ":" gives a node's `type`, "*" selects it.

const SELECTED = 'selected'
let count = 0

function giveNames(draft: Draft) {
  // Runs until the draft wants no more names, so give has to settle the want it is handed. The
  // first number is 101.
  for (let want; (want = draft.nextWant());)
    draft.give(want, { name: `${NAMED[want.sort].stem}_${++count + 100}` })
}

export function nodesOf(sketch: string, world = testWorld()) {
  const draft = new Draft([], '', world)
  const words = sketch.match(/[()]|[^()\s]+/g)!
  let selected = ''
  // All levels take from one list of words: the caller removes "(" and the inner call ends at its
  // ")" or at the end of the list. For "Loop(Wait)" the inner call returns the Wait node, which
  // becomes the child of Loop.
  const read = (): ProgramNode[] => {
    const nodes: ProgramNode[] = []
    for (let word; (word = words.shift()) && word !== ')';) {
      const [label, type] = word.replace('*', '').split(':')
      const node = draft.make(
        label,
        type ? { type } : {},
        words[0] === '(' && words.shift() ? read() : [],
      )
      // A node is made after its children, so for "*Loop(*Wait)" the star of Loop is noted last
      // and wins.
      if (word.startsWith('*')) selected = node.id
      nodes.push(node)
    }
    return nodes
  }
  draft.nodes = read()
  giveNames(draft)
  // The mark goes into the id because the caller gets nothing but nodes, and placeOf searches them
  // for this prefix.
  if (selected) draft.patch(selected, { id: `${SELECTED}${++count}` })
  return judged(draft.nodes, world.known, world.side)
}

/** Of the node with the star. */
export const placeOf = (nodes: ProgramNode[]) =>
  outlineOf(nodes).places.find(({ id }) => id.startsWith(SELECTED))!

/** One edit of a sketch, or of what an edit has left. */
export function edited(before: string | Step, change: (draft: Draft) => void, world = testWorld()) {
  const nodes = typeof before === 'string' ? nodesOf(before, world) : before.nodes
  const draft = new Draft(
    nodes,
    typeof before === 'string' ? placeOf(nodes).id : before.selected,
    world,
  )
  change(draft)
  giveNames(draft)
  return draft.finish()!
}

export function sketchOf({
  nodes,
  selected,
}: {
  nodes: readonly ProgramNode[]
  selected?: string
}): string {
  const word = (node: ProgramNode) => {
    const inner = sketchOf({ nodes: childrenOf(node), selected })
    return `${node.id === selected ? '*' : ''}${node.labelName}${inner && `(${inner})`}`
  }
  return nodes.map(word).join(' ')
}
