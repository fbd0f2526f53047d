/*
 * Maps the HTTP routes for waypoints, variables, timers, loops, threads, sub-programs and pallets
 * onto the one `named` store of the box. Small factories take a sort of thing and give back the
 * handler for it, so the table of routes is mostly a choice of sort and verb. Routes that change
 * names finish by calling `tree.reviewIfShown()`, while those that only read skip it.
 */
import type { NamedSort } from '@/program/model/named'
import type { NewThing } from '@/shared/wire/named'
import { axisGroupOf } from '../backend/axis-group'
import { isValidExpression } from '../backend/expressions'
import type { Box } from '../box'
import { subject, type Routes } from '../subject'

/** What the nodes of the open program name. A page that holds the document keeps them in step with it. */
function routes(box: Box): Routes {
  const { named, tree, installation } = box
  // The review comes after the change, so that it sees the new names. If the change throws, there
  // is no review and the error goes on to the caller.
  function changing(change: () => void) {
    change()
    tree.reviewIfShown()
    return true
  }
  // Not built on `changing`, because the caller needs the made thing back instead of `true`.
  const add = (sort: NamedSort, request?: NewThing) => {
    const made = named.make(sort, request)
    tree.reviewIfShown()
    return made
  }
  // Gives a handler, not a list: the names are read anew at each request.
  const all = (sort: NamedSort) => () => named.names(sort).map((name) => ({ name }))
  const rename = (sort: NamedSort) => (names: { name: string; newName: string }) =>
    changing(() => named.rename({ sort, from: names.name, to: names.newName }))
  // Older and newer requests differ in shape: `{ names: ['a', 'b'] }` deletes both, and `{ name:
  // 'a' }` is wrapped to a list of one.
  const remove = (sort: NamedSort) => (things: { names: string[] } | { name: string }) =>
    changing(() => named.delete(sort, 'names' in things ? things.names : [things.name]))
  // Names are restored one by one, with a single review after the last. If one throws, those
  // before it stay restored and the review is left out.
  const restore = (sort: NamedSort) => (things: { names: string[] }) =>
    changing(() => things.names.forEach((name) => named.restore(sort, name)))

  // In the bulk route an empty `names` means no filter: `[]` gives the whole of `named.taught`,
  // `['a']` at most one entry, and an unknown name is left out without an error. A single waypoint
  // that doesn't exist is answered with `null`.
  return {
    'POST /api/program/waypoint/add': (request) => add('waypoint', request),
    'GET /api/program/waypoint/all': all('waypoint'),
    'GET /api/program/waypoint/': (_query, name) => named.waypoint(name) ?? null,
    'POST /api/program/waypoint/bulk': ({ names }) =>
      Object.fromEntries(
        [...named.taught].filter(([name]) => !names.length || names.includes(name)),
      ),
    'PATCH /api/program/waypoint/set': ({ extAxisGroupId, ...waypoint }) =>
      changing(() =>
        named.teach({ ...waypoint, extAxisGroup: axisGroupOf(installation, extAxisGroupId) }),
      ),
    'PATCH /api/program/waypoint/rename': rename('waypoint'),
    'DELETE /api/program/waypoint/remove': remove('waypoint'),
    'DELETE /api/program/waypoint/delete': remove('waypoint'),
    'PUT /api/program/waypoint/update': ({ waypoints }) =>
      changing(() => named.restoreWaypoints(waypoints)),

    'GET /api/program/assignment/': all('variable'),
    'POST /api/program/assignment/add': () => ({ ...add('variable'), type: 0, value: '' }),
    'PATCH /api/program/assignment/rename': rename('variable'),
    'POST /api/program/visual/rename-variable': ({ variableName, newVariableName }) =>
      rename('variable')({ name: variableName, newName: newVariableName }),
    'DELETE /api/program/assignment/remove': remove('variable'),
    'DELETE /api/program/assignment/delete': remove('variable'),
    'PUT /api/program/assignment/update': restore('variable'),

    'POST /api/program/timer/add': () => add('timer'),
    'GET /api/program/timer/all': all('timer'),
    'PATCH /api/program/timer/rename': rename('timer'),
    'DELETE /api/program/timer/remove': remove('timer'),
    'DELETE /api/program/timer/delete': remove('timer'),
    'PUT /api/program/timer/update': restore('timer'),

    'POST /api/program/loop/add': () => add('loop'),
    'DELETE /api/program/loop/delete': remove('loop'),
    'PUT /api/program/loop/update': restore('loop'),

    'POST /api/program/thread/add': () => add('thread'),
    'DELETE /api/program/thread/delete': remove('thread'),
    'PUT /api/program/thread/update': restore('thread'),

    'POST /api/program/subprog/add': () => add('subProgram'),
    'GET /api/program/subprog/all': all('subProgram'),
    'POST /api/program/subprog/clone': () => add('subProgram'), // its body is in the nodes
    'PATCH /api/program/subprog/rename': rename('subProgram'),
    'DELETE /api/program/subprog/delete': remove('subProgram'),
    'PUT /api/program/subprog/batch': restore('subProgram'),

    'POST /api/program/pallet/add': () => add('pallet'),
    'GET /api/program/pallet/all': all('pallet'),
    'DELETE /api/program/pallet/remove': remove('pallet'),
    'DELETE /api/program/pallet/delete': remove('pallet'),
    'PUT /api/program/pallet/update': ({ pallets }) => restore('pallet')({ names: pallets }),

    'POST /api/program/expression-validation': ({ data }) => Number(isValidExpression(box, data)),
  }
}

export default subject({ routes })
