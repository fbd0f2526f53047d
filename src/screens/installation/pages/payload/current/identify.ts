import { writeLog } from '@/host/log'
import { $service } from '@/link/api/service'
import type { Run } from '@/link/motion/unattended'
import { getRobotProxy } from '@/link/sdk/sdk'
import { installationPayloadApi } from '@/shared/paths'
import { pause } from '@/shared/waiting/pause'
import type { Code, Joints } from '@/shared/wire/robot'

const TEST_FILE = 'payload_test_data.csv'
const PACE = { acceleration: Math.PI / 18, speed: Math.PI / 36 }
const STILL_COMPUTING = 1

const algorithm = () => getRobotProxy().getRobotAlgorithm()
const manage = () => getRobotProxy().getRobotManage()

async function obeyed(order: Promise<Code>) {
  const code = await order
  if (code) throw new Error(`Refused with ${code}`)
}

/** Gives the controller's code: 0 when it has found a payload. */
async function compute(fileName: string, signal: AbortSignal) {
  signal.throwIfAborted()
  await obeyed(algorithm().payloadIdentify1(fileName)) // or the result before would be read
  for (;;) {
    const code = await algorithm().payloadCalculateFinished()
    signal.throwIfAborted()
    if (code !== STILL_COMPUTING) return code
    await pause(1000, signal)
  }
}

/** Whether the controller could find a payload at these points. */
export async function arePointsFit([point1, point2, point3]: Joints[], signal: AbortSignal) {
  const request = { point1, point2, point3, fileName: TEST_FILE }
  try {
    if (!(await $service(installationPayloadApi.payloadIdentifyFile, 'post', request, { signal })))
      return false
    const code = await compute(TEST_FILE, signal)
    if (code) writeLog(`预筛选失败，轨迹点不可用，ret=${code}`)
    return !code
  } catch {
    signal.throwIfAborted()
    return false
  }
}

/** From the first point to the last and back. Gives the name of the record. */
export async function recordTrajectory([first, second, third]: Joints[], { goTo }: Run) {
  const fileName = `payload_estimation_current-${Date.now()}.csv`
  if (!(await goTo(first, PACE))) writeLog('电流负载Already at start position.')
  try {
    await obeyed(manage().startRecord(fileName))
    for (const point of [second, third, second, first]) await goTo(point, PACE)
  } finally {
    await manage().stopRecord()
  }
  return fileName
}

/** The centre of gravity is missing where the controller has found none. */
export async function identify(fileName: string, signal: AbortSignal) {
  const code = await compute(fileName, signal)
  writeLog(code ? `电流负载计算失败！ret=${code}` : '电流负载计算完成！')
  if (code) throw new Error(`No payload was found: ${code}`)
  const [mass, cog] = await algorithm().getPayloadIdentifyResult()
  if (!Number.isFinite(mass)) throw new Error('The result has no mass')
  return { mass, cog: cog?.length === 3 ? cog : undefined }
}
