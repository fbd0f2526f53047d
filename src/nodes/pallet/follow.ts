import type { Draft } from '@/program/model/draft'
import type { Values } from '@/program/model/fields'
import { countersOf } from '@/program/model/named'
import { childrenOf, everyNode } from '@/program/model/outline'
import { firstIn } from '@/program/model/placement'
import { usersOf } from '@/program/model/references'
import { configOf, fieldsOf, taughtIn, valuesOf } from '@/program/model/values'
import { dropFields, untaught } from '@/program/model/waypoints'
import { typedToken } from '@/shared/program/expression'
import type { ProgramNode } from '@/shared/program/vuro-program'
import type { MadeThing, MadeWaypoint } from '@/shared/wire/named'
import type { Waypoint } from '@/shared/wire/programs'
import { CORNERS, neededCorners, type Corner } from './corners'

// What follows when a pallet is made, taught, pasted or deleted.

type Names = Record<Corner | 'pallet_name' | 'reference_feature_name', string>
const valuesAt = (draft: Draft, id: string) =>
  valuesOf(draft.at(id).node) as Names & { row: number; column: number }

/** The key that a pallet has for a counter or for the reference point of this name. */
export const keyFor = (name: string) => `Variable_${name}`

/** By the names that they have now. */
const countersIn = (pallet: ProgramNode) =>
  countersOf(valuesOf(pallet).pallet_name as string).map(
    (name) => configOf(pallet)[keyFor(name)] as string | undefined,
  )

const startValuesIn = ({ nodes }: Draft) =>
  nodes.find(({ labelName }) => labelName === 'InitVariables')

function addKeys(draft: Draft, id: string, names: string[]) {
  const keys = Object.fromEntries(names.map((name) => [keyFor(name), name]))
  draft.patch(id, { config: { ...configOf(draft.at(id).node), ...keys } })
}

/** For a waypoint that the box has made with a pose. */
function takePose(draft: Draft, id: string, field: string, made: MadeWaypoint) {
  if (!made.pose?.length || made.hasDefined === false) return
  const after = { ...made, hasDefined: true } as Waypoint
  draft.teach(id, field, { before: untaught(made.name), after }, made.pose)
}

/** A new pallet or a copy, with the corners and the counters that the box has made for it. */
export function takePallet(draft: Draft, id: string, made: MadeThing) {
  const { name, wayPoints = [], referencePoint } = made
  const copied = countersIn(draft.at(id).node)
  for (const [i, to] of countersOf(name).entries()) {
    // What was pasted with it reads the copy's, also where the original's has another name.
    if (copied[i]) draft.renameCopy({ sort: 'variable', from: copied[i], to })
    draft.delta.added.push({ sort: 'variable', name: to })
  }
  addKeys(draft, id, countersOf(name))

  const from = valuesAt(draft, id).reference_feature_name
  if (referencePoint) {
    const thing = { sort: 'referencePoint', name: referencePoint.name } as const
    draft.renameCopy({ sort: thing.sort, from, to: thing.name })
    draft.delta.added.push(thing)
    startCounter(draft, id)
  } else dropReferencePoint(draft, id)

  if (valuesAt(draft, id).cornerPointA) dropFields(draft, id, ...CORNERS)
  draft.store(id, Object.fromEntries(wayPoints.map((point, i) => [CORNERS[i], point.name])))
  for (const [i, point] of wayPoints.entries()) takePose(draft, id, CORNERS[i], point)
}

function dropReferencePoint(draft: Draft, id: string) {
  const { node } = draft.at(id)
  const key = keyFor(valuesAt(draft, id).reference_feature_name)
  dropFields(draft, id, 'reference_feature_name', ...(key in configOf(node) ? [key] : []))
}

const SETTINGS = ['row', 'column', 'layer', 'height', 'offset_correction']

/** Where the box can't copy a pallet, a pasted one has the name of its original, and is one pallet with it. */
export function shareSettings(draft: Draft, id: string, changed: Values) {
  const shared = Object.fromEntries(
    Object.entries(changed).filter(([name]) => SETTINGS.includes(name)),
  )
  const { pallet_name: name } = valuesAt(draft, id)
  for (const other of everyNode(draft.nodes))
    if (other.id !== id && valuesOf(other).pallet_name === name) draft.store(other.id, shared)
}

/** Once the corners that the grid needs are taught, a pallet without children asks for its reference point. */
export function followCorners(draft: Draft, id: string) {
  const { node } = draft.at(id)
  const { known, can } = draft.world
  const v = valuesAt(draft, id)
  const isTaught = (corner: Corner) =>
    draft.delta.taught.some(({ after }) => after.name === v[corner]) ||
    (known.isTaught(v[corner]) ?? taughtIn(node, corner)?.hasDefined)
  if (childrenOf(node).length || !neededCorners(v, can?.('palletLines')).every(isTaught)) return
  dropReferencePoint(draft, id)
  draft.keepsNames = false // an undo takes it out of the list of features
  draft.want({
    id,
    field: 'reference_feature_name',
    sort: 'referencePoint',
    liesAt: v.cornerPointA,
  })
}

/** Approach, the place itself, what the tool does there, and exit: all in the reference point. */
export function takeReferencePoint(draft: Draft, id: string, { name, wayPoints }: MadeThing) {
  const [approach, toolAction, exit] = wayPoints!
  const move = (type: string, to: MadeWaypoint) =>
    draft.make('Move', { type, feature: name }, [draft.make('Waypoint', { waypoint: to.name })])
  const toPlace = move('MOVE_L', toolAction)
  const folder = draft.make('Folder', { folder_name: draft.world.t('Tool Action') })
  addKeys(draft, id, [name])
  draft.put(firstIn(draft.at(id)), move('MOVE_J', approach), toPlace, folder, move('MOVE_L', exit))
  takePose(draft, childrenOf(toPlace)[0].id, 'waypoint', toolAction)
  startCounter(draft, id)
}

/** Conditions may read the counter before the first round. */
function startCounter(draft: Draft, id: string) {
  const start = startValuesIn(draft)
  const [counter] = countersIn(draft.at(id).node)
  if (start && counter && draft.world.side === 'document')
    draft.store(start.id, { [counter]: [typedToken('1')] })
}

/** The start value of a counter goes with its pallet, unless another node still names that variable. */
export function followDelete(draft: Draft, pallet: ProgramNode) {
  const start = startValuesIn(draft)
  if (!start) return
  const isOnlyStarted = (name: string) =>
    usersOf(draft.nodes, { sort: 'variable', name }).every(({ id }) => id === start.id)
  const unused = countersIn(pallet).filter((name) => name && isOnlyStarted(name))
  const held = Object.entries(fieldsOf(start)).filter(([, { about }]) =>
    unused.includes(about?.name),
  )
  dropFields(draft, start.id, ...held.map(([name]) => name))
}

/** A copy becomes a pallet of its own. */
export function followPaste(draft: Draft, id: string) {
  const { pallet_name: like, cornerPointA, reference_feature_name } = valuesAt(draft, id)
  const isCopy = draft.isCopy(draft.at(id).node, 'pallet_name')
  if (!isCopy || draft.world.can?.('palletClone') === false) return
  const liesAt = reference_feature_name ? cornerPointA : undefined
  draft.want({ id, field: 'pallet_name', sort: 'pallet', like, liesAt })
}
