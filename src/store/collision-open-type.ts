/*
 * Reduces the controller's collision setting to one of four states. The order matters: the setting
 * starts as an empty string, so that is ruled out first.
 */
import { state } from './index'

export const CollisionOpenType = { untold: 0, on: 1, off: 2, unsupported: 3 } as const

/** What the controller tells of its collision protection. */
export function collisionOpenType() {
  const setting = state.data.collisionSetting
  if (!setting) return CollisionOpenType.untold
  if (!setting.is_dynamic_para_support) return CollisionOpenType.unsupported
  return setting.zolm_ws_config_setting ? CollisionOpenType.on : CollisionOpenType.off
}
