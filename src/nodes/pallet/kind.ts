import { int32, named, nameOf, text } from '@/program/model/fields'
import { kind } from '@/program/model/kind'
import { childrenOf } from '@/program/model/outline'
import { configOf } from '@/program/model/values'

const CORNERS = ['cornerPointA', 'cornerPointB', 'cornerPointC', 'cornerPointD'] as const

// The box makes the corners with the pallet.
const corner = (letter: string) =>
  named('waypoint', { isMadeLater: true, dataKey: () => `Waypoint_cornerPoint${letter}_data` })

export default kind({
  type: { tree: 'PalletNode', document: 'Pallet' },
  icon: 'pallet',
  tile: { tab: 'templates', order: 2, label: 'Pallet' },
  fields: {
    pallet_name: named('pallet'),
    cornerPointA: corner('A'),
    cornerPointB: corner('B'),
    cornerPointC: corner('C'),
    cornerPointD: corner('D'),
    column: int32(2),
    row: int32(2),
    layer: int32(1, { isLate: true }),
    height: int32(1, { isLate: true, first: ({ side }) => (side === 'tree' ? 1000 : 1) }), // mm, with a fraction
    offset_correction: nameOf('variable', { key: 'Feature_offset_correction' }),
    reference_feature_name: text('', { isLate: true }),
  },
  // Its counters and its reference point each have a key of their name.
  moreFields: {
    ofKey: (key) =>
      key.startsWith('Variable_')
        ? [key, nameOf('variable', { key, only: 'document' })]
        : undefined,
  },
  title: (v) => v.pallet_name,
  needs({ row, column }) {
    const isNeeded = {
      cornerPointA: true,
      cornerPointB: row > 1,
      cornerPointC: row > 1 && column > 1,
      cornerPointD: column > 1,
    }
    return CORNERS.filter((name) => isNeeded[name])
  },
  missing: (_, __, node) => (childrenOf(node).length ? [] : ['children']),
  afterNaming(draft, { id, node }, { name, wayPoints = [] }) {
    const counters = ['cnt', 'layer'].map((end) => [`Variable_${name}_${end}`, `${name}_${end}`])
    draft.patch(id, { config: { ...configOf(node), ...Object.fromEntries(counters) } })
    draft.store(id, Object.fromEntries(wayPoints.map((point, i) => [CORNERS[i], point.name])))
  },
})
