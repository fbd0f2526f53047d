import { waypointApi } from '@/shared/paths'
import { $service } from '../api/service'

/** What was taught under a name. */
export function readWaypoint(name: string, timeout?: number) {
  const path = `${waypointApi.waypointGetByName}${encodeURIComponent(name)}`
  return $service(path as typeof waypointApi.waypointGetByName, 'get', undefined, timeout)
}
