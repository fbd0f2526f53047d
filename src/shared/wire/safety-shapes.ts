import type { Identifier } from './identifier'
import type { Obstacle, SafetyPlane, TcpEntry, ToolPosition } from './installation'

export const MOST_SHAPES = { planes: 8, obstacles: 10, toolPositions: 3 }

/** Along the axes of an obstacle's feature, in any order. */
export const FACES = ['x_minus', 'y_minus', 'z_minus', 'x_plus', 'y_plus', 'z_plus'] as const
export type Faces = Pick<Obstacle, (typeof FACES)[number]>

declare global {
  interface BoxApi {
    'POST /api/installation/safety/safety-plane/new': () => SafetyPlane
    'POST /api/installation/safety/safety-plane/delete': (plane: { id: Identifier }) => boolean
    /** Copies the feature as it is now. */
    'POST /api/installation/safety/safety-plane/update-calculate': (
      plane: Pick<SafetyPlane, 'id' | 'displacement' | 'inverse' | 'feature_name'>,
    ) => boolean
    'POST /api/installation/safety/safety-plane/update-attribute': (
      plane: Pick<SafetyPlane, 'id' | 'plane_name' | 'restriction' | 'restrict_elbow' | 'visible'>,
    ) => boolean

    'POST /api/installation/safety/obstacle-marker/new': () => Obstacle
    'POST /api/installation/safety/obstacle-marker/delete': (obstacle: {
      id: Identifier
    }) => boolean
    /** Copies the feature as it is now. */
    'POST /api/installation/safety/obstacle-marker/update-calculate': (
      obstacle: Pick<
        Obstacle,
        'id' | 'name' | 'visible' | 'feature_name' | 'restrict_elbow' | 'disable' | keyof Faces
      >,
    ) => boolean
    'POST /api/installation/safety/obstacle-marker/update-attribute': (
      obstacle: Pick<Obstacle, 'id' | 'name' | 'visible'>,
    ) => boolean

    'GET /api/installation/safety/tool-position/all-tcp': () => TcpEntry[]
    'GET /api/installation/safety/tool-position/get-tcp-by-id': (query: {
      tcpId: string
    }) => TcpEntry | null
    'POST /api/installation/safety/tool-position/add': () => boolean
    'POST /api/installation/safety/tool-position/delete': (sphere: { toolId: string }) => boolean
    'POST /api/installation/safety/tool-position/update': (sphere: {
      toolId: string
      toolPosition: Pick<ToolPosition, 'toolName' | 'toolRadius' | 'position'> & {
        tcpid: string
      }
    }) => boolean
    /** The sphere's centre becomes that tool centre point. */
    'POST /api/installation/safety/tool-position/choose-tcp': (choice: {
      toolId: string
      tcpId: string
    }) => boolean
  }
}
