import { isOwnFeature } from '@/shared/geometry/target'
import type { RelativeReferenceEntry } from '@/shared/wire/pickers'

export const PREVIOUS = 'fixed_Previous_Waypoint'
export const FLANGE = 'fixed_Tool_Flange'

export const [FEATURE, WAYPOINT] = [2, 3]

/** What a typed offset can start from, and what can hold it. A waypoint is offered before it is taught. */
export function offeredOf(all: readonly RelativeReferenceEntry[]) {
  const references = all.filter(
    ({ name, type, hasDefined }) =>
      type === WAYPOINT || (hasDefined && !(type === FEATURE && isOwnFeature(name))),
  )
  // An offset is stored by its name alone, which is then that of the variable.
  const isVariable = (name: string) =>
    references.some((one) => one.name === name && one.type < FEATURE)
  const offsets = references.filter(
    ({ name, type }) => type !== WAYPOINT && (type !== FEATURE || !isVariable(name)),
  )
  return { references, offsets }
}

/** The one that a node has stored. */
export function storedReference(
  all: readonly RelativeReferenceEntry[],
  v: { relative_waypoint: string; relative_variable: string; relative_variable_type: string },
) {
  const named = (name: string, isMeant: (type: number) => boolean) =>
    all.find((one) => one.name === name && isMeant(one.type))
  const { relative_variable: name, relative_variable_type } = v
  if (!name) return named(v.relative_waypoint, (type) => type === WAYPOINT)
  // Only a variable has a type. An old file may lack it.
  const isMeant = (type: number) =>
    type < WAYPOINT && (type === FEATURE) === !relative_variable_type
  return named(name, isMeant) ?? named(name, (type) => type < WAYPOINT)
}

/** The four fields of the reference, of which at most one names it. */
export function referenceValues<Held extends string>(
  choice: RelativeReferenceEntry | typeof PREVIOUS | undefined,
  held: Held | '',
) {
  const { name = '', type } = typeof choice === 'object' ? choice : {}
  return {
    relative_last_waypoint: choice === PREVIOUS,
    relative_waypoint: type === WAYPOINT ? name : '',
    relative_variable: type === WAYPOINT ? '' : name,
    relative_variable_type:
      type === 0 || type === 1 ? held || ('VARIABLE_POSE' as const) : ('' as const),
  }
}
