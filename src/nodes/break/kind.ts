/*
 * Declares one node for both break and continue; keywordType alone tells them apart, in the title
 * and in the script.
 */
import { int32 } from '@/program/model/fields'
import { kind } from '@/program/model/kind'
import { commonSpot, firstIn, isBelow, isOfKind } from '@/program/model/placement'

export default kind({
  type: { tree: 'BreakNode', document: 'Break' },
  icon: 'break',
  tile: { tab: 'advanced', order: 5, label: 'Break' },
  fields: {
    keywordType: int32(0), // 0: break, 1: continue
  },
  place: {
    isOffered: (at) => isOfKind(at, 'Loop', 'Break') || isBelow(at, 'Loop'),
    // On a Loop it goes inside as the first step, not beside the Loop.
    spot: (at) => (isOfKind(at, 'Loop') ? firstIn(at) : commonSpot(at)),
  },
  title: (v, { t }) => t(v.keywordType ? 'node.Continue' : 'node.Break'),
})
