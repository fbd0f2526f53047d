/*
 * Reads obstacles, safety planes and tool positions from the backend, and turns each entry into
 * plain data for the 3D views: a pose with sizes or a radius, and a colour with its opacity. The
 * readers hand the caller's options on to the request. The drawing functions need no connection
 * and leave their input as it is, so they can be mapped over whole lists.
 */
import { writeLog } from '@/host/log'
import { safetyObstacleApi, safetyPlaneApi, safetyToolPositionApi } from '@/shared/paths/pages'
import { getPlanePose } from '@/shared/geometry/pose'
import type { Obstacle, SafetyPlane, ToolPosition } from '@/shared/wire/installation'
import type { AskOptions } from '../api/options'
import { $service } from '../api/service'

// What the installation holds for the 3D views, and how they draw it.

export const getObstacleList = (options?: AskOptions) =>
  $service(safetyObstacleApi.getObstacleList, 'get', undefined, options)

export const getPlaneList = (options?: AskOptions) =>
  $service(safetyPlaneApi.getPlaneList, 'get', undefined, options)

export const getToolPositionData = (options?: AskOptions) =>
  $service(safetyToolPositionApi.getToolPositionList, 'get', undefined, options)

const BLUE = '#0004FF'
const GREEN = '#1EC81E'
const BLACK = '#000000'

/**
 * Without an obstacle the result is undefined, which adds nothing when it is spread into a
 * drawing.
 */
export const getCurItem3dColor = (obstacle?: Pick<Obstacle, 'disable'>) =>
  obstacle && { color: obstacle.disable ? BLACK : BLUE, opacity: 0.2 }

/**
 * Holds just the restrictions that differ from the usual look; one without an entry here is drawn
 * green and a little denser.
 */
const planeColors: Partial<Record<SafetyPlane['restriction'], { color: string; opacity: number }>> =
  {
    DISABLED: { color: BLACK, opacity: 0.2 },
    TRIGGER_REDUCED_MODE: { color: BLUE, opacity: 0.2 },
  }

export const getPlaneCurItem3dColor = ({ restriction }: Pick<SafetyPlane, 'restriction'>) =>
  planeColors[restriction] ?? { color: GREEN, opacity: 0.35 }

/** The pose of a plane. */
export function getCurItem3dData(
  plane?: Pick<SafetyPlane, 'plane_normal' | 'distance_to_origin' | 'displacement' | 'inverse'>,
) {
  if (!plane) return undefined
  const { plane_normal, distance_to_origin, displacement, inverse } = plane
  try {
    return getPlanePose(plane_normal, distance_to_origin, displacement, inverse)
  } catch (error) {
    writeLog(`RobotMath.getPlanePose error: ${error}`, { level: 'ERROR' })
    // If the error went on, `storeShapes` would break off at this plane, and neither the planes
    // nor the tool spheres would be updated.
    return [0, 0, 0, 0, 0, 0]
  }
}

export const planeDrawing = (plane: SafetyPlane) => ({
  plane_name: plane.plane_name,
  pose: getCurItem3dData(plane)!,
  ...getPlaneCurItem3dColor(plane),
})

/**
 * Height is taken along z and depth along y. The sizes don't depend on which bound is larger: 0.3
 * and -0.2 give 0.5 either way round.
 */
export const obstacleDrawing = (box: Obstacle) => ({
  name: box.name,
  width: Math.abs(box.x_plus - box.x_minus),
  height: Math.abs(box.z_plus - box.z_minus),
  depth: Math.abs(box.y_plus - box.y_minus),
  pose: box.pose,
  ...getCurItem3dColor(box),
})

export const sphereDrawing = ({ position, toolRadius }: ToolPosition) => ({
  pose: position,
  r: toolRadius,
})
