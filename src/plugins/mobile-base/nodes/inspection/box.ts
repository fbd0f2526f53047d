/*
 * Turns the visual inspection node into script: a move to the taught waypoint, then the
 * recognition result into the node's variable.
 */
import { inBox } from '@box/kinds'
import { callOf } from '@box/script/quote'
import { armOrder, taughtTarget, writeResult } from '@box/subjects/base-tasks/script'
import inspection from './kind'

export default inBox(inspection, {
  order: (v, lua) => armOrder(taughtTarget(lua, v.inspection_waypoint)),
  script(v, lua) {
    // Must come first: the view is judged from where the arm then stands.
    lua.call('runMove', lua.orderOf(lua.at.node))
    writeResult(lua, v.result_variable, callOf('isFruitInView'))
  },
})
