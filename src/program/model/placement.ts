import type { ProgramNode } from '@/shared/program/vuro-program'
import type { Kind } from './kind'
import { placementOf } from './kinds'
import { ancestorsOf, type Place } from './outline'

/** The buttons of the edit bar that act on the selected node. `disabled` suppresses it, or ends that. */
export type NodeAction = 'disabled' | 'up' | 'down' | 'cut' | 'copy' | 'paste' | 'delete'

/** Where a kind may stand and what it holds. `at` is the selected node. */
export interface Placement {
  /** The kind of the main sequence, or the one that stands where a node must have a child. */
  role?: 'main' | 'placeholder'
  /** Nodes of this kind stand at the top level, and nowhere else. */
  isTop?: boolean
  /** No other node is moved up past it. */
  isBarrier?: boolean
  /** The only kinds in which it stands. */
  within?: string[]

  /** A node of this kind is never without a child: a placeholder stands in. */
  holds?: 'steps'
  /** What stands in for the last child in place of a placeholder. */
  standIn?: string
  /** The only kinds that may be children. */
  children?: string[]
  /** While the node is selected, a new one becomes its first child and doesn't follow it. */
  takesSteps?: boolean
  /** The children are neither moved, copied, deleted nor suppressed. */
  locksChildren?: boolean
  /** A branch's part in its chain. To move, copy or delete the first does the same to all. */
  chain?: 'first' | 'middle' | 'last'
  forbids?: NodeAction[]
  /** The named things of a deleted node stay in the box. */
  keepsNames?: boolean

  /** May a node of this kind be added there? Always, if nothing is said. */
  isOffered?(at: Place): boolean
  /** The only kinds that may be added while a node of this kind is selected. */
  offersOnly?(at: Place): string[] | undefined
  /** Where a new node goes, if not by `commonSpot`. Nothing: it is refused. */
  spot?(at: Place): Spot | undefined
  /** While one of these kinds is selected, a pasted node becomes its first child. */
  isPastedInto?: string[]
}

/** Before the child with this index. No parent: at the top level. */
export interface Spot {
  parent?: Place
  index: number
}

export const after = ({ parent, index }: Place): Spot => ({ parent, index: index + 1 })
export const firstIn = (parent: Place): Spot => ({ parent, index: 0 })

/** Whether a node is of one of these kinds. */
export const isOfKind = (at: Place | undefined, ...types: string[]) =>
  !!at && types.includes(at.node.labelName)
export const isBelow = (at: Place, type: string) =>
  ancestorsOf(at).some((one) => isOfKind(one, type))

export const commonSpot = (at: Place) => (placementOf(at.node).takesSteps ? firstIn(at) : after(at))

const partOf = (node?: ProgramNode) => node && placementOf(node).chain

/** The node with the branches that follow it, up to the last one or the next chain. Other nodes are passed over. */
export function branchesFrom({
  node,
  siblings,
  index,
}: Pick<Place, 'node' | 'siblings' | 'index'>) {
  const branches = [node]
  for (const next of siblings.slice(index + 1)) {
    if (partOf(next) === 'first' || partOf(branches.at(-1)) === 'last') break
    if (partOf(next)) branches.push(next)
  }
  return branches
}

/** What is moved, copied and deleted as one: the first branch of a chain takes the others along. */
export const withItsBranches = (at: Place) =>
  partOf(at.node) === 'first' ? branchesFrom(at) : [at.node]

const isBranch = (part: Placement['chain']) => part === 'middle' || part === 'last'

/** A branch that doesn't follow the one before it. What is suppressed may stand between them. */
export function isStrayBranch(siblings: readonly ProgramNode[], index: number) {
  if (!isBranch(partOf(siblings[index]))) return false
  const before = siblings.slice(0, index).findLast((node) => partOf(node) || !node.disabled)
  return !partOf(before) || partOf(before) === 'last'
}

/** From the first to the last branch of the chain in which a sibling stands. Any other stands alone. */
function chainAround(siblings: readonly ProgramNode[], index: number) {
  const start = siblings.findLastIndex((node, place) => place <= index && partOf(node) === 'first')
  const chain = start < 0 ? [] : branchesFrom({ node: siblings[start], siblings, index: start })
  const end = chain.length ? siblings.indexOf(chain.at(-1)!) : -1
  return index <= end ? { start, end } : { start: index, end: index }
}

/** Where a new node of a kind goes. Nothing comes between the branches of a chain. */
export function spotFor({ place = {} }: Kind, at: Place) {
  const isChained = partOf(at.node) && chainAround(at.siblings, at.index).end > at.index
  if (isChained && !isBranch(place.chain)) return firstIn(at)
  if (place.spot) return place.spot(at)
  return place.isTop ? after(at) : commonSpot(at)
}

/** May such a node stand there at all? */
export function fits(type: string, place: Placement, { parent }: Spot) {
  if (!parent || place.isTop) return !parent && !!place.isTop
  const { children } = placementOf(parent.node)
  if (place.role === 'placeholder') return !!placementOf(parent.node).holds
  return (
    (!children || children.includes(type)) && (!place.within || isOfKind(parent, ...place.within))
  )
}

/** Is the kind's tile enabled? A kind may be offered and then find no spot. */
export function isOffered(kind: Kind, at: Place) {
  const { place = {}, type } = kind
  const only = placementOf(at.node).offersOnly?.(at)
  if (only && !only.includes(type.document)) return false
  if (place.isOffered && !place.isOffered(at)) return false
  const spot = spotFor(kind, at)
  return !spot || fits(type.document, place, spot)
}

/** Behind the chain in which it stands, unless it is another branch of that. */
function behind(at: Place, place: Placement): Spot {
  const { end } = chainAround(at.siblings, at.index)
  return isBranch(place.chain) ? after(at) : { parent: at.parent, index: end + 1 }
}

/** Where a copied node goes: after the selected one, or where a new one would if it can't stand there. */
export function pasteSpot(copied: ProgramNode, kind: Kind | undefined, at: Place) {
  if (kind?.tile && !isOffered(kind, at)) return
  const place = placementOf(copied)
  const isInto = !place.isTop && (!at.parent || isOfKind(at, ...(place.isPastedInto ?? [])))
  const spots = [isInto ? firstIn(at) : behind(at, place), kind && spotFor(kind, at)]
  return spots.find((spot) => spot && fits(copied.labelName, place, spot))
}

/** The node's siblings after it has been moved past the one beside it, or past all of that one's chain. */
export function movedSiblings(at: Place, direction: 'up' | 'down') {
  const unit = withItsBranches(at)
  const others = at.siblings.filter((node) => !unit.includes(node))
  const passed = direction === 'up' ? at.index - 1 : at.index
  if (!others[passed] || (direction === 'up' && placementOf(others[passed]).isBarrier)) return
  const { start, end } = isBranch(partOf(at.node))
    ? { start: passed, end: passed }
    : chainAround(others, passed)
  return others.toSpliced(direction === 'up' ? start : end + 1, 0, ...unit)
}

export const isLocked = ({ parent }: Place) => !!parent && !!placementOf(parent.node).locksChildren
