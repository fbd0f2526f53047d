/*
 * Turns the nodes of a program into strokes, the pieces of line that the tip of the tool draws.
 * `addAll` walks the nodes and passes moves to `add`, sampled tracks to `addTrack` and pallets to
 * `addPallet`, which calls it again for each place. They share `last`, the leg still held back,
 * from whose end the next move is planned. Where planning fails, the line is finished and a new
 * one starts at a target that can be solved by itself.
 */
import { kindOf } from '@/program/model/kinds'
import { childrenOf, everyNode } from '@/program/model/outline'
import { valuesOf } from '@/program/model/values'
import { clamp } from '@/shared/formats/numbers'
import { NO_OFFSET } from '@/shared/geometry/kinematics'
import { moveFrameOf } from '@/shared/geometry/target'
import type { ProgramNode } from '@/shared/program/vuro-program'
import type { Joints, Pose } from '@/shared/wire/robot'
import type { Box } from '../../box'
import { endOf, joined, legOf, tipAt, type Leg, type Passing } from '../../controller/arm-course'
import { jointWay, jointsAlong } from '../../controller/arm-ways'
import { sideInBox } from '../../kinds'
import { nodesOfRun } from '../../script/start'
import { ScriptWriter } from '../../script/writer'
import { countOf, placeIn, type Grid } from '../pallets'
import type { Order } from './order'
import { orNothing } from './paths'
import { planMove } from './plan'
import { spotOf, toolOf } from './targets'

const STEP = 0.01 // m or rad
const FEWEST_STEPS = 12
const MOST_STEPS = 600
const MOST_PLACES = 100 // of one pallet

/** What one move adds to the path. */
interface Stroke {
  /** Where it ends. */
  point?: number[]
  line: number[][]
  /** The stroke doesn't hang together with the one before. */
  isApart?: boolean
}

function lineOf(legs: Leg[], tool: Pose) {
  return legs.flatMap(({ way, from, to }) => {
    // A leg of 0.5 is cut into 50 steps; one of 0.02 would get 2 and is raised to 12, and one of
    // 10 is held at 600.
    const count = clamp(Math.ceil((to - from) / STEP), FEWEST_STEPS, MOST_STEPS)
    const part = { length: to - from, at: (distance: number) => way.at(from + distance) }
    return part.length > 0 ? jointsAlong(part, count).map((joints) => tipAt(joints, tool)) : []
  })
}

/**
 * A leg without length: it draws nothing, but gives the next move an end to start from.
 */
const standAt = (joints: Joints, tool: Pose) => ({
  leg: legOf(jointWay(joints, joints), 1, 1),
  tool,
})

/** More rounds add nothing to a picture. */
const withFewRounds = ({ path, ...order }: Order): Order => ({
  ...order,
  path:
    path.kind === 'circle' && path.turns && path.turns > 2
      ? { ...path, turns: 1 + (path.turns % 1) }
      : path,
})

/** The path of the tool through a program. It breaks off at a move that only a run can work out, up to the next fixed point. */
export function* strokesOf(real: Box, nodes: readonly ProgramNode[]): Generator<Stroke> {
  // A run may be at other places of its pallets meanwhile.
  const box: Box = Object.create(real, { movedFeatures: { value: new Map() } })
  const lua = new ScriptWriter(box, nodes, 'tree')
  const active = moveFrameOf({}, box.installation.data)?.tool ?? NO_OFFSET
  /** The last move. Its end isn't drawn yet, since the next may round it. */
  let last: { leg: Leg; tool: Pose; passing?: Passing } | undefined

  function* add(order: Order): Generator<Stroke> {
    const tool = toolOf(box, order.tool, active)
    const before = last
    const start = before && { joints: endOf([before.leg]), tool, heading: before.passing?.heading }
    const planned = start && orNothing(() => planMove(box, withFewRounds(order), start))
    // Without a known start, or when planning throws, the move can still open a new line at its
    // target.
    if (!before || !planned) return yield* beginAnew(order, tool)

    const { passing } = before
    // Rounding may cut the end of the earlier leg and put others in between. All but the final leg
    // are settled and drawn now; that one waits, so `point` runs ahead of `line`.
    const legs = passing ? joined([before.leg], planned.leg, passing) : [before.leg, planned.leg]
    last = { leg: legs.pop()!, tool, passing: planned.passing }
    yield { point: tipAt(endOf([last.leg]), tool), line: lineOf(legs, before.tool) }
    // `last` is already the braked leg, so the way back starts where the contact stopped the arm.
    if (planned.back) yield* add(planned.back)
  }

  function* breakOff(): Generator<Stroke> {
    if (last) yield { line: lineOf([last.leg], last.tool) }
    last = undefined
  }

  function* beginAnew({ path }: Order, tool: Pose): Generator<Stroke> {
    yield* breakOff()
    // These moves, and the targets sorted out below, are told relative to where the arm is, which
    // isn't known here. `last` stays empty, so the next move tries to begin anew as well.
    if (!('to' in path) || path.kind === 'between') return
    const { to } = path
    const { kind } = to.kind === 'offset' ? to.from : to
    if (kind === 'previous' || kind === 'difference') return
    const joints = orNothing(() => spotOf(box, to, box.arm.joints, tool).joints)
    if (!joints?.length) return
    last = standAt(joints, tool)
    const point = tipAt(joints, tool)
    yield { point, line: [point], isApart: true }
  }

  function* addTrack(samples: Joints[]): Generator<Stroke> {
    const tool = last?.tool ?? active
    const toStart = last && [last.leg, legOf(jointWay(endOf([last.leg]), samples[0]), 1, 1)]
    const tips = samples.map((joints) => tipAt(joints, tool))
    yield { line: [...lineOf(toStart ?? [], tool), ...tips], isApart: !toStart }
    last = standAt(samples.at(-1)!, tool)
  }

  function* addPallet(feature: string, grid: Grid, steps: ProgramNode[]): Generator<Stroke> {
    for (let number = 1; number <= Math.min(MOST_PLACES, countOf(grid)); number++) {
      // The map belongs to the derived box, so the places of a real run stay as they are.
      box.movedFeatures.set(feature, placeIn(grid, number))
      yield* addAll(steps)
    }
    box.movedFeatures.delete(feature)
    // Of 120 places 100 are drawn. The arm would really leave from the 120th, so the line isn't
    // carried on from the 100th.
    if (countOf(grid) > MOST_PLACES) yield* breakOff()
  }

  function* addAll(steps: ProgramNode[]): Generator<Stroke> {
    let inPallet = new Set<ProgramNode>()
    for (const node of steps) {
      if (inPallet.has(node)) continue
      const side = sideInBox(kindOf(node))
      const order = orNothing(() => lua.orderOf(node))
      // `add` looks the tool up unguarded, so a move whose tool can't be found is left out here.
      if (order && orNothing(() => toolOf(box, order.tool, active))) yield* add(order)

      const samples = orNothing(() => side?.samples?.(valuesOf(node), box))
      if (samples) yield* addTrack(samples)

      const places = orNothing(() => side?.places?.(valuesOf(node), box))
      if (!places) continue
      // The list is flat and holds the pallet's inner nodes too. They are drawn once per place by
      // `addPallet`, and the loop must then pass over them.
      inPallet = new Set(everyNode(childrenOf(node)))
      const own = steps.filter((step) => inPallet.has(step))
      yield* addPallet(places.feature, places.grid, own)
    }
  }

  yield* addAll(nodesOfRun(nodes))
  // The final leg is still held back and would otherwise go undrawn.
  yield* breakOff()
}
