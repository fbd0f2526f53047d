/*
 * Turns a circle node and its two waypoints into one movement order, then writes that order
 * together with the conditions that may end it.
 */
import { Orientation } from '@box/controller/arm-ways'
import { inBox } from '@box/kinds'
import { Incomplete } from '@box/script/names'
import type { ScriptWriter } from '@box/script/writer'
import { childrenOf } from '@/program/model/outline'
import { withUntils, writeMove } from '../common/box/untils'
import { motionTo, targetIn } from '../common/box/waypoints'
import circle from './kind'

const untilsIn = (lua: ScriptWriter) =>
  lua.steps.flatMap((point) => childrenOf(point).filter(({ disabled }) => !disabled))

// A circle has its end point's speed and blend, and watches both points' conditions throughout.
export default inBox(circle, {
  isLabelInside: true,
  order(v, lua) {
    // The first enabled point is the via point, the second the end; with fewer than two there is
    // no circle.
    const [via, end] = lua.steps.map(lua.placeOf)
    if (!end) throw new Incomplete()
    const orientation = v.circle_path_mode
    // Turns count only when selected and the orientation isn't fixed: 2 and 0.3 then make 2.3,
    // otherwise a full circle is one round.
    const isCounted = v.number_of_turns_selection && orientation !== Orientation.fixed
    const rounds = isCounted ? v.number_of_turns + v.decimal_of_turns : 1
    const [turns, to] = [v.full_circle ? rounds : undefined, targetIn(lua, end)]
    return withUntils(lua, untilsIn(lua), {
      ...motionTo(lua, end),
      path: { kind: 'circle', via: targetIn(lua, via), to, orientation, turns },
    })
  },
  script(_, lua) {
    lua.children() // only their labels, for their breakpoints
    lua.label()
    writeMove(lua, untilsIn(lua))
  },
})
