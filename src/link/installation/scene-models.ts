import { shallowReactive } from 'vue'
import { installationGripperApi, programTreeApi } from '@/shared/paths'
import type { Pose } from '@/shared/wire/robot'
import type { TrajectoryPoints } from '@/shared/wire/socket'
import { emit, on } from '@/store/bus'
import { has } from '@/store/has'
import { getSensorModelData } from '../connection/sensors'
import { descriptionUrl } from '../api/description-url'
import { $service } from '../api/service'

declare global {
  interface BusEvents {
    /** The models on the flange, or what else the 3D views read once, are other ones. */
    reloadScene: undefined
  }
}

/** `modelPose` is in the frame of the flange. */
interface SceneModel {
  modelUrl: string
  modelPose: Pose
}

/** What the 3D views draw besides the arm. Its values are replaced, never edited. */
export const SceneModelStore = shallowReactive({
  modelMap: {} as Readonly<Partial<Record<'Gripper' | 'Sensor', SceneModel>>>,
  wayPointDataList: [] as readonly TrajectoryPoints[],
})

/** Without a model the place on the flange is empty. */
export function setSceneModel(place: 'Gripper' | 'Sensor', model?: SceneModel) {
  const { [place]: _replaced, ...others } = SceneModelStore.modelMap
  SceneModelStore.modelMap = model ? { ...others, [place]: model } : others
}

export async function loadGripperModel() {
  const grippers = has.gripperModel
    ? await $service(installationGripperApi.getAllGripper, 'get').catch(() => [])
    : []
  const shown = grippers.find(
    ({ enable, enableCollision, modelInfo }) => enable && enableCollision && modelInfo?.urdf,
  )
  const modelUrl = descriptionUrl(shown?.modelInfo?.urdf ?? '')
  setSceneModel('Gripper', shown && { modelUrl, modelPose: shown.mountPose })
}

export async function loadSensorModel() {
  const sensor = has.sensorModel ? await getSensorModelData() : undefined
  const isShown = sensor?.onoff === 1 && sensor.url
  setSceneModel('Sensor', isShown ? { modelUrl: sensor.url, modelPose: sensor.pose } : undefined)
}

export async function reloadSceneModels() {
  await Promise.allSettled([loadGripperModel(), loadSensorModel()])
  emit('reloadScene')
}

/** Has the backend work out the program's path anew: its points arrive as messages. */
export async function reloadTrajectoryPoints() {
  if (!has.trajectoryPoints) return
  SceneModelStore.wayPointDataList = []
  await $service(programTreeApi.stopTrajectoryCalculation, 'post')
  await $service(programTreeApi.trajectoryPoints, 'get')
}

on('trajectoryPoints', (points) => {
  const before = points.hasFirstWaypoint ? [] : SceneModelStore.wayPointDataList
  SceneModelStore.wayPointDataList = [...before, points]
})
