/*
 * Turns the node's fields into a `findWorkpiece` call and a line that sets the success flag.
 */
import { inBox } from '@box/kinds'
import { callOf } from '@box/script/quote'
import type { Search } from '@box/subjects/vision/workpieces'
import { isOwnKind } from '@/shared/robot/cameras'
import visual from './kind'

export default inBox(visual, {
  script(v, lua) {
    const isOwn = isOwnKind(lua.box.cameras.find(v.camera_id))
    // An empty type counts as an offset too; only the waypoint type doesn't.
    const givesOffset = v.variable_type !== 'waypoint_variable'
    // A row that the form doesn't show doesn't count.
    const search: Search = {
      cameraId: v.camera_id,
      givesOffset,
      basePose: v.base_pose.some(Boolean) ? v.base_pose : undefined,
      maxOffset: v.max_offset_flag && (isOwn || givesOffset) ? v.max_offset : undefined,
      repetitions: isOwn && v.auto_calibration_flag ? v.auto_calibration_attempts : 0,
      range: isOwn && v.max_search_range_flag ? v.max_search_range : 0,
    }
    // Without an expression the call gets no second argument at all.
    const markerId = isOwn && v.expression.length ? [lua.expression(v.expression)] : []
    const data = lua.variable(v.feature_variable)
    lua.line(`${data} = ${callOf('findWorkpiece', search, ...markerId)}`)
    // It must follow the search: the flag is true when that gave something, false when it gave
    // nil.
    lua.line(`${lua.variable(v.success_flag_name)} = ${data} ~= nil`)
  },
})
