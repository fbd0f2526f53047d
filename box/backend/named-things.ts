import { CORNERS } from '@/nodes/pallet/corners'
import type { Delta } from '@/program/model/delta'
import type { Want } from '@/program/model/draft'
import {
  countersOf,
  keyOf,
  NAMED,
  spaceOf,
  type NamedSort,
  type Reference,
  type Rename,
} from '@/program/model/named'
import { everyNode } from '@/program/model/outline'
import { referencePointsOf, thingsOf, usesOf } from '@/program/model/references'
import { taughtIn, valuesOf } from '@/program/model/values'
import { reservedWaypointNames, untaught } from '@/program/model/waypoints'
import { nextFreeName } from '@/shared/formats/names'
import type { ProgramNode } from '@/shared/program/vuro-program'
import type { MadeThing, NewThing } from '@/shared/wire/named'
import type { Waypoint } from '@/shared/wire/programs'
import { fits, numbers } from '@/shared/wire/shape'
import type {
  VisionVariables,
  VisionVariableSwitch,
  VisionVariableType,
} from '@/shared/wire/vision'
import { emptyName, nameUsed, Refusal } from '../doors/refusal'

type Thing = Reference<NamedSort>
type Taught = Omit<Waypoint, 'name'>

const isWhole = (waypoint: unknown) =>
  fits<Waypoint>(waypoint, { pose: numbers(6), position: numbers(6) })

/** The nodes would take these for a word or a key of their own. */
const RESERVED: Partial<Record<NamedSort, (name: string) => boolean>> = {
  waypoint: (name) => reservedWaypointNames().includes(name),
  subProgram: (name) => ['None', 'Open from file'].includes(name),
  variable: (name) => /^(_keep_|(select_varname|__VAR|__proto__)$)/.test(name),
}

const DATA_STEMS = { offset_variable: 'Vision_Offset', waypoint_variable: 'Vision_Waypoint' }

export function refuseReserved(sort: NamedSort, name: string) {
  if (RESERVED[sort]?.(name)) throw new Refusal(400, 'The name is reserved', '该名称为保留名称')
}

/** What the box keeps by name for the nodes of the open program. */
export class NamedThings {
  /** The waypoints that are taught, by name. It is replaced, never changed. */
  taught: ReadonlyMap<string, Waypoint> = new Map()
  /** By `keyOf`. */
  private things = new Map<string, Thing>()
  /** The corners of each pallet, and where each reference point lies. Both outlast a deletion, which may be undone. */
  private corners = new Map<string, string[]>()
  private points = new Map<string, Taught>()
  /** The variables in which a camera puts an offset. This outlasts a deletion too. */
  private offsets = new Set<string>()

  /** `isOutside`: the installation has such a thing. */
  constructor(private isOutside: (sort: 'variable' | 'feature', name: string) => boolean) {}

  /** A variable is also found as a counter or a timer: they share their names. */
  has(sort: NamedSort, name: string) {
    return this.things.has(keyOf({ sort, name }))
  }

  /** Unlike `has`, this doesn't take a variable for a counter or a timer. */
  isThere({ sort, name }: Thing) {
    return this.things.get(keyOf({ sort, name }))?.sort === sort
  }

  names(...sorts: NamedSort[]) {
    return [...this.things.values()]
      .filter(({ sort }) => sorts.includes(sort))
      .map(({ name }) => name)
  }

  /** A waypoint that isn't taught has `hasDefined` false, and empty lists. */
  waypoint(name: string) {
    return this.taught.get(name) ?? (this.has('waypoint', name) ? untaught(name) : undefined)
  }

  get referencePoints(): Waypoint[] {
    return [...this.points]
      .filter(([name]) => this.has('referencePoint', name))
      .map(([name, at]) => ({ ...at, name }))
  }

  get offsetVariables() {
    return [...this.offsets].filter((name) => this.has('variable', name))
  }

  /** What a draft of the tree waits for. */
  makeWanted({ sort, request, like, liesAt, ofCamera }: Want): MadeThing {
    if (ofCamera && 'oldVariableName' in ofCamera) return this.switchCameraVariable(ofCamera)
    if (ofCamera) {
      const pair = this.makeCameraVariables(ofCamera.variableType || 'offset_variable')
      return { name: pair.dataVariableName, pair }
    }
    const at = liesAt ? this.taught.get(liesAt) : undefined
    if (sort === 'referencePoint') return this.makeReferencePoint(at!)
    return sort === 'pallet' ? this.makePallet(like, at) : this.make(sort, request)
  }

  /** Gives its name. */
  makeVariable(stem: string) {
    return this.add('variable', stem).name
  }

  makeCameraVariables(variableType: VisionVariableType): VisionVariables {
    const statusVariableName = this.add('variable', 'Vision_Success').name
    return { statusVariableName, dataVariableName: this.addData(variableType).name, variableType }
  }

  switchCameraVariable({ oldVariableName, variableType }: VisionVariableSwitch) {
    const made = this.addData(variableType)
    if (made.name !== oldVariableName) this.delete('variable', [oldVariableName])
    return made
  }

  /** A copy has the corners of the pallet that it is `like`, and a reference point if it is told where. */
  makePallet(like = '', reference?: Taught): MadeThing {
    const { name } = this.add('pallet')
    for (const counter of countersOf(name)) this.restore('variable', counter)
    const wayPoints = CORNERS.map((_, i) =>
      this.addWaypoint('Corner', this.taught.get(this.corners.get(like)?.[i] ?? '')),
    )
    this.corners.set(
      name,
      wayPoints.map((corner) => corner.name),
    )
    return { name, wayPoints, referencePoint: reference && this.addReferencePoint(reference) }
  }

  /** With the waypoints of a pallet's moves. That of the tool action lies at the point itself. */
  makeReferencePoint(at: Taught) {
    const wayPoints = [
      this.addWaypoint('Approach'),
      this.addWaypoint('ToolActionPoint', at),
      this.addWaypoint('Exit'),
    ]
    return { ...this.addReferencePoint(at), wayPoints }
  }

  placeReferencePoint(name: string, at: Taught) {
    this.things.set(keyOf({ sort: 'referencePoint', name }), { sort: 'referencePoint', name })
    this.points.set(name, at)
  }

  /** Learns which corners these nodes have, and puts their reference points there. */
  followPallets(nodes: readonly ProgramNode[]) {
    for (const node of everyNode(nodes).filter(({ labelName }) => labelName === 'Pallet')) {
      const values = valuesOf(node) as Record<string, string>
      this.corners.set(
        values.pallet_name,
        CORNERS.map((corner) => values[corner]),
      )
      for (const { name, waypoint } of referencePointsOf([node])) {
        const at = this.taught.get(waypoint)
        if (at) this.placeReferencePoint(name, at)
      }
    }
  }

  /** Under a free name. */
  make(sort: NamedSort, request?: NewThing): MadeThing {
    const point = () => this.add('waypoint', request?.name.replace(/_$/, '') || undefined)
    if (sort === 'pallet') return this.makePallet()
    if (sort !== 'waypoint') return this.add(sort)
    const first = point()
    return request?.configType === 'RELATIVE_POSITION'
      ? { ...first, from: first, to: point() }
      : first
  }

  /** With `hasDefined` false it is no longer taught. */
  teach(waypoint: Waypoint) {
    this.mustHave('waypoint', waypoint.name)
    if ((waypoint.hasDefined ?? true) && !isWhole(waypoint)) {
      throw new Refusal(400, 'The waypoint has no whole pose', '路点位姿不完整')
    }
    this.store([waypoint])
  }

  rename(rename: Rename<NamedSort>) {
    const { sort, from, to } = rename
    this.mustHave(sort, from)
    if (from === to) return
    if (!to.trim()) throw emptyName()
    refuseReserved(sort, to)
    if (this.isTaken(sort, to)) throw nameUsed()
    this.move(rename)
  }

  delete(sort: NamedSort, names: string[]) {
    const own = names.filter((name) => this.isThere({ sort, name }))
    for (const name of own) this.things.delete(keyOf({ sort, name }))
    if (sort === 'waypoint') this.store(own.map(untaught))
  }

  /** Makes the thing again. If it is still there, it stays as it is. */
  restore(sort: NamedSort, name: string) {
    if (sort === 'markerFeature') return // the installation has those
    if (name && !this.isTaken(sort, name)) this.things.set(keyOf({ sort, name }), { sort, name })
  }

  restoreWaypoints(waypoints: Waypoint[]) {
    for (const { name } of waypoints) this.restore('waypoint', name)
    this.store(waypoints)
  }

  /** Makes true what a step of the tree has left to do, or what undoes one. */
  follow({ renamed, added, taught, removed }: Delta) {
    for (const rename of renamed) this.move(rename)
    for (const { sort, name } of added) this.restore(sort, name)
    this.store([...added.flatMap(({ data }) => data ?? []), ...taught.map(({ after }) => after)])
    // What never was there is no loss, and an undo must not make it.
    const lost = removed.filter((thing) => thing.isDeleted || this.isThere(thing))
    removed.splice(0, removed.length, ...lost)
    for (const thing of removed)
      if (thing.sort === 'waypoint') thing.data = this.waypoint(thing.name)
    for (const sort of new Set(removed.map((thing) => thing.sort))) {
      this.delete(
        sort,
        removed.filter((thing) => thing.sort === sort).map(({ name }) => name),
      )
    }
  }

  /** Makes what these nodes name and the box lacks. A file's `waypoints` count before the copies in its nodes. */
  takeFrom(nodes: readonly ProgramNode[], waypoints: Record<string, Waypoint> = {}) {
    const copies = everyNode(nodes).flatMap((node) =>
      usesOf(node).flatMap(({ name, field }) => {
        const copy = taughtIn(node, field)
        return copy && isWhole(copy) ? [{ ...copy, name }] : []
      }),
    )
    const listed = Object.entries(waypoints).map(([name, waypoint]) => ({ ...waypoint, name }))
    this.restoreWaypoints([...copies, ...listed].filter(({ name }) => !this.has('waypoint', name)))
    for (const { sort, name } of thingsOf(nodes)) this.restore(sort, name)
    this.followPallets(nodes)
    for (const values of everyNode(nodes).map((node) => valuesOf(node)))
      if (values.variable_type === 'offset_variable')
        this.offsets.add(String(values.feature_variable))
  }

  clear() {
    this.things.clear()
    this.corners.clear()
    this.points.clear()
    this.offsets.clear()
    this.taught = new Map()
  }

  private add(sort: NamedSort, stem: string = NAMED[sort].stem) {
    const name = this.freeName(sort, stem)
    this.restore(sort, name)
    return { name }
  }

  private addData(type: VisionVariableType) {
    const made = this.add('variable', DATA_STEMS[type])
    if (type === 'offset_variable') this.offsets.add(made.name)
    return made
  }

  private addWaypoint(stem: string, at?: Taught) {
    const { name } = this.add('waypoint', stem)
    if (at) this.store([{ ...at, name }])
    return this.waypoint(name)!
  }

  private addReferencePoint(at: Taught) {
    const made = this.add('referencePoint')
    this.points.set(made.name, at)
    return made
  }

  private store(waypoints: Waypoint[]) {
    if (!waypoints.length) return
    const taught = new Map(this.taught)
    for (const waypoint of waypoints) {
      const isTaught = (waypoint.hasDefined ?? true) && isWhole(waypoint)
      if (isTaught)
        taught.set(
          waypoint.name,
          waypoint.hasDefined ? waypoint : { ...waypoint, hasDefined: true },
        )
      else taught.delete(waypoint.name)
    }
    this.taught = taught
  }

  private move({ sort, from, to }: Rename<NamedSort>) {
    const thing = this.things.get(keyOf({ sort, name: from }))
    if (!thing) return
    const waypoint = sort === 'waypoint' && this.waypoint(from)
    this.delete(thing.sort, [from])
    this.restore(thing.sort, to)
    if (waypoint) this.store([{ ...waypoint, name: to }])
    if (thing.sort !== 'variable') return
    if (this.offsets.delete(from)) this.offsets.add(to)
    else this.offsets.delete(to)
  }

  private isTaken(sort: NamedSort, name: string) {
    const space = spaceOf(sort)
    const isShared = space === 'variable' || space === 'feature'
    return this.has(sort, name) || (isShared && this.isOutside(space, name))
  }

  private freeName(sort: NamedSort, stem: string) {
    const taken = this.names(sort)
    for (;;) {
      const name = nextFreeName(taken, stem)
      const counters = sort === 'pallet' ? countersOf(name) : []
      if (!this.isTaken(sort, name) && !counters.some((one) => this.isTaken('variable', one)))
        return name
      taken.push(name)
    }
  }

  private mustHave(sort: NamedSort, name: string) {
    if (!this.has(sort, name))
      throw new Refusal(400, `There is no ${sort} ${name}`, `${name} 不存在`)
  }
}
