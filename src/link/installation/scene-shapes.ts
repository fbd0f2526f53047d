import { shallowRef, watch } from 'vue'
import { dispatch } from '@/store'
import { on } from '@/store/bus'
import { has } from '@/store/has'
import {
  getObstacleList,
  getPlaneList,
  getToolPositionData,
  obstacleDrawing,
  planeDrawing,
  sphereDrawing,
} from './scene'
import { sharedValue } from './shared-value'

declare global {
  interface BusEvents {
    /** The safety settings of the installation are other ones. */
    updateInsModel: undefined
  }
}

/** The tool as its safety planes see it, in the frame of the flange. */
export const toolSpheres = shallowRef<{ pose: number[]; r: number }[]>([])

/** Planes and boxes without a feature are not drawn. */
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
  dispatch('data/cacheBoxesList', obstacles.filter(isPlaced).map(obstacleDrawing))
  dispatch('data/cachePlanesList', planes.filter(isPlaced).map(planeDrawing))
  toolSpheres.value = tools.map(sphereDrawing)
}

/** Keeps what the installation draws around the arm as it is in the box, for all 3D views. */
export function followShapes() {
  shapes.follow()
  watch(() => shapes.value, storeShapes)
  on('updateInsModel', () => void shapes.reload())
}
