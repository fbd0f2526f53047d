/*
 * Checks the rules for editing a seam: which kinds of node may come next, what adding or removing
 * a node does to its neighbours, and which faults are reported. Seams are sketched from a string
 * of node kinds, one word per node, so positions in that string are the indices used below, from
 * 0. Each edit gives a seam that the next step takes up, so the edits of a test build on one
 * another.
 */
import { describe, expect, test } from 'vitest'
import { CATALOGUE, PLAIN, sketchSeam, WEAVING } from '@test/helpers/seams'
import { faultOfSeam, withStartsSettled } from './checks'
import { FIRST_MP_PROPS, multiPassPoint, type EditSeam, type EditSeamNode } from './edited'
import { kindsThatMayFollow } from './next-nodes'
import { nodesSharingCraft, withNodeAdded, withNodeRemoved, withNodesChanged } from './node-edits'
import { motionOf } from './resolve'

const changed = (seam: EditSeam, index: number, changes: Partial<EditSeamNode>) =>
  withNodesChanged(seam, [seam.nodes[index].id], changes)
const lifted = { shared_parameters: motionOf(CATALOGUE) }

describe('what may follow', () => {
  const FREE = 'avoid line moveP arc mpStart seek exploreStart'
  test.each([
    ['', FREE],
    ['avoid line', 'line moveP arc'],
    ['line moveP', FREE],
    ['arc arc', 'arc'],
    ['arc arc arc', FREE],
    ['seek', `${FREE} trackStart`],
    ['seek trackStart', 'trackEnd'],
    ['seek trackStart trackEnd line', 'line moveP arc'],
    ['exploreStart', 'exploreEnd'],
    ['exploreStart exploreEnd', `${FREE} trackStart`],
    ['avoid mpStart', 'avoid', 'avoid line moveP arc'],
    ['mpStart avoid', 'avoid line moveP arc mpEnd'],
    ['mpStart avoid line line', 'avoid line moveP arc', 'avoid line moveP arc mpEnd'],
    ['mpStart avoid mpEnd', FREE],
  ])('"%s"', (...[kinds, plain, withLift = plain]: string[]) => {
    // For the empty sketch the index is -1, which asks what may stand in front of everything. The
    // kinds are joined in the order they are given, so a change of order fails here too.
    const after = (seam: EditSeam) => kindsThatMayFollow(seam, seam.nodes.length - 1).join(' ')
    // Every row runs twice, without and with shared motion parameters. A third column is needed
    // only where these matter: after "avoid mpStart" only an air move may follow without them, but
    // welds as well with them.
    expect([after(sketchSeam(kinds)), after(sketchSeam(kinds, lifted))]).toEqual([plain, withLift])
  })

  test('nothing is put into a whole arc, but a gap in one is filled', () => {
    const whole = changed(sketchSeam('arc arc arc'), 0, { weldParam: WEAVING })
    expect(kindsThatMayFollow(whole, 0)).toEqual([])

    // Without its middle point the arc has a gap after index 0, so an arc point may go in there.
    const filled = withNodeAdded(withNodeRemoved(whole, 1), 0, 'arc', whole.nodes[1], {
      craft: PLAIN,
    })
    expect(filled.nodes.map(({ pathIndex }) => pathIndex)).toEqual([0, 1, 2])
    // The new point takes the craft its arc already has; the PLAIN that is offered for it is
    // passed over.
    expect(filled.nodes[1].weldParam).toBe(WEAVING)
  })
})

describe('points', () => {
  test('a new laser point counts on from the highest, wherever that stands', () => {
    const two = sketchSeam('seek seek')
    // Index -1 puts the node in front of the first. It becomes P3 although it stands before P1 and
    // P2, and the next one, put after P2, must become P4: counting on from its neighbour would
    // give a second P3.
    const inFront = withNodeAdded(two, -1, 'seek', two.nodes[0], {})
    const { nodes } = withNodeAdded(inFront, 2, 'exploreEnd', two.nodes[0], {})
    expect(nodes.map((node) => node.laserTargetNode!.name)).toEqual(['P3', 'P1', 'P2', 'P4'])
  })

  test('references go with the node that found their point; those to global points stay', () => {
    let seam = sketchSeam('seek seek line intersectionNode offsetNode')
    const [first, second] = seam.nodes.map((node) => node.laserTargetNode!)
    // The crossing becomes the point that node 3 finds. No node of the seam finds the corner, so
    // it stands for a global point.
    const [crossing, corner] = [
      { id: 'x', name: 'X' },
      { id: 'corner', name: 'Corner' },
    ]
    const lines = { ref_line1: [first.id, second.id], ref_line2: [first.id] }
    seam = changed(seam, 2, { useLaserTargetNode: first })
    seam = changed(seam, 3, { intersectionTargetNode: crossing, intersection_ref_lines: lines })
    seam = changed(seam, 4, { offset_ref_pts: { ref_pt1: crossing, ref_pt2: corner } })

    // The first seek takes its point along: the line loses its reference, `ref_line1` shrinks to
    // the second point, and `ref_line2` stays as an empty list.
    const [, line, intersection] = withNodeRemoved(seam, 0).nodes
    expect(line.useLaserTargetNode).toBeUndefined()
    expect(intersection.intersection_ref_lines).toEqual({ ref_line1: [second.id], ref_line2: [] })
    // With the intersection gone, the offset node moves up to index 3. It loses `ref_pt1`, the
    // crossing, and keeps the corner.
    expect(withNodeRemoved(seam, 3).nodes[3].offset_ref_pts).toEqual({ ref_pt2: corner })
  })
})

// The first two points of a line share a craft, as there is no weld before the second. A third
// point has its own. Arc points share by threes, so index 3 goes with 1 and 2 and not with the
// next arc.
test.each([
  ['avoid line line', 2, [1, 2]],
  ['avoid line line line', 3, [3]],
  ['line arc arc arc arc arc arc', 3, [1, 2, 3]],
])('in "%s" the craft of node %i is chosen for %j', (kinds, index, sharing) => {
  const { nodes } = sketchSeam(kinds)
  expect(nodesSharingCraft(nodes, index).map((node) => nodes.indexOf(node))).toEqual(sharing)
})

describe('Confirm', () => {
  // The changes go to node 0, so `kinds` has to begin with `mpStart`.
  const passes = (own: object, kinds = 'mpStart avoid line line avoid mpEnd') =>
    changed(sketchSeam(kinds), 0, { mpProps: { ...FIRST_MP_PROPS, ...own } })
  const taught = multiPassPoint('P_Point', sketchSeam('avoid').nodes[0])
  const auto = { mp_is_auto_mode: true }

  // Lets all tracking nodes use the point found by the node at index `finder`. That may also be a
  // node behind them, which is a fault.
  function tracking(kinds: string, finder: number) {
    const seam = sketchSeam(kinds)
    const ids = seam.nodes
      .filter(({ nodeType }) => nodeType.startsWith('track'))
      .map(({ id }) => id)
    return withNodesChanged(seam, ids, { useLaserTargetNode: seam.nodes[finder].laserTargetNode })
  }

  // A row without a pattern expects no fault. The numbers in the messages count from 1: in five
  // arc points the second arc begins at No4 and lacks its third point.
  test.each<[string, EditSeam, RegExp?]>([
    ['lines and arcs', sketchSeam('avoid line moveP arc arc arc arc arc arc avoid')],
    ['passes with found points', passes(auto)],
    ['tracking', tracking('seek trackStart trackEnd', 0)],
    ['a blank name', sketchSeam('avoid', { name: ' ' }), /name is required/],
    ['a taken name', sketchSeam('avoid', { name: 'Other' }), /exist/i],
    [
      'a lost craft',
      changed(sketchSeam('line line'), 1, { weldParam: { ...PLAIN, deleted: true } }),
      /No2 .*Skill param not exist/,
    ],
    ['no craft', changed(sketchSeam('arc arc arc'), 1, { weldParam: null }), /No2 .*No Welding/],
    ['a start that gets its craft', changed(sketchSeam('line line'), 0, { weldParam: null })],
    ['no set', changed(passes(auto), 0, { mpLayerParam: null }), /No1 .*No Mp Skill/],
    ['a line of one point', sketchSeam('avoid line'), /incomplete/i],
    ['the same before an air move', sketchSeam('line avoid'), /No2 .*match/],
    ['five points of arcs', sketchSeam('arc arc arc arc arc'), /No4 .*arc/i],
    ['an open block', passes(auto, 'mpStart avoid line line'), /incomplete/i],
    ['no O point', passes({ mp_p_point: taught }), /No1 .*O-Point/],
    ['no P point', passes({ mp_o_point: taught }), /No1 .*P-Point/],
    ['an end without its start', sketchSeam('mpEnd avoid'), /mp nodes/],
    ['a seeking without its start', sketchSeam('exploreEnd avoid'), /No1 .*match/],
    ['tracking of no point', sketchSeam('seek trackStart trackEnd'), /No2 .*laser/i],
    ['tracking of a later point', tracking('seek trackStart trackEnd seek', 3), /No2 .*laser/i],
    ['a bare intersection', sketchSeam('intersectionNode'), /No1 .*two/],
    ['a bare offset', sketchSeam('offsetNode'), /No1 .*two/],
  ])('%s', (...[, seam, fault]) => {
    // `fault &&` leaves undefined for a row without a pattern, so a sound seam must give exactly
    // that. 'Other' is the one name already taken.
    expect(faultOfSeam(seam, ['Other'])).toEqual(fault && expect.stringMatching(fault))
  })

  test('the start of a path takes the settings of its end', () => {
    let seam = changed(sketchSeam('line line line exploreStart exploreEnd'), 1, {
      weldParam: WEAVING,
    })
    seam = changed(seam, 4, { laserParam: { laser_until_speed: 40 } })
    const { nodes } = withStartsSettled(seam)
    // Only the first point of the run takes over a craft, that of the second. The third ends a
    // line of its own and keeps PLAIN.
    expect(nodes.slice(0, 3).map((node) => node.weldParam)).toEqual([WEAVING, WEAVING, PLAIN])
    expect(nodes[3].laserParam).toEqual({ laser_until_speed: 40 })
  })
})
