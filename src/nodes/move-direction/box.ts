import { inBox } from '@box/kinds'
import { toolChoiceOf } from '@box/script/moves'
import { Incomplete } from '@box/script/names'
import { targetIn } from '../common/box/waypoints'
import moveDirection from './kind'

// The assembly takes the line from `lua.orderOf`, and may give it a distance and other endings.
export default inBox(moveDirection, {
  order(v, lua) {
    const [from, to] = lua.steps.map((point) => targetIn(lua, lua.placeOf(point)))
    if (!to) throw new Incomplete()
    return {
      path: { kind: 'between', from, to },
      tool: toolChoiceOf(v),
      speed: v.toolSpeed,
      acceleration: v.toolAcceleration,
      inJoints: false,
    }
  },
  script: (_, lua) => lua.call('runMove', lua.orderOf(lua.at.node)),
})
