/*
 * Builds the short texts shown beside a seam node, chosen by what the node carries: the craft of a
 * welded way, a multi-pass set, laser reference lines or offset points.
 */
import { craftLines } from '../crafts/summary'
import type { EditSeamNode, PointRef } from '../seams/edited'

/** An id that no point has shows as nothing. */
export const pointNames = (ids: string[], points: PointRef[]) =>
  ids.map((id) => points.find((point) => point.id === id)?.name ?? '').join('，')

/** The lines beside a node in the list. `isWelded`: the way to it is. */
export function summaryOf(node: EditSeamNode, isWelded: boolean, laserPoints: PointRef[]) {
  const { weldParam, mpLayerParam, mpProps, intersection_ref_lines: lines, offset_ref_pts } = node
  if (isWelded) return weldParam?.name ? craftLines(weldParam) : []
  if (mpLayerParam?.name && mpProps) {
    // With all three flags false this reads V abc origin.
    const ways = [
      mpProps.mp_is_h_plane ? 'H' : 'V',
      mpProps.mp_is_return_mode ? 'cba' : 'abc',
      mpProps.mp_is_auto_optimize ? 'optimize' : 'origin',
    ]
    return [`${mpProps.mp_is_auto_mode ? 'Auto' : 'Teach'} ${mpLayerParam.name}`, ways.join(' ')]
  }
  if (lines) {
    // The index comes from map below, so ref_line1 is shown as line1, followed by its point names
    // in brackets.
    const line = (ids: string[], index: number) =>
      `line${index + 1}: [${pointNames(ids, laserPoints)}]`
    return [lines.ref_line1, lines.ref_line2].map(line)
  }
  if (!offset_ref_pts) return []
  return (['ref_pt1', 'ref_pt2'] as const).map(
    (key) => `${key}: ${offset_ref_pts[key]?.name ?? ''}`,
  )
}
