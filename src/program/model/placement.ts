import type { ProgramNode } from '@/shared/program/vuro-program'
import type { Kind } from './kind'
import { placementOf } from './kinds'
import { ancestorsOf, type Place } from './outline'

/** The buttons of the edit bar that act on the selected node. `disabled` suppresses it, or ends that. */
export type NodeAction = 'disabled' | 'up' | 'down' | 'cut' | 'copy' | 'paste' | 'delete'

/** Where a kind may stand and what it holds. `at` is the selected node. */
export interface Placement {
  /** The one that holds the main sequence, or the one that stands where a node must have a child. */
  role?: 'main' | 'placeholder'
  /** It stands at the top level, and nowhere else. */
  isTop?: boolean
  /** No other node is moved up past it. */
  isBarrier?: boolean
  /** The only kinds in which it stands. */
  within?: string[]

  /** It is never without a child: a placeholder stands in. */
  holds?: 'steps'
  /** What stands in for its last child in place of a placeholder. */
  standIn?: string
  /** The only kinds that it holds. */
  children?: string[]
  /** While it is selected, a new node becomes its first child and doesn't follow it. */
  takesSteps?: boolean
  /** Its children are neither moved, copied, deleted nor suppressed. */
  locksChildren?: boolean
  /** Its part in a chain of branches, which is moved, copied and deleted as one with its first. */
  chain?: 'first' | 'middle' | 'last'
  forbids?: NodeAction[]
  /** Its named things stay in the box when it is deleted. */
  keepsNames?: boolean

  /** May it be added there? Always, if nothing is said. */
  isOffered?(at: Place): boolean
  /** While it is selected itself: the only kinds that may be added. */
  offersOnly?(at: Place): string[] | undefined
  /** Where a new one goes, if not by `commonSpot`. Nothing: it is refused. */
  spot?(at: Place): Spot | undefined
  /** While it is selected, a pasted one becomes the first child of these kinds. */
  isPastedInto?: string[]
}

/** Before the child with this index. No parent: at the top level. */
export interface Spot {
  parent?: Place
  index: number
}

export const after = ({ parent, index }: Place): Spot => ({ parent, index: index + 1 })
export const firstIn = (parent: Place): Spot => ({ parent, index: 0 })

/** Is it of one of these kinds? */
export const is = (at: Place | undefined, ...types: string[]) =>
  !!at && types.includes(at.node.labelName)
export const isBelow = (at: Place, type: string) => ancestorsOf(at).some((one) => is(one, type))

export const commonSpot = (at: Place) => (placementOf(at.node).takesSteps ? firstIn(at) : after(at))

const partOf = (node?: ProgramNode) => node && placementOf(node).chain

/** The node with the branches that follow it, up to the last one or the next chain. Other nodes are passed over. */
export function branchesFrom({ node, siblings, index }: Place) {
  const branches = [node]
  for (const next of siblings.slice(index + 1)) {
    if (partOf(next) === 'first' || partOf(branches.at(-1)) === 'last') break
    if (partOf(next)) branches.push(next)
  }
  return branches
}

/** What is moved, copied and deleted with it. */
export const unitAt = (at: Place) => (partOf(at.node) === 'first' ? branchesFrom(at) : [at.node])

const isBranch = (part: Placement['chain']) => part === 'middle' || part === 'last'

/** A branch that doesn't follow the one before it. What is suppressed may stand between them. */
export function isParted(siblings: readonly ProgramNode[], index: number) {
  if (!isBranch(partOf(siblings[index]))) return false
  const before = siblings.slice(0, index).findLast((node) => partOf(node) || !node.disabled)
  return !partOf(before) || partOf(before) === 'last'
}

/** Where a new node of a kind goes. Nothing comes between the branches of a chain. */
export function spotFor({ place = {} }: Kind, at: Place) {
  const part = partOf(at.node)
  const isChained = part && part !== 'last' && isBranch(partOf(at.siblings[at.index + 1]))
  if (isChained && !isBranch(place.chain)) return firstIn(at)
  if (place.spot) return place.spot(at)
  return place.isTop ? after(at) : commonSpot(at)
}

/** May such a node stand there at all? */
export function fits(type: string, place: Placement, { parent }: Spot) {
  if (!parent || place.isTop) return !parent && !!place.isTop
  const { children } = placementOf(parent.node)
  if (place.role === 'placeholder') return !!placementOf(parent.node).holds
  return (!children || children.includes(type)) && (!place.within || is(parent, ...place.within))
}

/** Is its tile enabled? A kind may be offered and then find no spot. */
export function isOffered(kind: Kind, at: Place) {
  const { place = {}, type } = kind
  const only = placementOf(at.node).offersOnly?.(at)
  if (only && !only.includes(type.document)) return false
  if (place.isOffered && !place.isOffered(at)) return false
  const spot = spotFor(kind, at)
  return !spot || fits(type.document, place, spot)
}

/** Where a copied node goes: after the selected one, or where a new one would if it can't stand there. */
export function pasteSpot(copied: ProgramNode, kind: Kind | undefined, at: Place) {
  if (kind?.tile && !isOffered(kind, at)) return
  const place = placementOf(copied)
  const isInto = !place.isTop && (!at.parent || is(at, ...(place.isPastedInto ?? [])))
  const spots = [isInto ? firstIn(at) : after(at), kind && spotFor(kind, at)]
  return spots.find((spot) => spot && fits(copied.labelName, place, spot))
}

/** The node's siblings after it has been moved by one, if it can be. */
export function movedSiblings(at: Place, direction: 'up' | 'down') {
  const unit = unitAt(at)
  const others = at.siblings.filter((node) => !unit.includes(node))
  const passed = others[direction === 'up' ? at.index - 1 : at.index]
  if (!passed || (direction === 'up' && placementOf(passed).isBarrier)) return
  return others.toSpliced(at.index + (direction === 'up' ? -1 : 1), 0, ...unit)
}

export const isLocked = ({ parent }: Place) => !!parent && !!placementOf(parent.node).locksChildren
