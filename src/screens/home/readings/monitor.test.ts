/*
 * Checks when the collision level appears as a number, as switched off, or not at all.
 */
import { expect, test } from 'vitest'
import { dispatch } from '@/store'
import { readings } from './monitor'

// An older protocol ignores the setting and shows 3. A newer one shows 3 for an empty text too,
// but no row for an empty object.
test.each([
  ['3', false, { zolm_ws_config_setting: false }],
  ['3', true, ''],
  ['3', true, { is_dynamic_para_support: true, zolm_ws_config_setting: true }],
  ['collision.Close', true, { is_dynamic_para_support: true, zolm_ws_config_setting: false }],
  [undefined, true, {}],
] as const)(
  'the collision level reads %s (new protocol: %s, setting: %j)',
  (value, isNew, setting) => {
    // Without this link the level would read as a dash.
    dispatch('ipConnect/controlWsRes', true)
    dispatch('data/collision_level', 3)
    dispatch('data/isNewProtocolRobot', isNew)
    dispatch('data/collisionSetting', setting)
    expect(readings.value.find(({ caption }) => caption === 'Collision Level')?.value).toBe(value)
  },
)
