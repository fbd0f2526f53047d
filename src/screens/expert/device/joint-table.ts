import type { TextKey } from '@/texts/rows'

/** What the controller calls the values that the table shows. */
export const PARAMETERS = [
  'motor_type',
  'gear_type',
  'joints_constant',
  'base_func.collision_threshold',
] as const

export interface JointRow {
  caption: TextKey
  cells: string[]
  namesParts?: boolean
}

const UNDEFINED = /^((joint_)?(MOTOR|GEAR)_UNDEFINED|Unknown)$/

export function toneOfPart(cell = '--') {
  if (cell === '--') return undefined
  return UNDEFINED.test(cell) ? 'error' : 'success'
}

/** `texts` are those of `PARAMETERS`. Only an arm that has power knows its constants. */
export function jointRows(
  texts: readonly unknown[],
  joints: number,
  hasPower: boolean,
): JointRow[] {
  const [motors, gears, torques, thresholds] = texts
  const all = (cell: string) => Array<string>(joints).fill(cell)
  function cellsOf(text: unknown, isKnown = true, from = 0, to?: number) {
    if (typeof text !== 'string') return []
    if (!text) return all('--')
    if (!isKnown) return all('?')
    const values = text.replace(/^\[|\]$/g, '').split(',')
    return values.slice(from, to).map((value) => value.trim())
  }

  return [
    { caption: 'Motor', cells: cellsOf(motors), namesParts: true },
    { caption: 'Harmonic', cells: cellsOf(gears), namesParts: true },
    { caption: 'torque coefficient', cells: cellsOf(torques, hasPower) },
    { caption: 'Collision threshold (lv1)', cells: cellsOf(thresholds, hasPower, 0, 6) },
    { caption: 'Collision threshold (lv6)', cells: cellsOf(thresholds, hasPower, 6, 12) },
    { caption: 'Collision threshold (lv10)', cells: cellsOf(thresholds, hasPower, 12, 18) },
  ]
}
