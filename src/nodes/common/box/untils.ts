/*
 * Works the Until nodes of a move into its order and its script. withUntils adds to the order what
 * the box watches itself, and writeMove later writes the move with the tests for the script and a
 * branch for each Until. Both number the conditions through conditionsOf, so they must be given
 * the same nodes in the same order.
 */
import { sideInBox } from '@box/kinds'
import { asFunction } from '@box/script/lines'
import { valueIn } from '@box/script/moves'
import { Incomplete } from '@box/script/names'
import { callOf, Code } from '@box/script/quote'
import type { ScriptWriter } from '@box/script/writer'
import type { Ending, Order } from '@box/subjects/ways/order'
import { kindOf } from '@/program/model/kinds'
import { isOfKind } from '@/program/model/placement'
import { valuesOf } from '@/program/model/values'
import type { ProgramNode } from '@/shared/program/vuro-program'
import until from '../../until/kind'
import { signOf } from '../conditions'

// The conditions that end a move. They are numbered from 1; the box watches contact and distance, the script the others.

const WATCHED = ['EXPRESSION', 'IO_INPUT']

function conditionsOf(lua: ScriptWriter, untils: ProgramNode[], order: Order) {
  return untils.map((node, place) => {
    const v = valuesOf(node, until)
    // An Until outside its proper place or without a chosen type stops the script from being
    // written.
    if (!isOfKind(lua.placeOf(node), 'Until') || v.type === 'NONE') throw new Incomplete()
    const own = order.inJoints ? v.angularDeceleration : v.cartesionDeceleration
    // The shared acceleration stands in when the own value is zero, negative or no number. With a
    // shared 1.2, an own 2 stays 2 and an own 0 becomes 1.2.
    const isShared = v.useSharedDec || v.type === 'IO_INPUT' || !(own > 0)
    return { ...v, number: place + 1, deceleration: isShared ? order.acceleration : own }
  })
}

type Condition = ReturnType<typeof conditionsOf>[number]

function endingsOf(lua: ScriptWriter, v: Condition): Ending[] {
  const { number, deceleration } = v
  if (v.type === 'TOOL_CONTACT') {
    const back = v.moveToContactPoint ? v.distance : undefined
    return [{ kind: 'contact', number, deceleration, back }]
  }
  // Types watched by the script, and REACHED_WAYPOINT, add no ending to the order.
  if (v.type !== 'DISTANCE') return []
  const distance = v.useExpression ? valueIn(lua, v.expressionDistance) : v.distance
  return [{ kind: 'distance', number, distance, blend: v.useBlend ? v.blendRadius : 0 }]
}

function testOf(lua: ScriptWriter, v: Condition) {
  if (v.type === 'EXPRESSION') return lua.expression(v.expression)
  if (!v.io) throw new Incomplete()
  const input = callOf('getSignal', v.io)
  // An analog input is compared with a threshold, as in `> 5`; any other selection is compared
  // with true or false.
  return v.ioInputSelection === 'ANALOG_INPUT'
    ? `${input} ${signOf(v.compareOperator)} ${Number(v.analogValue)}`
    : `${input} == ${!!v.digitalValue}`
}

/** A condition is watched to the very end of the way, so that end isn't blended. */
export function withUntils(lua: ScriptWriter, untils: ProgramNode[], order: Order): Order {
  // Without conditions the order keeps its blend.
  if (!untils.length) return order
  const conditions = conditionsOf(lua, untils, order)
  const endings = conditions.flatMap((one) => endingsOf(lua, one))
  return {
    ...order,
    blend: undefined,
    endings: endings.length ? endings : undefined,
    isWatched: conditions.some(({ type }) => WATCHED.includes(type)),
  }
}

/** The move of the node that is being written, and the action of the Until that ends it. */
export function writeMove(lua: ScriptWriter, untils: ProgramNode[]) {
  const order = lua.orderOf(lua.at.node)!
  if (!untils.length) {
    // Tells the move whether another move comes straight after it, judged by whether the next
    // node's kind has an order of its own.
    const isFollowed = !!sideInBox(lua.next && kindOf(lua.next))?.order
    return lua.call('runMove', { ...order, isFollowed })
  }

  const conditions = conditionsOf(lua, untils, order)
  const watched = conditions
    .filter(({ type }) => WATCHED.includes(type))
    .map((one) => {
      const { number, deceleration } = one
      // The test becomes a function in the script, so it can be evaluated again and again during
      // the move, not once before it.
      return { number, deceleration, holds: new Code(asFunction(testOf(lua, one))) }
    })
  // The block keeps `_met` local, so moves that follow can use the same name.
  lua.block('do', () => {
    lua.line(`local _met = ${callOf('moveUntil', order, watched)}`)
    for (const [place, { type, number }] of conditions.entries()) {
      // Reaching the waypoint is tested as 0, whatever the place of its Until. With
      // REACHED_WAYPOINT first and an expression second, the branches test for 0 and 2.
      const head = `if _met == ${type === 'REACHED_WAYPOINT' ? 0 : number} then`
      lua.block(head, () => lua.children([untils[place]]))
    }
  })
}
