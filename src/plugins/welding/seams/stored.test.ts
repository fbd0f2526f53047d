/*
 * Checks the way of a seam between the editor, the program file and the controller. Sketched seams
 * are converted to the stored form, sent through JSON as a file would do, and converted back. The
 * configuration is then read from its parallel vectors, and stored seams are bound to a catalogue
 * of crafts and multi-pass sets. Binding is tested for identity as well as for content: a seam
 * that needs no change must come back as the same object.
 */
import { describe, expect, test } from 'vitest'
import { CATALOGUE, PLAIN, sketchSeam, WEAVING } from '@test/helpers/seams'
import { isJobComplete, transformDataToPro, transformProToData } from './config'
import { transformSchemaToBackend, transformSchemaToFrontend } from './convert'
import type { EditSeam } from './edited'
import { errorOf } from './faults'
import { resolveEdited, resolveStored } from './resolve'
import type { WeldSeam } from './stored'

/**
 * Drops keys that are undefined and shares no object with the original, so a test can't pass by a
 * leftover reference.
 */
const throughFile = <T>(value: T): T => JSON.parse(JSON.stringify(value))
const stored = (kinds: string, own?: Partial<EditSeam>) =>
  throughFile(transformSchemaToBackend(sketchSeam(kinds, own)))

describe('conversions', () => {
  // Sixteen nodes, whose indices the tests rely on: the seek at 0 and the `exploreEnd` at 4 find
  // P1 and P2, the intersection is 14 and the offset 15.
  function everyKind() {
    const seam = sketchSeam(
      'seek trackStart trackEnd exploreStart exploreEnd line moveP spot arc arc arc ' +
        'mpStart avoid mpEnd intersectionNode offsetNode',
    )
    const { nodes } = seam
    const [first, second] = [nodes[0].laserTargetNode!, nodes[4].laserTargetNode!]
    const [crossing, corner] = [
      { id: 'x', name: 'X' },
      { id: 'corner', name: 'Corner' },
    ]
    // The filter type is not among the values that a seek stores, so it must be gone after the
    // conversion.
    nodes[0].laserParam = { laser_channel: 3, laser_seek_holdtime: 1001, laser_filter_type: 2 }
    nodes[1].useLaserTargetNode = nodes[2].useLaserTargetNode = first
    nodes[5].useLaserTargetNode = second
    Object.assign(nodes[14], {
      intersectionTargetNode: crossing,
      intersectionTargetGlobalNode: corner,
      intersection_ref_lines: { ref_line1: [first.id], ref_line2: [second.id] },
    })
    nodes[15].offset_ref_pts = { ref_pt1: crossing, ref_pt2: corner }
    return seam
  }

  test('the controller gets points by id, and laser values in its own units', () => {
    const { nodes, laser_points_db: points } = transformSchemaToBackend(everyKind())
    // The ids are looked up in the seam's own table of points, which also proves that each of them
    // is listed there.
    const named = nodes.map((node) =>
      node.laser_point_ids!.map(([type, id]) => `${type} ${points[id].name}`),
    )

    expect(named[0]).toEqual(['Laser_Target_Point P1', 'Laser_Photo_Point P1'])
    expect(nodes[2].laser_point_ids).toEqual(nodes[0].laser_point_ids)
    expect(named[5]).toEqual(['Laser_Target_Point P2'])
    expect(named[14]).toEqual([
      'Intersection_OutPut_Point X',
      'Intersection_OutPut_Global_Point Corner',
    ])
    expect(nodes[15]).toMatchObject({
      line_no: 16,
      offset_ref_pts: { ref_pt1: 'x', ref_pt2: 'corner' },
    })
    // 1001 ms become 1.001 s. The speeds of the tracking node weren't set here; they go out in
    // m/s.
    expect(nodes[0].laser_param).toEqual({ laser_channel: 3, laser_seek_holdtime: 1.001 })
    expect(nodes[2].laser_param).toEqual({ laser_until_speed: 0.015, laser_pretrack_speed: 0.008 })
  })

  test('every kind comes back from a file as it was', () => {
    const seam = everyKind()
    const loaded = transformSchemaToFrontend(throughFile(transformSchemaToBackend(seam)))
    // Ids needn't survive loading, and the laser values lose the filter type on the way, so both
    // are left out of the comparison. The laser values of the seek are checked on their own below.
    const plain = ({ nodes, ...rest }: EditSeam) => ({
      ...rest,
      nodes: nodes.map((node) => ({ ...node, id: '', arcPathId: '', laserParam: undefined })),
    })
    expect(plain(loaded)).toEqual(plain(seam))
    // Multiplying 1.001 by 1000 gives 1000.9999999999999 in floating point, so the way back has to
    // round to reach 1001.
    expect(loaded.nodes[0].laserParam).toEqual({ laser_channel: 3, laser_seek_holdtime: 1001 })
  })

  test('arc points in a row load as arcs of three', () => {
    const { nodes } = transformSchemaToFrontend(stored('arc arc arc arc arc arc arc'))
    expect(nodes.map(({ pathIndex }) => pathIndex)).toEqual([0, 1, 2, 0, 1, 2, 0])
    // Seven points make two full arcs and the beginning of a third, hence three path ids.
    expect(new Set(nodes.map(({ arcPathId }) => arcPathId)).size).toBe(3)
  })

  test('an older document is read, and written in the present layout', () => {
    const seam = stored('seek spot')
    const [seek, spot] = seam.nodes
    // The undefined values take the present keys out of play, so only the old ones can supply the
    // craft and the points. The craft is known by its name alone.
    Object.assign(spot, {
      node_type: 'spotWeldNode',
      laser_ids: seek.laser_point_ids!.slice(0, 1),
      weld_parameter: { name: WEAVING.name },
      laser_point_ids: undefined,
      craft_param: undefined,
    })
    const resolved = resolveStored(seam, CATALOGUE)
    // Binding moves the craft to the present key, with all its values from the catalogue. The old
    // key must not stay beside it.
    expect(resolved.nodes[1]).not.toHaveProperty('weld_parameter')
    expect(transformSchemaToBackend(transformSchemaToFrontend(resolved)).nodes[1]).toMatchObject({
      node_type: 'TackWeldNode',
      craft_param: WEAVING,
      laser_point_ids: spot.laser_ids,
    })
  })
})

describe('the configuration', () => {
  test('order and selection are those of its vectors, whatever the names are', () => {
    // An object lists a key like "2" before all others, and `__proto__` is special on plain
    // objects, so neither order nor lookup may lean on ordinary object keys.
    const seams = ['2', '__proto__', 'a "b"'].map((name) => stored('avoid', { name }))
    const projects = ` ${transformDataToPro(seams).projects}` // not the text that was just made
    const project_names = ['a "b"', 'constructor', '__proto__', '2']
    // Selection goes by the place in `project_names`. 'constructor' has no project and is left
    // out, but still uses up the second flag; '2' is beyond the end of the flags and counts as not
    // selected.
    const read = transformProToData({
      projects,
      project_names,
      project_selected: [false, true, true],
    })
    expect(read.map(({ name, isChecked }) => `${name} ${isChecked}`)).toEqual([
      'a "b" false',
      '__proto__ true',
      '2 false',
    ])
    expect(transformProToData({ projects: '{"2":', project_names, project_selected: [] })).toEqual(
      [],
    )
  })

  test('a job is complete when something is selected and all of that can be welded', () => {
    const good = stored('line line')
    const foreign = { ...good, nodes: [{ ...good.nodes[0], node_type: 'PlasmaNode' }] }
    const unselected = (seam: WeldSeam) => ({ ...seam, isChecked: false })
    // In turn: an unknown node in an unselected seam does no harm, then no seams, nothing
    // selected, an unknown node in a selected seam, and a selected seam in error.
    const jobs = [
      [good, unselected(foreign)],
      [],
      [unselected(good)],
      [good, foreign],
      [{ ...good, isError: true }],
    ]
    expect(jobs.map(isJobComplete)).toEqual([true, false, false, false, false])
    // A node of unknown kind still loads, and its fault is told at the node.
    expect(errorOf(transformSchemaToFrontend(foreign).nodes[0], 0)).toMatch(/does not match/)
  })
})

describe('resolve', () => {
  const KINDS = 'line line mpStart avoid mpEnd'
  const bound = throughFile(resolveStored(stored(KINDS), CATALOGUE))
  const withCrafts = (...crafts: (typeof PLAIN)[]) => ({ ...CATALOGUE, crafts })

  test('what is bound already stays the same object', () => {
    expect(
      bound.nodes[2].multi_channel!.layers_parameter!.channel_parameter[1].craft_param,
    ).toEqual(WEAVING)
    expect(resolveStored(bound, CATALOGUE)).toBe(bound)
  })

  test('so does a seam whose keys another writer has put in another order', () => {
    // The reviver turns round the keys of plain objects only; arrays keep their order, which has a
    // meaning.
    const turned = JSON.parse(JSON.stringify(bound), (_, value) =>
      value?.constructor === Object ? Object.fromEntries(Object.entries(value).reverse()) : value,
    )
    expect(resolveStored(turned, CATALOGUE)).toBe(turned)
  })

  test('a craft is followed by its uuid first, then by its name', () => {
    const [renamed, namesake] = [
      { ...PLAIN, name: 'New' },
      { ...PLAIN, uuid: 'other' },
    ]
    const craftIn = (...crafts: (typeof PLAIN)[]) =>
      resolveStored(bound, withCrafts(...crafts)).nodes[1].craft_param
    // The renamed craft stands second and still wins, as it has the uuid. The namesake is taken
    // only when no uuid fits.
    expect([craftIn(namesake, renamed), craftIn(namesake)]).toEqual([renamed, namesake])
  })

  // Node 1 is welded with PLAIN and a pass of node 2 with WEAVING, so each catalogue lacks just
  // what the node at the given index needs.
  test.each([
    ['a craft', withCrafts(WEAVING), 1, /No2 .*Skill param not exist/],
    ['the craft of a pass', withCrafts(PLAIN), 2, /No3 .*Mp skill param not exist/],
    ['a set', { ...CATALOGUE, sets: [] }, 2, /No3 .*Mp param not exist/],
  ])('without %s a seam is in error until that is back', (_, catalogue, index, text) => {
    const lost = resolveStored(bound, catalogue)
    const edited = resolveEdited(sketchSeam(KINDS), catalogue)
    expect([lost.isError, lost.nodes[index].errorMsg]).toEqual([true, expect.stringMatching(text)])
    expect(errorOf(edited.nodes[index], index)).toBe(lost.nodes[index].errorMsg)
    // Binding a lost seam again changes nothing, so repeated runs settle.
    expect(resolveStored(lost, catalogue)).toBe(lost)

    const back = resolveStored(lost, CATALOGUE)
    // The search covers the whole seam, since a mark left at any depth would keep a craft looking
    // lost.
    expect([back.isError, JSON.stringify(back).match(/deleted/i)]).toEqual([false, null])
  })

  test.each(['Custom Skill', '自定义工艺'])('"%s" keeps its own values', (name) => {
    const custom = { ...WEAVING, name, uuid: '' }
    const seam = { ...bound, nodes: [{ ...bound.nodes[0], craft_param: custom }] }
    // Such a craft isn't in the catalogue, yet it is neither marked as lost nor replaced.
    expect(resolveStored(seam, CATALOGUE)).toBe(seam)
  })
})
