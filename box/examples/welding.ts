/*
 * Builds the example jobs for welding as seams, which are ordered lists of nodes at taught places
 * in metres. Functions make the seams, so each call of weldingExamples builds them anew. In the
 * laser seams, one node names a target that it finds and later nodes refer to that target, so
 * finding has to come before use.
 */
import { FIRST_MP_PROPS, multiPassPoint } from '@/plugins/welding/seams/edited'
import { TABLE_CORNER } from '../subjects/welding/cell/reference-points'
import { FACTORY_CRAFTS, FACTORY_SETS } from '../subjects/welding/records/factory'
import { setRecord } from '../subjects/welding/records/sets'
import { filesOf } from './build'
import { at, jobOf, seamOf, STITCHING, taughtAt, WEAVING, type Place } from './build-jobs'

// The laser's seams lie on the joint of the workpiece: along Y at X = 0.45, and from Y = 0.15 on along X.

const ABOVE: Place = [0.45, -0.15, 0.3]
/**
 * A turn of -90° brings the sensor's look ahead from +Y to +X: P3, taught at X = 0.44, looks at X
 * = 0.5.
 */
const ALONG_X = -Math.PI / 2
/**
 * Stands 100 mm above (0.45, -0.15, 0.2), where several of the seams begin.
 */
const away = () => at('avoid', ABOVE)

/**
 * The arc repeats the line's last place as its start, so the two join. Its three places lie 30 mm
 * from (0.48, -0.05), which makes a half circle.
 */
const lineAndArc = () =>
  seamOf('Line and arc', [
    away(),
    at('line', [0.45, -0.15, 0.2]),
    at('line', [0.45, -0.05, 0.2]),
    at('arc', [0.45, -0.05, 0.2]),
    at('arc', [0.48, -0.02, 0.2]),
    at('arc', [0.51, -0.05, 0.2]),
    away(),
  ])

const boxing = () =>
  seamOf('Boxing', [
    at('spot', [0.55, -0.15, 0.2]),
    at('spot', [0.55, -0.1, 0.2]),
    at('line', [0.55, -0.15, 0.2], { weldParam: WEAVING }),
    at('moveP', [0.55, -0.1, 0.2], { weldParam: WEAVING }),
    at('line', [0.58, -0.1, 0.2], { weldParam: WEAVING }),
    away(),
  ])

const stitches = () =>
  seamOf('Stitches', [
    at('line', [0.4, -0.15, 0.2], { weldParam: STITCHING }),
    at('line', [0.4, 0, 0.2], { weldParam: STITCHING }),
    away(),
  ])

/**
 * The nodes mpStart and mpEnd enclose the path, and mpStart carries the layers. The O point is the
 * start of the line, and the P point lies 30 mm beside it along X.
 */
const threePasses = () =>
  seamOf('Three passes', [
    at('mpStart', ABOVE, {
      mpLayerParam: setRecord(FACTORY_SETS[0], FACTORY_CRAFTS),
      mpProps: {
        ...FIRST_MP_PROPS,
        mp_o_point: multiPassPoint('O_Point', taughtAt([0.45, -0.15, 0.2])),
        mp_p_point: multiPassPoint('P_Point', taughtAt([0.48, -0.15, 0.2])),
      },
    }),
    away(),
    at('line', [0.45, -0.15, 0.2]),
    at('line', [0.45, -0.07, 0.2]),
    away(),
    at('mpEnd', ABOVE),
  ])

const laserParam = {
  laser_channel: 1,
  laser_seek_holdtime: 100,
  laser_seek_wait_time: 200,
  laser_track_compensation_period: 10,
  laser_until_speed: 20,
  laser_pretrack_speed: 10,
  laser_filter_type: 1,
  laser_filter_window_size: 5,
  laser_tcp_cache_size: 100,
  laser_match_pose_offset_time: 0,
}
/**
 * Gives { id: 'p1', name: 'P1' } and so on. Laser nodes refer to the whole object, the
 * intersection's lines to the id alone.
 */
const [P1, P2, P3, P4] = [1, 2, 3, 4].map((number) => ({ id: `p${number}`, name: `P${number}` }))
/**
 * The intersection node makes this target from the lines P1-P2 and P3-P4, and the offset node
 * after it takes it as its second reference point. With the look ahead, those lines cross at X =
 * 0.45, Y = 0.15.
 */
const CORNER = { id: 'corner', name: 'Corner' }

/** The sensor looks 60 mm ahead. */
const seek = (laserTargetNode: typeof P1, place: Place) =>
  at('seek', place, { laserParam, laserTargetNode })

/**
 * Each seek stands 60 mm behind the place it is for: P1 is sought from Y = -0.21 for the line's
 * start at -0.15, and P2 from -0.11 for the end at -0.05.
 */
const seekFirst = () =>
  seamOf('Seek first', [
    seek(P1, [0.45, -0.21, 0.24]),
    seek(P2, [0.45, -0.11, 0.24]),
    at('line', [0.45, -0.15, 0.2], { useLaserTargetNode: P1 }),
    at('line', [0.45, -0.05, 0.2], { useLaserTargetNode: P2 }),
    away(),
  ])

/**
 * The search yields P1 at its end, and both tracking nodes use it. The taught end of the track
 * lies at X = 0.454, 4 mm off the joint.
 */
const searchAndTrack = () =>
  seamOf('Search and track', [
    at('exploreStart', [0.45, -0.29, 0.24], { laserParam }),
    at('exploreEnd', [0.45, -0.22, 0.24], { laserParam, laserTargetNode: P1 }),
    at('trackStart', [0.45, -0.2, 0.2], { laserParam, useLaserTargetNode: P1 }),
    at('trackEnd', [0.454, -0.05, 0.2], { laserParam, useLaserTargetNode: P1 }),
    away(),
  ])

/** A seam whose line is taught as if the joint's corner lay at the table's. */
const fromCorner = () =>
  seamOf('From the corner', [
    seek(P1, [0.45, -0.06, 0.24]),
    seek(P2, [0.45, 0.04, 0.24]),
    seek(P3, [0.44, 0.15, 0.24, ALONG_X]),
    seek(P4, [0.52, 0.15, 0.24, ALONG_X]),
    at('intersectionNode', ABOVE, {
      intersectionTargetNode: CORNER,
      intersection_ref_lines: { ref_line1: [P1.id, P2.id], ref_line2: [P3.id, P4.id] },
    }),
    at('offsetNode', ABOVE, {
      offset_ref_pts: {
        ref_pt1: { id: TABLE_CORNER.uuid, name: TABLE_CORNER.name },
        ref_pt2: CORNER,
      },
    }),
    at('line', [0.4, -0.2, 0.16]),
    at('line', [0.5, -0.2, 0.16]),
    at('avoid', [0.4, -0.2, 0.26]),
  ])

/** The jobs of a fresh welding box. Between them they use every kind of seam node. */
export const weldingExamples = () =>
  filesOf({
    '/welding/basic-seams.pro': [jobOf('Sim', lineAndArc(), boxing(), stitches())],
    '/welding/multi-pass.pro': [jobOf('Sim', threePasses())],
    '/welding/line-laser.pro': [jobOf('Sim', seekFirst(), searchAndTrack(), fromCorner())],
  })
