/*
 * Supplies the example reference point and stores what a run has found for a point.
 */
import type { ReferencePoint } from '@/shared/wire/welding-cell'
import type { Box } from '../../../box'

/**
 * One array shared by q, tcp and pose_offset, so it must not be changed in place.
 */
const ZEROS = [0, 0, 0, 0, 0, 0]

export const TABLE_CORNER: ReferencePoint = {
  uuid: '5b0c1f0e-7a42-4c8d-9e31-2f6d8a4b7c10',
  name: 'Table corner',
  type: 'Common',
  q: ZEROS,
  tcp: ZEROS,
  tcp_pose: [0.4, -0.2, 0.16, Math.PI, 0, 0],
  pose_offset: ZEROS,
}

/** A run has found where the point lies. */
export function storeReferencePoint(
  { installation }: Box,
  uuid: string,
  place: Partial<Pick<ReferencePoint, 'q' | 'tcp' | 'tcp_pose'>>,
) {
  // An unknown uuid leaves each point as it was.
  const referencePoints = installation.data.referencePoints.map((point) =>
    point.uuid === uuid ? { ...point, ...place } : point,
  )
  installation.set({ referencePoints })
}
