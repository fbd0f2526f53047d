/*
 * Collects what is needed to draw the connected arm into one record: its parts, joint differences
 * and number of joints, and the models on its flange. An attachment that fails to load is logged
 * and left out, whereas a failing arm model rejects the whole read.
 */
import { writeLog } from '@/host/log'
import { getModelUrl } from '@/link/connection/arms'
import { SceneModelStore } from '@/link/installation/scene-models'
import { state } from '@/store'
import type { ArmLook } from './arm'
import { loadModel } from './load'

/** Reads the description of the connected arm and of what hangs on its flange. */
export async function readLook(): Promise<ArmLook> {
  const address = state.data.modelUrl || (await getModelUrl())
  writeLog(`存入的机器人型号为 ${state.data.robotModelType}`)
  writeLog(`机器人模型的获取地址： ${address}`)
  const packages = `${address.split('/public/')[0]}/vuro_description`
  const load = (from: string) => loadModel(from, packages)

  // These loads start before the arm's own, so all run side by side. Each gives a list of one or
  // none, which flat() joins.
  const mounted = Object.values(SceneModelStore.modelMap).map(async ({ modelUrl, modelPose }) => {
    try {
      return [{ parts: await load(modelUrl), pose: modelPose }]
    } catch (error) {
      writeLog(`Failed to load other model: ${error}`, { level: 'ERROR' })
      return []
    }
  })
  return {
    parts: await load(address),
    differences: state.data.dhParam3D,
    dof: state.data.robotDof,
    mounted: (await Promise.all(mounted)).flat(),
  }
}
