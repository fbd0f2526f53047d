/*
 * Reads the collision settings, typing each text by its look, and sends a whole setting back.
 */
import { $service } from '@/link/api/service'
import { safetyCollisionApi as api } from '@/shared/paths'
import { COLLISION_OFF, type CollisionSetting } from '@/shared/wire/collision'

const DEFAULTS: CollisionSetting = {
  collision_level: '',
  move_limit_init_val: 100,
  non_stop_ability_control: false,
  reset_protection_stop: 0,
  operate_mode: 0,
  over_force_protective: false,
}

function valueOf(name: string, text: string) {
  // The level stays text. `Number` makes 0 of a blank text, so without the `trim` check a missing
  // level would be read as off.
  if (name === 'collision_level') return text.trim() && Number(text) === 0 ? COLLISION_OFF : text
  if (text === 'true' || text === 'false') return text === 'true'
  return Number.isNaN(Number(text)) ? text : Number(text)
}

/** The box tells each value as text, and takes them back typed, also those that no page knows. */
export async function readCollision(signal: AbortSignal): Promise<CollisionSetting> {
  const texts = await $service(api.getCollision, 'get', undefined, { signal })
  // A null is left out, so that it can't overwrite its default below. Names that `DEFAULTS` lacks
  // are kept.
  const values = Object.entries(texts)
    .filter(([, text]) => text !== null)
    .map(([name, text]) => [name, valueOf(name, `${text}`)])
  return { ...DEFAULTS, ...Object.fromEntries(values) }
}

export const storeCollision = (setting: CollisionSetting) =>
  $service(api.collisionUpdate, 'post', setting)
