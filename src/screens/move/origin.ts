import type { MovePageRequest } from '@/shared/robot/move-request'

// What a page of the installation has left in the tab before it sent the operator here.

const read = (name: string) => JSON.parse(sessionStorage.getItem(name) ?? 'null')

const VARIABLE_TRIPS = ['WaypointAdd', 'WaypointTeach', 'WaypointMoveHere']

/** The trajectory files want a track, or its first point to be reached. */
export const isForTrack = () => read('installation_page_info')?.name === 'Record'

/** A variable holds its waypoint in a frame of its own. */
export const isForVariable = ({ fromPathName }: MovePageRequest) =>
  fromPathName === 'Installation' &&
  VARIABLE_TRIPS.includes(read('installation_com_info')?.jumpReason)
