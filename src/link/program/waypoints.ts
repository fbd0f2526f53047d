import { waypointApi } from '@/shared/paths'
import { $service } from '../api/service'

/** What was taught under a name. */
export const readWaypoint = (name: string, timeout?: number) =>
  $service(waypointApi.waypointGetByName, 'get', undefined, { name, timeout })
