export type PaletteCategory = 'Basic' | 'Advanced' | 'Intelligence'

interface KindRow {
  /** The kind's `node_type` in a stored seam. */
  stored: string
  /** The `node_type` that older documents have. */
  oldStored?: string
  /** The kind's text, behind "weldingNameSpace.". */
  label: string
  /** Not set: the kind has no button, and comes only with a stored seam. */
  category?: PaletteCategory
  isWeld?: boolean
  /** `stretch`: each point after the first ends a segment. `arc`: three points. Else it is a path by itself. */
  path?: 'stretch' | 'arc'
  /** The pair of marks of which the kind is one. */
  opens?: Block
  closes?: Block
  /** The set of laser values that a node stores. */
  laser?: 'short' | 'long'
  /** The node finds a point that later nodes can go to. */
  findsPoint?: boolean
}

export type Block = 'multiPass' | 'seeking' | 'tracking'

const ROWS = {
  avoid: { stored: 'AirMoveNode', label: 'AirMove', category: 'Basic' },
  line: { stored: 'LineNode', label: 'Line', category: 'Basic', isWeld: true, path: 'stretch' },
  moveP: { stored: 'MovepNode', label: 'MoveP', category: 'Basic', isWeld: true, path: 'stretch' },
  arc: { stored: 'ArcNode', label: 'Arc', category: 'Basic', isWeld: true, path: 'arc' },
  mpStart: {
    stored: 'MultiLayerStartup',
    label: 'MpStart',
    category: 'Advanced',
    opens: 'multiPass',
  },
  mpEnd: { stored: 'MultiLayerClosure', label: 'MpEnd', category: 'Advanced', closes: 'multiPass' },
  seek: {
    stored: 'LaserSeek',
    label: 'LaserSeek',
    category: 'Intelligence',
    laser: 'short',
    findsPoint: true,
  },
  exploreStart: {
    stored: 'LaserUntilStart',
    label: 'LaserUntilStart',
    category: 'Intelligence',
    opens: 'seeking',
    laser: 'short',
  },
  exploreEnd: {
    stored: 'LaserUntilEnd',
    label: 'LaserUntilEnd',
    category: 'Intelligence',
    closes: 'seeking',
    laser: 'short',
    findsPoint: true,
  },
  trackStart: {
    stored: 'LaserTrackStart',
    label: 'LaserTrackStart',
    category: 'Intelligence',
    isWeld: true,
    opens: 'tracking',
    laser: 'long',
  },
  trackEnd: {
    stored: 'LaserTrackEnd',
    label: 'LaserTrackEnd',
    category: 'Intelligence',
    isWeld: true,
    closes: 'tracking',
    laser: 'long',
  },
  spot: { stored: 'TackWeldNode', oldStored: 'spotWeldNode', label: 'TackWeld', isWeld: true },
  intersectionNode: { stored: 'IntersectionNode', label: 'IntersectionNode' },
  offsetNode: { stored: 'OffsetNode', label: 'OffsetNode' },
} satisfies Record<string, KindRow>

export type SeamNodeKind = keyof typeof ROWS

/** The kinds of node of which a seam is made, in the order of the palette. */
export const SEAM_NODE_KINDS: Record<SeamNodeKind, KindRow> = ROWS

const KINDS = Object.keys(ROWS) as SeamNodeKind[]

export const PALETTE_KINDS = KINDS.filter((kind) => SEAM_NODE_KINDS[kind].category)

const BY_STORED = new Map(
  KINDS.flatMap((kind) => {
    const { stored, oldStored = stored } = SEAM_NODE_KINDS[kind]
    return [[stored, kind] as const, [oldStored, kind] as const]
  }),
)

/** Nothing for a `node_type` that isn't ours. */
export const kindOfStored = (nodeType: string) => BY_STORED.get(nodeType)

type OfKind = { nodeType: SeamNodeKind }

export const rowOf = (node: OfKind) => SEAM_NODE_KINDS[node.nodeType]
export const isWeldNode = (node?: OfKind) => !!node && !!rowOf(node).isWeld
/** A straight line or a boxing. */
export const isStretch = (node?: OfKind) => !!node && rowOf(node).path === 'stretch'
