import type { Installation } from './installation'

/** A group of external axes, as a waypoint holds it. */
export function axisGroupOf({ data }: Installation, id?: string) {
  if (id) return { id, name: data.axisGroups.find(({ groupId }) => groupId === id)?.groupName }
}
