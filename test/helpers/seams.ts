/*
 * Builds welding data without a page: a catalogue of crafts, and seams made node by node through
 * the same edit function. The catalogue's set and the defaults for new nodes share one record, so
 * a change to it shows in both.
 */
import type { Catalogue } from '@/plugins/welding/crafts/catalogue'
import type { EditSeam } from '@/plugins/welding/seams/edited'
import type { SeamNodeKind } from '@/plugins/welding/seams/kinds'
import { withNodeAdded } from '@/plugins/welding/seams/node-edits'
import { PLAIN, STITCHING, WEAVING } from '../../box/examples/build-jobs'
import { FACTORY_MOTION } from '../../box/subjects/welding/records/factory'

export { PLAIN, WEAVING }

const passes = [PLAIN, WEAVING].map(({ uuid, name }, index) => ({
  id: index + 1,
  enable: true,
  y: 0,
  z: 0,
  a: 0,
  b: 0,
  craft_param: { uuid, name },
}))
const set = { uuid: 'set', name: 'Two passes' }
const record = { ...set, transition_radius: 0.02, path_weldtype: 1, channel_parameter: passes }

const zeros = [0, 0, 0, 0, 0, 0]
const place = { q: zeros, tcp: zeros, tcp_pose: zeros, pose_offset: zeros }

/** The crafts of a fresh box, one set and one reference point. */
export const CATALOGUE: Required<Catalogue> = {
  crafts: [PLAIN, WEAVING, STITCHING],
  sets: [{ ...set, hasDefault: true, radius: 0.02, weld_type: 1, record }],
  motion: FACTORY_MOTION,
  referencePoints: [{ uuid: 'corner', name: 'Corner', type: 'Common', ...place }],
}

/** A seam as the palette would make it, whatever the rules say: `sketchSeam('avoid line line')`. */
export function sketchSeam(kinds: string, own: Partial<EditSeam> = {}) {
  // `own` comes last and so replaces these values, even the empty list of nodes.
  let seam: EditSeam = {
    name: 'Seam',
    isChecked: true,
    nodes: [],
    shared_parameters: null,
    globalPoints: CATALOGUE.referencePoints,
    ...own,
  }
  // "avoid line line" adds three nodes, after positions -1, 0 and 1; a string without words adds
  // none.
  for (const [index, kind] of (kinds.match(/\w+/g) ?? []).entries()) {
    // The index keeps the nodes apart: the third gets 0.02 as first joint angle and as y. Joints
    // and pose are set separately, not computed from each other.
    const at = {
      q: [index / 100, -0.3, 1.7, 0.4, 1.57, 0],
      tcpPose: [0.5, index / 100, 0.3, Math.PI, 0, 0],
      tcpOffset: zeros,
    }
    const laser = { laser_channel: 2, laser_until_speed: 15, laser_pretrack_speed: 8 }
    const defaults = { craft: PLAIN, passes: record, laser }
    seam = withNodeAdded(seam, index - 1, kind as SeamNodeKind, at, defaults)
  }
  return seam
}
