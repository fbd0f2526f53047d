/*
 * Stores safety planes, obstacles and tool positions in a short form, and serves them completed. A
 * plane or an obstacle is set relative to a feature: its feature is looked up by id, and the
 * geometry is worked out from the pose found. This happens at each request, for the stored shapes
 * and for those in force, so no derived value is stored that could grow stale.
 */
import { dot, minus } from '@/shared/geometry/frame'
import { pose_trans } from '@/shared/geometry/pose'
import type { Obstacle, SafetyPlane, ToolPosition } from '@/shared/wire/installation'
import type { Box } from '../box'
import { subject, type Routes } from '../subject'

declare module '../subject' {
  interface Safety {
    planes: PlaneSetting[]
    obstacles: ObstacleSetting[]
    toolPositions: ToolPosition[]
  }
}

/** The rest follows from their features. */
type PlaneSetting = Omit<
  SafetyPlane,
  | 'feature_name'
  | 'feature_pose'
  | 'needRefresh'
  | 'plane_normal'
  | 'distance_to_origin'
  | 'parameter'
>
/**
 * The six bounds stay in the setting, since pose and size are worked out from them.
 */
type ObstacleSetting = Omit<
  Obstacle,
  'feature_name' | 'feature_pose' | 'needRefresh' | 'pose' | 'size'
>

function routes({ installation }: Box): Routes {
  const feature = (id: string) => {
    const { features } = installation.data
    // An unknown id falls back to the first feature. The list must not be empty, because both
    // callers take name and pose from the result.
    return features.find((one) => one.id === id) ?? features[0]
  }

  const plane = (setting: PlaneSetting): SafetyPlane => {
    const { name, pose } = feature(setting.feature_id)
    // Moves a point one unit along the feature's z axis out of its frame, then takes off the
    // origin, which leaves the direction alone. Unrotated at height 0.2, that is [0, 0, 1.2] less
    // [0, 0, 0.2], so [0, 0, 1].
    const normal = minus(pose_trans(pose, [0, 0, 1, 0, 0, 0]).slice(0, 3), pose.slice(0, 3))
    // The feature's origin projected on the normal, 0.2 in that example. The displacement goes
    // into the parameter alone: with -0.05 that ends in 0.15, while distance_to_origin stays 0.2.
    const distance = dot(normal, pose)
    return {
      ...setting,
      feature_name: name,
      feature_pose: pose,
      needRefresh: false,
      plane_normal: normal,
      distance_to_origin: distance,
      parameter: [...normal, distance + setting.displacement],
    }
  }

  const obstacle = (setting: ObstacleSetting): Obstacle => {
    const { name, pose } = feature(setting.feature_id)
    // Both lists keep the order x, y, z, as they are combined axis by axis.
    const low = [setting.x_minus, setting.y_minus, setting.z_minus]
    const high = [setting.x_plus, setting.y_plus, setting.z_plus]
    // The pillar below gets the centre [-0.35, 0, 0.25] and the size [0.1, 0.2, 0.5]. Its centre
    // is moved by the feature's pose without a turn of its own, so the box stays in line with the
    // feature's axes.
    const centre = low.map((value, axis) => (value + high[axis]) / 2)
    return {
      ...setting,
      feature_name: name,
      feature_pose: pose,
      needRefresh: false,
      pose: pose_trans(pose, [...centre, 0, 0, 0]),
      size: minus(high, low),
    }
  }

  // Tool positions go out as they are stored, since they have no feature to follow.
  return {
    'GET /api/installation/safety/safety-plane/all': () =>
      installation.data.safety.planes.map(plane),
    'GET /api/installation/safety/obstacle-marker/all': () =>
      installation.data.safety.obstacles.map(obstacle),
    'GET /api/installation/safety/tool-position/get-all': () =>
      installation.data.safety.toolPositions,

    'GET /api/installation/safety/safety-plane/ssb': () => installation.inForce.planes.map(plane),
    'GET /api/installation/safety/obstacle-marker/ssb': () =>
      installation.inForce.obstacles.map(obstacle),
    'GET /api/installation/safety/tool-position/ssb': () => installation.inForce.toolPositions,
  }
}

/**
 * The floor and the pillar refer to the features base and table by id, and take their places from
 * these.
 */
export default subject({
  safety: {
    planes: [
      {
        id: 'floor',
        plane_name: 'Floor',
        visible: true,
        feature_id: 'base',
        restriction: 'BOTH',
        restrict_elbow: false,
        displacement: -0.05,
        inverse: false,
      },
    ],
    obstacles: [
      {
        id: 'pillar',
        name: 'Pillar',
        visible: true,
        feature_id: 'table',
        restrict_elbow: false,
        disable: false,
        x_minus: -0.4,
        x_plus: -0.3,
        y_minus: -0.1,
        y_plus: 0.1,
        z_minus: 0,
        z_plus: 0.5,
      },
    ],
    toolPositions: [
      { toolId: 'flange', toolName: 'Flange', toolRadius: 0.05, position: [0, 0, 0], tcpId: '' },
      {
        toolId: 'gripper',
        toolName: 'Gripper',
        toolRadius: 0.06,
        position: [0, 0, 0.1],
        tcpId: '',
      },
    ],
  },
  routes,
})
