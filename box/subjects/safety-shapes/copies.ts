import { NO_OFFSET } from '@/shared/geometry/kinematics'
import { isSamePose } from '@/shared/geometry/pose'
import { nameOfFrame } from '@/shared/robot/features'
import type { Feature, SafetyPlane } from '@/shared/wire/installation'
import { Refusal } from '../../doors/refusal'

/** What a plane or an obstacle keeps of its feature: no later edit of that moves what is enforced. */
export type Copy = Pick<SafetyPlane, 'feature_id' | 'feature_name' | 'feature_pose'>

export const NO_COPY: Copy = { feature_id: '', feature_name: '', feature_pose: NO_OFFSET }

export const copyOf = ({ id, name, pose }: Feature): Copy => ({
  feature_id: id,
  feature_name: name,
  feature_pose: pose,
})

/** The name that its feature has now, and whether that has moved since. */
export function compared(copy: Copy, features: Feature[]) {
  const feature =
    features.find(({ id }) => id === copy.feature_id) ??
    features.find(({ name }) => name === copy.feature_name)
  return {
    feature_name: feature?.name ?? copy.feature_name,
    needRefresh: !!feature?.hasDefined && !isSamePose(feature.pose, copy.feature_pose),
  }
}

/** A shape whose own feature is gone, or has lost its frame, keeps the copy that it has. */
export function newCopy(name: string, before: Copy, features: Feature[]): Partial<Copy> {
  const feature = features.find((one) => one.name === name)
  if (feature?.hasDefined && nameOfFrame(feature) !== 'Tool') return copyOf(feature)
  if (name === compared(before, features).feature_name) return {}
  throw new Refusal(400, 'This feature cannot be copied', '无法复制该坐标系')
}
