/*
 * Runs the loading of models, the collecting of the path and the drawing helpers against a fake
 * backend, whose answers are keyed by method and path. The interface version in the store decides
 * through `has` what is asked for at all. `SceneModelStore` is shared, so each step starts from
 * what the one before has left in it.
 */
import { expect, test, vi } from 'vitest'
import { fakeBackend } from '@test/helpers/fake-backend'
import { dispatch } from '@/store'
import { emit, on } from '@/store/bus'
import { getCurItem3dData, getPlaneCurItem3dColor } from './scene'
import { reloadSceneModels, reloadTrajectoryPoints, SceneModelStore } from './scene-models'

vi.mock('../carriers', () => import('@test/helpers/fake-robot'))
vi.mock('@/kit/toast', () => ({ toast: vi.fn() }))

const backend = fakeBackend()
const GRIPPERS = 'GET /api/installation/general/gripper/query-all'
dispatch('ipConnect/backendIP', '127.0.0.1')
dispatch('ipConnect/reqUrl', 'http://127.0.0.1:8090')
dispatch('ipConnect/backendInterfaceVersion', '1.42.0.0')

test('the first gripper that is in use and has a model is drawn, and the sensor if it is on', async () => {
  let reloads = 0
  on('reloadScene', () => reloads++)
  const modelInfo = { urdf: 'a.urdf' }
  const used = { enable: true, enableCollision: true }
  // The first gripper is not enabled and the second has no `urdf`, so the third is the first that
  // passes, and its pose `[1]` is expected. The fourth would pass too, but comes later.
  backend.answer = {
    [GRIPPERS]: [
      { ...used, enable: false, modelInfo },
      { ...used, modelInfo: {} },
      { ...used, modelInfo, mountPose: [1] },
      { ...used, modelInfo, mountPose: [2] },
    ],
    'GET /api/installation/general/toolIo/rs485-sensor-setting': {
      isActivate: true,
      urdf: 'b.urdf',
    },
  }
  await reloadSceneModels()
  const folder = 'http://127.0.0.1:8090/public/vuro_description'
  expect(SceneModelStore.modelMap).toEqual({
    Gripper: { modelUrl: `${folder}/a.urdf`, modelPose: [1] },
    Sensor: { modelUrl: `${folder}/b.urdf`, modelPose: [0, 0, 0, 0, 0, 0] },
  })

  // The answers are still in place here, so the empty map comes from the version alone.
  dispatch('ipConnect/backendInterfaceVersion', '1.17.0.0') // another box, which knows of neither
  await reloadSceneModels()
  expect(SceneModelStore.modelMap).toEqual({})

  // Both models are loaded again first; otherwise the map would be empty already, and clearing it
  // would prove nothing.
  dispatch('ipConnect/backendInterfaceVersion', '1.42.0.0')
  await reloadSceneModels()
  backend.answer = {}
  await reloadSceneModels()
  expect(SceneModelStore.modelMap).toEqual({})
  expect(reloads).toBe(4)
})

test('the path of the program is collected from its first waypoint on', async () => {
  const part = (hasFirstWaypoint: boolean) => ({
    hasFirstWaypoint,
    points: [],
    trajectoryPoints: [],
  })
  // This part comes before a first waypoint. The next one has it and starts the list anew, so
  // three parts remain and not four.
  emit('trajectoryPoints', part(false))
  for (const isFirst of [true, false, false]) emit('trajectoryPoints', part(isFirst))
  expect(SceneModelStore.wayPointDataList).toHaveLength(3)

  // The list is emptied before either request goes out, so it is empty however the second one
  // ends, for which no answer is set.
  backend.answer = { 'POST /api/program-v2/stop-trajectory-calculation': true }
  await reloadTrajectoryPoints().catch(() => {})
  expect(SceneModelStore.wayPointDataList).toEqual([])
})

test('what cannot be computed fails nobody', async () => {
  const plane = { plane_normal: [0, 0, 0], distance_to_origin: 1, displacement: 0, inverse: false }
  expect(getCurItem3dData(plane)).toEqual([0, 0, 0, 0, 0, 0])
  expect(getPlaneCurItem3dColor({ restriction: 'BOTH' }).color).toBe('#1EC81E')
})
