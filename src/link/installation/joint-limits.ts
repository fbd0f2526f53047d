/*
 * Shares the joint limits that the backend tells for the open installation, and picks the reduced
 * or the normal bounds out of such a set.
 */
import { safetyJointLimitsApi } from '@/shared/paths'
import type { JointLimitSet } from '@/shared/wire/safety'
import { $service } from '../api/service'
import { sharedValue } from './shared-value'

export const jointLimits = sharedValue((options) =>
  $service(safetyJointLimitsApi.getJointLimits, 'get', undefined, options),
)

/** How far each joint may go in a safety mode. */
export const limitsOf = (limits: JointLimitSet, isReduced: boolean) =>
  isReduced
    ? { min: limits.reducedMin, max: limits.reducedMax }
    : { min: limits.normalMin, max: limits.normalMax }
