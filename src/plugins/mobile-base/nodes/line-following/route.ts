import { typedToken, type ExpressionToken } from '@/shared/program/expression'

export const ARROW = '->'

/** Target and path are where the base drives. The records beside them are for the host's map, and may be stale. */
export interface Route {
  advanced_point: string
  path: string
  route_planning_stations: string
  expression: ExpressionToken[]
}

interface Station {
  name: string
}
type LookUp = (name: string) => Station | undefined

export const middleOf = ({ path }: Pick<Route, 'path'>) => path.split(ARROW).filter(Boolean)

/** The stations of a route, in the order in which the base comes to them. */
export const stopsOf = (v: Pick<Route, 'path' | 'advanced_point'>) =>
  [...middleOf(v), v.advanced_point].filter(Boolean)

function storedIn({ route_planning_stations }: Route): (Station | null)[] {
  try {
    const stored: unknown = JSON.parse(route_planning_stations)
    return Array.isArray(stored) ? stored : []
  } catch {
    return []
  }
}

/** As the map has them, or else as they were stored. One that neither knows is left out. */
export function recordsOf(v: Route, lookUp: LookUp) {
  const stored = storedIn(v)
  return stopsOf(v).flatMap(
    (name) => lookUp(name) ?? stored.find((one) => one?.name === name) ?? [],
  )
}

function withRecords<Changes extends Partial<Route>>(v: Route, changes: Changes, lookUp: LookUp) {
  const { advanced_point, path, route_planning_stations, expression } = v
  const records = recordsOf(
    { advanced_point, path, route_planning_stations, expression, ...changes },
    lookUp,
  )
  return { ...changes, ...(records.length && { route_planning_stations: JSON.stringify(records) }) }
}

const pathOf = (middle: string[]) => ({
  path: middle.join(ARROW),
  path_setting_command: middle.length > 0,
})

const conditionOf = ({ expression }: Route) => ({
  expression: expression.length ? expression : [typedToken('agv.hasConnected()==false')],
})

// What each edit of a route writes into the node.

export const withTarget = (v: Route, advanced_point: string, lookUp: LookUp) =>
  withRecords(v, { advanced_point, program_node_is_defined: true }, lookUp)

export function withMiddleAdded(v: Route, name: string, lookUp: LookUp) {
  const middle = middleOf(v)
  if (middle.at(-1) === name) return {}
  return withRecords(v, { ...pathOf([...middle, name]), ...conditionOf(v) }, lookUp)
}

export const withMiddleRemoved = (v: Route, lookUp: LookUp) =>
  withRecords(v, pathOf(middleOf(v).slice(0, -1)), lookUp)

/** What the operator has picked on the host's map. */
export function withRoute(v: Route, records: Station[]) {
  const stored = { route_planning_stations: JSON.stringify(records) }
  const names = records.map(({ name }) => name).filter(Boolean)
  if (!names.length) return stored
  return {
    ...stored,
    ...pathOf(names.slice(0, -1)),
    ...conditionOf(v),
    advanced_point: names.at(-1)!,
    move_to_command: true,
    program_node_is_defined: true,
  }
}
