import { MOST_SHAPES } from '@/shared/wire/safety-shapes'
import type { Box } from '../../box/box'

/** Puts as many planes, obstacles and tool spheres in force as there can be, all clear of an arm that swings. */
export function fillWithShapes({ installation }: Box) {
  const { planes, obstacles, toolPositions } = installation.data.safety
  const many = <Shape>(length: number, make: (id: string, index: number) => Shape) =>
    Array.from({ length }, (_, index) => make(`shape-${index}`, index))

  installation.setSafety({
    planes: many(MOST_SHAPES.planes, (id, index) => ({
      ...planes[0],
      id,
      restrict_elbow: true,
      displacement: -0.05 * (index + 1),
    })),
    obstacles: many(MOST_SHAPES.obstacles, (id, index) => ({
      ...obstacles[0],
      id,
      restrict_elbow: true,
      z_minus: 0.05 * index,
    })),
    toolPositions: many(MOST_SHAPES.toolPositions, (toolId, index) => ({
      ...toolPositions[0],
      toolId,
      position: [0, 0, 0.05 * index],
    })),
  })
  installation.apply()
}
