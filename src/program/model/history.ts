import type { ProgramNode } from '@/shared/program/vuro-program'
import type { Waypoint } from '@/shared/wire/programs'
import { noDelta, reversed, type Delta } from './delta'
import type { Step } from './draft'
import { placementOf } from './kinds'
import { outlineOf, type Place } from './outline'
import { withItsBranches } from './placement'
import { renamed } from './references'
import { featureAt, goingTo } from './waypoints'

const LIMIT = 30

export interface Retaught {
  waypoint: Waypoint
  /** Those that went to it then. */
  nodes: readonly Place[]
}

/** The steps that can be undone and redone, and the copy buffer. Another program begins another history. */
export class History {
  /** What a paste puts in. */
  copied: readonly ProgramNode[] = []
  /** The feature of the Move from which `copied` was taken. */
  copiedFeature = ''
  /** The waypoints that were taught since, while the copied nodes were not there, by name. */
  retaught: ReadonlyMap<string, Retaught> = new Map()
  private steps: Step[]
  private current = 0
  /** A copied node is pasted as it is by then; a chain as it was. */
  private followed?: string

  constructor(nodes: ProgramNode[], selected: string) {
    this.steps = [{ nodes, selected, delta: noDelta() }]
  }

  get nodes() {
    return this.steps[this.current].nodes
  }
  get canUndo() {
    return this.current > 0
  }
  get canRedo() {
    return this.current < this.steps.length - 1
  }

  push(step: Step) {
    this.steps = [...this.steps.slice(0, this.current + 1), step].slice(-LIMIT)
    this.current = this.steps.length - 1
    this.follow(step.delta)
  }

  /** For what is no step of its own: a breakpoint, a verdict that came later. */
  amend(nodes: ProgramNode[]) {
    this.steps[this.current] = { ...this.steps[this.current], nodes }
  }

  /** For what has changed outside the program, and isn't undone with it: the name of a signal. */
  rewrite(change: (nodes: readonly ProgramNode[]) => ProgramNode[]) {
    this.steps = this.steps.map((step) => ({ ...step, nodes: change(step.nodes) }))
    this.copied = change(this.copied)
  }

  /** The step to which an undo or a redo leads, with the delta that leads there. */
  go(direction: 'undo' | 'redo'): Step | undefined {
    if (!(direction === 'undo' ? this.canUndo : this.canRedo)) return
    const left = this.steps[this.current]
    this.current += direction === 'undo' ? -1 : 1
    const step = this.steps[this.current]
    const delta = direction === 'undo' ? reversed(left.delta) : step.delta
    this.follow(delta)
    return { ...step, delta }
  }

  copy(at: Place) {
    this.copied = withItsBranches(at)
    this.copiedFeature = featureAt(at)
    this.followed = placementOf(at.node).chain === 'first' ? undefined : at.id
    this.retaught = new Map()
  }

  private follow({ renamed: renames, taught }: Delta) {
    const now = this.followed && outlineOf(this.nodes).byId.get(this.followed)
    this.copied = now ? [now.node] : renames.reduce(renamed, this.copied)
    if (now) this.copiedFeature = featureAt(now)
    const nameNow = (name: string) =>
      renames.reduce(
        (old, { sort, from, to }) => (sort === 'waypoint' && old === from ? to : old),
        name,
      )
    const since = taught.map(({ after }) => ({
      waypoint: after,
      nodes: goingTo(this.nodes, nameNow(after.name)),
    }))
    const all = [...this.retaught.values(), ...since].map(({ waypoint, nodes }) => {
      const name = nameNow(waypoint.name)
      return [name, { waypoint: { ...waypoint, name }, nodes }] as const
    })
    this.retaught = new Map(now ? [] : all)
  }
}
