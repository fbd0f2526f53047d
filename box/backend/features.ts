/*
 * Lists the installation's features, followed by the open program's reference points in the shape
 * of features. The prefix of their ids is what tells them apart afterwards.
 */
import { NO_OFFSET } from '@/shared/geometry/kinematics'
import type { Feature } from '@/shared/wire/installation'
import type { Box } from '../box'

const ID_START = 'reference-'

export const isReferencePoint = ({ id }: Feature) => id.startsWith(ID_START)

/** A reference point of the open program's pallets hides a feature of the same name. */
export function featuresOf({ installation, named }: Box): Feature[] {
  const points = named.referencePoints.map(({ name, pose, position, tcpOffset }) => ({
    id: ID_START + name,
    name,
    type: 'Point' as const,
    hasDefined: true,
    pose,
    joint: position,
    tcpOffset: tcpOffset ?? NO_OFFSET,
  }))
  // Names are compared exactly, and the feature is only left out of this list; the installation
  // keeps it.
  const isHidden = ({ name }: Feature) => points.some((point) => point.name === name)
  return [...installation.data.features.filter((feature) => !isHidden(feature)), ...points]
}
