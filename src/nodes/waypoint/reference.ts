import { isOwnFeature } from '@/shared/geometry/target'
import type { RelativeReferenceEntry } from '@/shared/wire/pickers'

export const PREVIOUS = 'fixed_Previous_Waypoint'
export const FLANGE = 'fixed_Tool_Flange'

const [FEATURE, WAYPOINT] = [2, 3]

/** What a typed offset can start from, and what can hold it. A waypoint is offered before it is taught. */
export function offeredOf(all: readonly RelativeReferenceEntry[]) {
  const references = all.filter(
    ({ name, type, hasDefined }) =>
      type === WAYPOINT || (hasDefined && !(type === FEATURE && isOwnFeature(name))),
  )
  return { references, offsets: references.filter(({ type }) => type !== WAYPOINT) }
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
