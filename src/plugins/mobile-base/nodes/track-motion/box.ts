/*
 * Writes a track-motion node as a `followRail` call whose result goes into the chosen variable.
 */
import { inBox } from '@box/kinds'
import { Incomplete } from '@box/script/names'
import { callOf } from '@box/script/quote'
import { writeResult } from '@box/subjects/base-tasks/script'
import trackMotion from './kind'

export default inBox(trackMotion, {
  script(v, lua) {
    const speed = v.linear_speed || 0
    // A distance of 0 counts as unset too. At speed 0 the check is skipped.
    if (speed && v.vision_enable && !v.vision_distance)
      throw new Incomplete('The trigger distance is not set')
    const reach = v.vision_enable ? v.vision_distance : undefined
    writeResult(lua, v.vision_result, callOf('followRail', speed, reach))
  },
})
