import { shallowRef, watch } from 'vue'
import { dispatch } from '@/store'
import { on } from '@/store/bus'
import { has } from '@/store/has'
import {
  getCurItem3dColor,
  getCurItem3dData,
  getObstacleList,
  getPlaneCurItem3dColor,
  getPlaneList,
  getToolPositionData,
} from './scene'
import { sharedValue } from './shared-value'

declare global {
  interface BusEvents {
    /** The safety settings of the installation are other ones. */
    updateInsModel: undefined
  }
}

/** The tool as its safety planes see it, in the frame of the tool centre point. */
export const toolSpheres = shallowRef<{ pose: number[]; r: number }[]>([])

/** Planes and boxes whose frame is gone are not drawn. */
const isPlaced = ({ feature_name }: { feature_name: string }) => !!feature_name

const shapes = sharedValue((options) =>
  Promise.all([
    has.safetyShapes ? getObstacleList(options) : [],
    has.safetyShapes ? getPlaneList(options) : [],
    has.toolPositions ? getToolPositionData(options) : [],
  ]),
)

function storeShapes() {
  const [obstacles, planes, tools] = shapes.value ?? [[], [], []]
  dispatch(
    'data/cacheBoxesList',
    obstacles.filter(isPlaced).map((box) => ({
      name: box.name,
      width: Math.abs(box.x_plus - box.x_minus),
      height: Math.abs(box.z_plus - box.z_minus),
      depth: Math.abs(box.y_plus - box.y_minus),
      pose: box.pose,
      ...getCurItem3dColor(box),
    })),
  )
  dispatch(
    'data/cachePlanesList',
    planes.filter(isPlaced).map((plane) => ({
      plane_name: plane.plane_name,
      pose: getCurItem3dData(plane)!,
      ...getPlaneCurItem3dColor(plane),
    })),
  )
  toolSpheres.value = tools.map(({ position, toolRadius }) => ({ pose: position, r: toolRadius }))
}

/** Keeps what the installation draws around the arm as it is in the box, for all 3D views. */
export function followShapes() {
  shapes.follow()
  watch(() => shapes.value, storeShapes)
  on('updateInsModel', () => void shapes.reload())
}
