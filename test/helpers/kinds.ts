import { findKindsBy, loadKinds } from '@/program/load-kinds'
import type { Known, Wording, World } from '@/program/model/world'
import { NO_OFFSET } from '@/shared/geometry/kinematics'
import { robotDefault } from '@/shared/robot/robot-default'
import found from '@/start/nodes'
import { fill } from '@/texts/fill'

// Importing this gives the model its kinds.
findKindsBy(async () => found)
await loadKinds()

export const english: Wording = {
  t: (key, ...values) => fill(key.replace(/^(node|force|gripper|agv_ts_np)\./, ''), values),
  nameText: (name) => name,
  units: { system: 'METRIC', angle: 'angle' },
}

/** Everything exists, is taught and is valid, unless `known` says otherwise. */
export const testWorld = (known?: Partial<Known>, more?: Partial<World>): World => ({
  ...english,
  side: 'document',
  featurePose: () => NO_OFFSET,
  robot: robotDefault,
  known: { has: () => true, isTaught: () => true, isValid: () => true, ...known },
  ...more,
})
