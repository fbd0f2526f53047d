import { isOwnFeature } from '@/shared/geometry/target'
import type { ProgramNode } from '@/shared/program/vuro-program'
import { kindOf } from './kinds'
import { keyOf, LIVE_WITH_NODE, spaceOf, type NamedSort, type Reference } from './named'
import { childrenOf, mapNodes } from './outline'
import { isStrayBranch } from './placement'
import { namesIn, thingsOf } from './references'
import { fieldsOf, valuesOf } from './values'
import type { Known, Side } from './world'

/** What is known within one program: its nodes bring variables and sub-programs of their own. */
export function knownIn(nodes: readonly ProgramNode[], known: Known): Known {
  let own: Map<string, Reference<NamedSort>> | undefined
  const sortOf = (thing: Reference) =>
    (own ??= new Map(thingsOf(nodes).map((one) => [keyOf(one), one]))).get(keyOf(thing))?.sort
  return {
    ...known,
    has(sort, name) {
      if (sort === 'markerFeature') return known.has('feature', name)
      if (sort === 'subProgram') return !!sortOf({ sort, name })
      if (sort === 'thread' || sort === 'pallet' || (sort === 'feature' && isOwnFeature(name)))
        return true
      const space = spaceOf(sort)
      if (sort !== 'feature' && space !== 'variable') return known.has(sort, name)
      // An assignment may name a variable of the installation, which can go.
      const made = sortOf({ sort, name })
      if (made && LIVE_WITH_NODE.includes(made)) return true
      // The counter of a Loop that was cut is kept for a paste.
      return !made && known.isBrought?.({ sort, name }) ? false : known.has(space, name)
    },
  }
}

const isJudged = (node: ProgramNode, side: Side) => {
  const kind = kindOf(node)
  return !!kind?.title && (kind.only ?? side) === side
}

/** The fields that keep a node from being complete. What isn't known counts as there. */
export function missingIn(node: ProgramNode, known: Known): string[] {
  const kind = kindOf(node)
  if (!kind?.needs && !kind?.missing) return []
  const values = valuesOf(node)
  const lacking = kind.needs?.(values).filter((name) => isLacking(node, name, known)) ?? []
  return [...lacking, ...(kind.missing?.(values, known, node) ?? [])]
}

function isLacking(node: ProgramNode, name: string, known: Known) {
  const field = fieldsOf(node)[name]
  const value = valuesOf(node)[name] as string | unknown[]
  if (!value.length) return true
  if (field.refers === 'waypoint') return known.isTaught(value as string) === false
  // The keyboard offers more signals and waypoints than the lists hold.
  const isChecked = ({ sort }: Reference) =>
    field.refers || sort === 'variable' || sort === 'feature'
  return namesIn(field, value)
    .filter(isChecked)
    .some((thing) => known.has(thing.sort, thing.name) === false)
}

const isOpen = (node: ProgramNode) => !node.hasDefined && !node.disabled

/** The program can run. */
export const isComplete = (nodes: readonly ProgramNode[]) => nodes.length > 0 && !nodes.some(isOpen)

/**
 * Gives every node its verdict: complete when nothing is missing in it or below it, suppressed nodes aside. Where
 * that depends on something not known yet, the stored verdict stays.
 */
export function judged(nodes: readonly ProgramNode[], outside: Known, side: Side) {
  const known = knownIn(nodes, outside)
  let isUnsure = false
  const noted = (answer?: boolean) => {
    isUnsure ||= answer === undefined
    return answer
  }
  const watched: Known = {
    ...known,
    has: (sort, name) => noted(known.has(sort, name)),
    isTaught: (name) => noted(known.isTaught(name)),
    isValid: (expression) => noted(known.isValid(expression)),
  }

  function verdictOn(node: ProgramNode) {
    if (kindOf(node)?.place?.role === 'placeholder' || childrenOf(node).some(isOpen)) return false
    if (!isJudged(node, side)) return !!node.hasDefined
    isUnsure = false
    return !missingIn(node, watched).length && (!isUnsure || !!node.hasDefined)
  }

  return mapNodes(nodes, (node, index, siblings) => {
    const hasDefined = !isStrayBranch(siblings, index) && verdictOn(node)
    return hasDefined === node.hasDefined ? node : { ...node, hasDefined }
  })
}
