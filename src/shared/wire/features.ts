import type { Feature } from './installation'
import type { Pose } from './robot'

declare global {
  interface BoxApi {
    'POST /api/installation/general/features/addPoint': () => Feature
    'POST /api/installation/general/features/addLine': () => Feature
    'POST /api/installation/general/features/addPlane': () => Feature
    /** Of a point, also one of a line or plane. A pose out of reach has nulls for its joints. */
    'PUT /api/installation/general/features/update': (point: {
      name: string
      tcpOffset: Pose
      jointPositions: readonly (number | null)[]
      pose: Pose
      hasDefined: boolean
    }) => void
    'PUT /api/installation/general/features/rename': (names: {
      name: string
      newName: string
    }) => void
    'DELETE /api/installation/general/features/remove': (query: { name: string }) => void
  }
}
