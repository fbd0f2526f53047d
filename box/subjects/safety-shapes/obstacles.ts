/*
 * Serves the obstacle markers over the shared list edits. What is stored are the faces, the flags
 * and a copy of the feature; pose, size and the comparison with the present features are worked
 * out for each reply. The list under "all" comes from the edited settings and the one under "ssb"
 * from those in force.
 */
import { randomUUID } from 'node:crypto'
import { nextFreeName } from '@/shared/formats/names'
import { cuboidOf, facesOf, placesOf } from '@/shared/geometry/cuboid'
import type { Obstacle } from '@/shared/wire/installation'
import { featuresOf } from '../../backend/features'
import type { Box } from '../../box'
import type { Routes } from '../../subject'
import { compared, newCopy, NO_COPY } from './copies'
import { shapeList } from './lists'

/**
 * The omitted fields are derived in shown, so they can't go stale in storage.
 */
export type ObstacleSetting = Omit<Obstacle, 'needRefresh' | 'pose' | 'size'>

export function obstacleRoutes(box: Box): Routes {
  const obstacles = shapeList(box, 'obstacles')
  const features = () => featuresOf(box)
  const nameOf = ({ name }: ObstacleSetting) => name
  const shown = (obstacle: ObstacleSetting): Obstacle => ({
    ...obstacle,
    ...cuboidOf(obstacle),
    ...compared(obstacle, features()),
  })

  return {
    'GET /api/installation/safety/obstacle-marker/all': () => obstacles.all().map(shown),
    'GET /api/installation/safety/obstacle-marker/ssb': () =>
      box.installation.inForce.obstacles.map(shown),
    'POST /api/installation/safety/obstacle-marker/new': () =>
      shown(
        obstacles.add({
          id: randomUUID(),
          name: nextFreeName(obstacles.all().map(nameOf), 'Obstacle'),
          visible: true,
          restrict_elbow: false,
          disable: false,
          ...facesOf([0, 0, 0, 0, 0, 0]),
          ...NO_COPY,
        }),
      ),
    'POST /api/installation/safety/obstacle-marker/delete': ({ id }) => obstacles.remove(id),
    'POST /api/installation/safety/obstacle-marker/update-calculate'(obstacle) {
      // Fields are picked by name because clients may send back a whole shown obstacle, derived
      // values included.
      const { id, name, visible, restrict_elbow, disable, feature_name } = obstacle
      // newCopy needs the obstacle as stored, so this comes before the change; an unknown id ends
      // the request here.
      const copy = newCopy(feature_name, obstacles.find(id), features())
      const faces = facesOf(placesOf(obstacle))
      return obstacles.change(id, { name, visible, restrict_elbow, disable, ...faces, ...copy })
    },
    'POST /api/installation/safety/obstacle-marker/update-attribute': ({ id, name, visible }) =>
      obstacles.change(id, { name, visible }),
  }
}
