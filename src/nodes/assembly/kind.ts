/*
 * Describes the assembly node: its fields, its children, its title and what it still lacks.
 * `assembly_type` chooses between a hole search and a compliant insertion, and most other fields
 * serve just one of them. Choosing a process hands over to `setUpProcess`, which stores the keys
 * of that process and puts in the children it needs; `missing` asks the same rules later whether
 * the Direction is still there.
 */
import { bool, choice, float32, float64, int32, numbers, type Values } from '@/program/model/fields'
import { kind } from '@/program/model/kind'
import { perAxis } from '../common/motion'
import { lacksDirection, setUpProcess } from './rules'

// The paths of a search (spiral, wave) and of an insertion (adaptive, spiral, swing).
const ADAPTIVE = 0
/**
 * The same number in both processes, so it keys the spiral of a search as well as that of an
 * insertion.
 */
export const SPIRAL = 3
export const WAVE = 4
/**
 * Equal to `WAVE`: a 4 means a swing only in `insert_guide_traj_type`, and a wave only in
 * `hole_search_traj_type`.
 */
export const SWING = 4

/**
 * The paths of an insertion only. The form makes its select from this table and the title takes
 * its label here.
 */
export const PATHS: Record<number, 'Adaptive' | 'Spiral' | 'Lateral Swing'> = {
  [ADAPTIVE]: 'Adaptive',
  [SPIRAL]: 'Spiral',
  [SWING]: 'Lateral Swing',
}
const isLate = true // a document gains the keys of a process when that is chosen

/**
 * The start of a field's name is more than style: `setUpProcess` picks the keys of a process by
 * `hole_search_` or `insert_`, so a field named otherwise is not stored when the process is
 * chosen. Angles are held in rad: the swing's default of 5 degrees is 5 / 180 * π, about 0.087.
 */
const assembly = kind({
  type: { tree: 'AssemblyNode', document: 'Assembly' },
  icon: 'forceAssembly',
  variant: {
    field: 'assembly_type',
    icons: { HOLE_SEARCH: 'holeSearch', COMPLIANT_INSERTION: 'insertion' },
  },
  tile: {
    tab: 'templates',
    order: 5,
    label: 'Force Assembly',
    gate: { tree: 'assemblyNode', document: 'assemblyNode' },
  },
  fields: {
    assembly_type: choice(['NONE', 'HOLE_SEARCH', 'COMPLIANT_INSERTION']),
    // An insertion has the next three too.
    hole_search_stiff_scale: numbers(perAxis(0.5)),
    hole_search_damp_scale: numbers(perAxis(0.5)),
    hole_search_env_stiff: numbers(perAxis(0)),

    hole_search_traj_type: int32(SPIRAL, { isLate }),
    hole_search_plane: int32(1, { isLate }), // 1: xy, 2: xz, 3: yz
    hole_search_spiral_radius: float64(0.01, { isLate }), // m
    hole_search_spiral_density: int32(3, { isLate }),
    hole_search_spiral_direction: int32(1, { isLate }), // -1: clockwise
    hole_search_wavez_hold_distance: float64(0.02, { isLate }), // m
    hole_search_wavez_direction: float64(0, { isLate }), // rad
    hole_search_wavez_step: int32(3, { isLate }),
    hole_search_guide_force: float64(10, { isLate }), // N
    hole_search_guide_speed: float64(1, { isLate }),

    insert_guide_traj_type: int32(ADAPTIVE, { isLate }),
    insert_radius: float32(0.01, { isLate }), // m
    insert_spiral: float32(0.01, { isLate }), // m
    insert_spiral_direction: int32(1, { isLate }),
    insert_spiral_speed_scale: float32(1, { isLate }),
    insert_sway_direction: int32(4, { isLate }), // 4: RX, 5: RY
    insert_amplitude: float32((5 / 180) * Math.PI, { isLate }),
    insert_sway_speed_scale: float32(1, { isLate }),
    insert_max_depth: float32(0.1, { isLate }), // m
    insert_guide_force: float32(0, { isLate }), // N
    insert_max_depth_flag: bool(true, { isLate, key: 'Boolean_insert_max_depth_flag' }),
  },
  place: { children: ['MoveDirection', 'AssemblyUntil'], standIn: 'AssemblyUntil' },
  title(v, { t }) {
    if (v.assembly_type === 'HOLE_SEARCH') return t('Force Assembly: Hole Search')
    if (v.assembly_type !== 'COMPLIANT_INSERTION') return t('Force Assembly')
    // A file may hold a number outside the table; the title then goes without a path.
    const path = PATHS[v.insert_guide_traj_type]
    return `${t('Force Assembly: Compliant Insertion')} ${path ? t(path) : ''}`
  },
  missing({ assembly_type: process }, _, node) {
    if (process === 'NONE') return ['assembly_type']
    // What lacks is a child, not a field, hence the look at the node. A suppressed Direction
    // counts as lacking too, and a search needs none.
    return lacksDirection(process, node) ? ['children'] : []
  },
  afterChange(draft, { id }, { assembly_type }) {
    // 'NONE' passes this test too, but `setUpProcess` has no fields for it and returns at once.
    if (assembly_type) setUpProcess(draft, id, assembly_type)
  },
})

export default assembly
export type Settings = Readonly<Values<typeof assembly.fields>>
