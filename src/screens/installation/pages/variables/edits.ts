import type { InstallationVariable, VariableType } from '@/shared/wire/variables'
import { zeroWaypoint } from './waypoint'

type Edit = Partial<InstallationVariable>

export const hasRange = (variable?: InstallationVariable) =>
  variable?.persistVariableType === 'Integer' || variable?.persistVariableType === 'Float'

/** A value that is entered becomes the init value, too. */
export const valueEdit = (value: string): Edit => ({ value, defaultValue: value })

export function typeEdit(type: VariableType, jointCount: number): Edit {
  const number = { ...valueEdit('0'), minimum: -10_000, maximum: 10_000 }
  const first: Record<VariableType, Edit> = {
    Any: {},
    Integer: number,
    Float: number,
    Boolean: valueEdit('false'),
    Waypoint: valueEdit(zeroWaypoint(jointCount)),
  }
  return { persistVariableType: type, minimum: 0, maximum: 0, ...first[type] }
}

/** The range with a new bound. It holds the value: the other bound gives way, and there is none if this one can't. */
export function rangeEdit(
  variable: InstallationVariable,
  bound: 'minimum' | 'maximum',
  number: number,
): Edit | undefined {
  const value = Number(variable.value)
  const { minimum = 0, maximum = 0 } = variable
  if (bound === 'minimum' ? number > value : number < value) return undefined
  return {
    minimum: minimum > value ? Math.floor(value) : minimum,
    maximum: maximum < value ? Math.ceil(value) : maximum,
    [bound]: number,
  }
}

/** The backend takes only whole entries. */
export function editBody(variable: InstallationVariable) {
  const { name, value, persistVariableType, defaultValue, minimum, maximum, sync } = variable
  const persists = typeof sync === 'boolean' && { sync }
  return { name, value, persistVariableType, defaultValue, minimum, maximum, ...persists }
}
