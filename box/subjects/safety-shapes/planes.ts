/*
 * Turns stored planes into the four numbers that the fence measures with, and serves their routes.
 * A plane keeps its own copy of a feature's pose, so its geometry needs no look at the feature
 * list; that list only serves for the comparison in replies and for taking a new copy.
 */
import { randomUUID } from 'node:crypto'
import { nextFreeName } from '@/shared/formats/names'
import { dot, frameOf, rotated, times } from '@/shared/geometry/frame'
import type { SafetyPlane } from '@/shared/wire/installation'
import { featuresOf } from '../../backend/features'
import type { Box } from '../../box'
import type { Routes } from '../../subject'
import { compared, newCopy, NO_COPY } from './copies'
import { shapeList } from './lists'

export type PlaneSetting = Omit<
  SafetyPlane,
  'needRefresh' | 'plane_normal' | 'distance_to_origin' | 'parameter'
>

/** The normal of `parameter` points to the forbidden side: along the feature's Z, or with `inverse` against it. */
export function planeGeometry({ feature_pose, displacement, inverse }: PlaneSetting) {
  // A frame at y = 0.2 turned by -90° about X has its Z along +y, so the normal is [0, 1, 0] and
  // the distance 0.2.
  const normal = rotated(frameOf(feature_pose).rotation, [0, 0, 1])
  const distance = dot(normal, feature_pose)
  // Negating all four numbers keeps the plane and swaps its sides: [0, 1, 0, 0.2] becomes [0, -1,
  // 0, -0.2]. The displacement is added before that, so it counts along the feature's Z either
  // way.
  return {
    plane_normal: normal,
    distance_to_origin: distance,
    parameter: times([...normal, distance + displacement], inverse ? -1 : 1),
  }
}

export function planeRoutes(box: Box): Routes {
  const planes = shapeList(box, 'planes')
  const features = () => featuresOf(box)
  const nameOf = ({ plane_name }: PlaneSetting) => plane_name
  const shown = (plane: PlaneSetting): SafetyPlane => ({
    ...plane,
    ...planeGeometry(plane),
    ...compared(plane, features()),
  })

  // A new plane starts as DISABLED, a restriction that the fence puts in none of its lists.
  return {
    'GET /api/installation/safety/safety-plane/all': () => planes.all().map(shown),
    'GET /api/installation/safety/safety-plane/ssb': () =>
      box.installation.inForce.planes.map(shown),
    'POST /api/installation/safety/safety-plane/new': () =>
      shown(
        planes.add({
          id: randomUUID(),
          plane_name: nextFreeName(planes.all().map(nameOf), 'Safety plane'),
          visible: true,
          restriction: 'DISABLED',
          restrict_elbow: false,
          displacement: 0,
          inverse: false,
          ...NO_COPY,
        }),
      ),
    'POST /api/installation/safety/safety-plane/delete': ({ id }) => planes.remove(id),
    'POST /api/installation/safety/safety-plane/update-calculate'(plane) {
      const { id, displacement, inverse, feature_name } = plane
      const copy = newCopy(feature_name, planes.find(id), features())
      return planes.change(id, { displacement, inverse, ...copy })
    },
    'POST /api/installation/safety/safety-plane/update-attribute'(plane) {
      // Displacement, inverse and feature are ignored here, so a rename can't move the plane.
      const { id, plane_name, restriction, restrict_elbow, visible } = plane
      return planes.change(id, { plane_name, restriction, restrict_elbow, visible })
    },
  }
}
