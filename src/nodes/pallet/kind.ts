/*
 * Describes the pallet node: its fields, what it still lacks, and what follows when it is named,
 * changed, taught, pasted or deleted. The hooks pass the draft on to the follow functions, which
 * make their further changes in that same draft. Keys that hold a pallet's name can't be listed as
 * fields, so their field is worked out from the key.
 */
import { int32, named, nameOf, type Field } from '@/program/model/fields'
import { kind } from '@/program/model/kind'
import { childrenOf } from '@/program/model/outline'
import type { Known } from '@/program/model/world'
import { neededCorners } from './corners'
import {
  followCorners,
  followDelete,
  followPaste,
  keyFor,
  shareSettings,
  takePallet,
  takeReferencePoint,
} from './follow'

// The box makes the corners with the pallet.
const corner = (letter: string) =>
  named('waypoint', { isMadeLater: true, dataKey: () => `Waypoint_cornerPoint${letter}_data` })

/** A counter's key is made of the pallet's name, also when the variable was renamed. */
function fieldOfKey(key: string): Field | undefined {
  // `Variable_P1_layer` gives the name `P1` and the end `_layer`. The name is matched lazily, or
  // it would swallow the ending. A key of another form leaves the name undefined.
  const [, name, end] = /^Variable_(.+?)(_cnt|_layer)?$/s.exec(key) ?? []
  const options = { key, only: 'document' } as const
  if (!name) return undefined
  // Without an ending the key belongs to a reference point, not to a counter.
  if (!end) return nameOf('feature', { ...options, about: { sort: 'feature', name, keyFor } })
  // The ending is put back after a new name: for pallet `P2` the key becomes `Variable_P2_layer`.
  const about = { sort: 'pallet' as const, name, keyFor: (other: string) => keyFor(other + end) }
  return named('variable', { ...options, about })
}

/** A correction is a variable of the program, or one that the box lists by itself. */
const isLost = (correction: string, { can, has }: Known) =>
  !!correction &&
  can?.('palletCorrection') !== false &&
  has('variable', correction) === false &&
  has('correction', correction) === false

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
    reference_feature_name: named('referencePoint', {
      isLate: true,
      isMadeLater: true,
      liesAt: 'cornerPointA',
    }),
  },
  moreFields: {
    ofKey(key) {
      const field = fieldOfKey(key)
      return field && [key, field]
    },
    ofName: fieldOfKey,
  },
  title: (v) => v.pallet_name,
  missing(v, known, node) {
    // With 1 row and 3 columns only A and D are asked for, but all four if the box answers false.
    // No answer counts as a yes, by the parameter's default.
    const corners = neededCorners(v, known.can?.('palletLines'))
    // A named corner is reported only when it is known to be untaught; an unknown state passes.
    return [
      ...corners.filter((name) => !v[name] || known.isTaught(v[name]) === false),
      ...(isLost(v.offset_correction, known) ? ['offset_correction' as const] : []),
      ...(childrenOf(node).length ? [] : ['children' as const]),
    ]
  },
  afterNaming: (draft, { id }, made, field) =>
    field === 'pallet_name' ? takePallet(draft, id, made) : takeReferencePoint(draft, id, made),
  afterChange(draft, { id }, changed) {
    // The settings are shared first. Then the corners are looked at again, since a change from 2
    // rows to 1 drops B and C and may leave the taught ones sufficient.
    shareSettings(draft, id, changed)
    followCorners(draft, id)
  },
  afterTeaching: (draft, { id }) => followCorners(draft, id),
  onDelete: (draft, { node }) => followDelete(draft, node),
  onPaste: (draft, { id }) => followPaste(draft, id),
})
