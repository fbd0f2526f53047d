/*
 * Turns a Direction node into a straight path along a vector, together with its Until children.
 * The values come from the node itself or, where sharing is on, from the Move that holds it.
 */
import { inBox } from '@box/kinds'
import { toolAt, valueIn } from '@box/script/moves'
import { valuesOf } from '@/program/model/values'
import { frameHolderOf } from '@/program/model/waypoints'
import { withUntils, writeMove } from '../common/box/untils'
import move from '../move/kind'
import { vectorTokens } from './follow'
import direction from './kind'

export default inBox(direction, {
  order(v, lua) {
    const holder = frameHolderOf(lua.at)
    // Without such a Move the node's own values stand in for the shared ones, so both choices
    // below still work.
    const shared = holder ? valuesOf(holder.node, move) : v
    const { toolSpeed: speed, toolAcceleration: acceleration } = v.useSharedParameter ? shared : v
    const { feature } = v.useSharedFeature ? shared : v
    // An axis becomes vector tokens, so both direction types take the same way through valueIn.
    const tokens =
      v.directionType === 'EXPRESSION' ? v.directionExpression : vectorTokens(v.directionAxis)
    return withUntils(lua, lua.steps, {
      path: { kind: 'direction', vector: valueIn(lua, tokens), feature, distance: v.max_distance },
      tool: toolAt(lua.at),
      speed,
      acceleration,
      inJoints: false,
    })
  },
  script: (_, lua) => writeMove(lua, lua.steps),
})
