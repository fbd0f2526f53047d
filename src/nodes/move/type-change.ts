import type { Side } from '@/program/model/world'

const DIRECTIONS =
  'Direction node are not allowed in MoveJ or MoveS. To change to MoveJ or MoveS, please first delete all Direction nodes.'
const ONLY_WAYPOINTS =
  'Only Waypoints can be included under MoveS. If you change the move type it must be deleted all other nodes.'

interface Child {
  type?: string
  hasChildren: boolean
}

/** Why a Move can't have another type. A tree gives each reason once, a document once for each child. */
export function refusalsOf(side: Side, from: string, to: string, children: Child[]) {
  const isNoWaypoint = ({ type, hasChildren }: Child) =>
    type !== 'Waypoint' || (side === 'tree' && hasChildren)
  const directions = from === 'MOVE_L' ? children.filter(({ type }) => type === 'Direction') : []
  const others = to === 'MOVE_S' ? children.filter(isNoWaypoint) : []
  const texts = [
    ...directions.map((): typeof DIRECTIONS => DIRECTIONS),
    ...others.map((): typeof ONLY_WAYPOINTS => ONLY_WAYPOINTS),
  ]
  return side === 'tree' ? [...new Set(texts)] : texts
}
