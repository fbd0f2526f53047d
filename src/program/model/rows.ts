import { ancestorsOf, type Outline, type Place } from './outline'

interface View<N> {
  /** Whether the node's children are shown. */
  isOpen(at: Place<N>): boolean
  /** While there is a search: only the matches are shown, and the nodes above them. */
  matches?(at: Place<N>): boolean
}

/** The nodes that have a row. */
export function shownRows<N>({ places }: Outline<N>, { isOpen, matches }: View<N>) {
  const found = matches && withAncestors(places.filter(matches))
  let closedAt = Infinity
  return places.filter((at) => {
    if (at.depth > closedAt) return false
    closedAt = places[at.line]?.parent === at && !isOpen(at) ? at.depth : Infinity
    return !found || found.has(at.id)
  })
}

/** `hidden`: the nodes that don't match now, so one that is added later is shown. `above`: what holds a match. */
export function searchIn<N>({ places }: Outline<N>, text: string, matches: (node: N) => boolean) {
  const found = new Set(text ? places.filter(({ node }) => matches(node)) : [])
  return {
    text,
    hidden: new Set(text ? places.filter((at) => !found.has(at)).map(({ id }) => id) : []),
    above: withAncestors([...found].flatMap(({ parent }) => parent ?? [])),
  }
}

/** The ids of these nodes and of all above them. */
function withAncestors<N>(places: Place<N>[]) {
  const ids = new Set<string>()
  for (const place of places) {
    for (let at: Place<N> | undefined = place; at && !ids.has(at.id); at = at.parent) ids.add(at.id)
  }
  return ids
}

/** Where the controller works, by id. They follow from the lines that it reports. */
export interface RunMarks {
  running: ReadonlySet<string>
  /** What holds a running node: it shows the mark while it is folded. */
  above: ReadonlySet<string>
  explained: ReadonlySet<string>
}

export function runMarks<N>(
  { places }: Outline<N>,
  running: number[],
  explained: number[],
): RunMarks {
  const at = (lines: number[]) => lines.flatMap((line) => places[line - 1] ?? [])
  const ids = (list: Place<N>[]) => new Set(list.map(({ id }) => id))
  return {
    running: ids(at(running)),
    above: ids(at(running).flatMap(ancestorsOf)),
    explained: ids(at(explained)),
  }
}
