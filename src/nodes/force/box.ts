/*
 * Maps the Force fields to the settings for startForce and lets withOffset write them around the
 * node. control_type is not among these settings.
 */
import { inBox } from '@box/kinds'
import { withOffset } from '@box/script/moves'
import type { ForceSettings } from '@box/subjects/force-control/compliance'
import force from './kind'

// POINT and MOTION run as FRAME does.
export default inBox(force, {
  script(v, lua) {
    const settings: ForceSettings = {
      feature: v.feature,
      compliance: v.compliance,
      wrench: v.wrench,
      speedLimit: v.speed_limit,
      stiffness: v.stiff_scale,
      damping: v.damp_scale,
      environment: v.env_stiff,
    }
    withOffset(lua, 'startForce', settings)
  },
})
