import type { ProgramNode } from '@/shared/program/vuro-program'
import type { Customization } from '@/shared/robot/machine'
import type { Gate } from '@/shared/versions/gates'
import type { Kind } from './kind'
import type { Placement } from './placement'
import type { Side } from './world'

const byType: Record<Side, Map<string, Kind>> = { tree: new Map(), document: new Map() }

/** Page and box each find the records, and hand them in before they use the model. */
export function addKinds(kinds: Iterable<Kind>) {
  for (const kind of kinds) {
    byType.tree.set(kind.type.tree, kind)
    byType.document.set(kind.type.document, kind)
  }
}

export const allKinds = () => [...byType.document.values()]

export const kindNamed = (type: string, side: Side = 'document') => byType[side].get(type)

/** Nothing for a kind that this version doesn't know: such a node is kept as it is. */
export const kindOf = (node: ProgramNode) => byType.document.get(node.labelName)

const ANYWHERE: Placement = {}
export const placementOf = (node: ProgramNode) => kindOf(node)?.place ?? ANYWHERE

export const kindInRole = (role: Placement['role']) =>
  allKinds().find(({ place }) => place?.role === role)!

/** The kinds that the palette shows, in the order of their tiles. */
export function kindsWithTiles(
  side: Side,
  has: (gate: Gate) => boolean,
  customization: Partial<Customization> = {},
) {
  const isShown = ({ tile }: Kind) => {
    const gate = tile?.gate?.[side]
    if (tile?.plugIn && !customization[tile.plugIn]) return false
    return !!tile && gate !== false && (!gate || has(gate))
  }
  return allKinds()
    .filter(isShown)
    .sort((a, b) => a.tile!.order - b.tile!.order)
}
