import { isSameFeature } from '@/shared/geometry/target'
import { newId, type ProgramNode } from '@/shared/program/vuro-program'
import { withCopy, type Draft } from './draft'
import type { Retaught } from './history'
import type { Kind } from './kind'
import { kindOf, placementOf } from './kinds'
import type { NamedSort } from './named'
import { everyNode, mapNodes, withChildren, type Place } from './outline'
import { movedSiblings, pasteSpot, spotFor, withItsBranches } from './placement'
import { usesOf } from './references'
import { fieldsOf, valuesOf } from './values'
import { waypointCopiesIn, featureAt, frameHolderOf, keepPlaces } from './waypoints'

// What the palette and the edit bar do to the selected node. Whether they may is for `focusState` to say first.

export function insert(draft: Draft, kind: Kind) {
  const spot = spotFor(kind, draft.at())
  if (!spot) return
  const node = draft.make(kind.type.document, kind.firstValues?.(spot))
  draft.put(spot, node)
  draft.selected = node.id
}

export function move(draft: Draft, direction: 'up' | 'down') {
  const at = draft.at()
  const siblings = movedSiblings(at, direction)
  if (siblings) draft.nodes = withChildren(at.parent, siblings)
}

export function remove(draft: Draft) {
  const at = draft.at()
  const gone = everyNode(withItsBranches(at)).map(({ id }) => draft.at(id))
  draft.remove(...withItsBranches(at).map(({ id }) => id))
  draft.keepsNames ||= !!placementOf(at.node).keepsNames
  for (const place of gone) kindOf(place.node)?.onDelete?.(draft, place)
}

/** Takes the node out. Its named things stay in the box, so that it can be pasted. */
export function cut(draft: Draft) {
  draft.keepsNames = true
  draft.remove(...withItsBranches(draft.at()).map(({ id }) => id))
}

/** `feature`: that of the Move from which the nodes were taken. `retaught`: the waypoints that were taught since. */
export function paste(
  draft: Draft,
  copied: readonly ProgramNode[],
  feature = '',
  retaught?: ReadonlyMap<string, Retaught>,
) {
  const spot = copied[0] && pasteSpot(copied[0], kindOf(copied[0]), draft.at())
  if (!spot) return
  // A waypoint of a copied chain may have been taught again since, and then deleted.
  const away = draft.world.side === 'document' && retaught ? [...retaught] : []
  const taught = new Map([
    ...away.map(([name, { waypoint }]) => [name, waypoint] as const),
    ...waypointCopiesIn(everyNode(draft.nodes)),
  ])
  const asTaught = (node: ProgramNode) =>
    usesOf(node).reduce((now, { name }) => withCopy(now, taught.get(name)), node)
  const copies = mapNodes(copied, (node) => ({ ...asTaught(node), id: newId() }))
  draft.put(spot, ...copies)
  draft.selected = copies[0].id
  draft.pasted = copies.map(({ id }) => id)
  const pasted = everyNode(copies)
  const move = frameHolderOf(draft.at())
  const isElsewhere = !isSameFeature(featureAt(draft.at()), feature)
  const isMoved = (at: Place) => isElsewhere && frameHolderOf(at)?.id === move?.id
  keepPlaces(draft, pasted, isMoved, (name) => (retaught ? retaught.get(name)?.nodes : []))
  for (const node of pasted) {
    for (const [field, { owns, refers }] of Object.entries(fieldsOf(node))) {
      const like = owns?.isNewOnPaste && (valuesOf(node)[field] as string)
      if (like && draft.isCopy(node, field))
        draft.want({ id: node.id, field, sort: refers as NamedSort, like })
    }
    kindOf(node)?.onPaste?.(draft, draft.at(node.id))
  }
}

/** Suppresses the node, or ends that. */
export function suppress(draft: Draft) {
  draft.patch(draft.selected, { disabled: !draft.at().node.disabled })
}

/** A file may have nodes without an id, or with one twice. The first keeps it. */
export function withOwnIds(nodes: readonly ProgramNode[]) {
  const all = everyNode(nodes)
  if (new Set(all.map(({ id }) => id).filter(Boolean)).size === all.length)
    return nodes as ProgramNode[]
  const seen = new Set<string>()
  const own = (node: ProgramNode): ProgramNode => {
    const id = node.id && !seen.has(node.id) ? node.id : newId()
    seen.add(id)
    return { ...node, id, ...(node.children && { children: node.children.map(own) }) }
  }
  return nodes.map(own)
}
