import { installationToolIoApi } from '@/shared/paths'
import { rs485Name } from '@/shared/robot/rs485-sensors'
import { poll } from '@/shared/waiting/pause'
import type { Pose } from '@/shared/wire/robot'
import { dispatch, state } from '@/store'
import { has } from '@/store/has'
import { getRobotProxy } from '../sdk/sdk'
import { inBackground, unlessAborted, type Connection } from './connection'
import { descriptionUrl } from '../api/description-url'
import { $service } from '../api/service'
import { WAITS } from '../waits'

const isConnected = (model: string) =>
  getRobotProxy().getRobotState().getTcpForceSensorStatus(model)

/** A force sensor answers, or no longer: the one that is built in, or else the one on the tool's port. */
export function noteSensor(isAnswering: boolean) {
  const { sensorInnerOnoff, sensor485Onoff } = state.data
  const isRs485 = !sensorInnerOnoff && sensor485Onoff
  dispatch('data/sensorInnerConnection', isAnswering && sensorInnerOnoff ? 1 : 0)
  dispatch('data/sensorRs485Connection', isAnswering && isRs485 ? 1 : 0)
}

/** A message tells only once that a sensor is lost or back, and only while the link is open. */
export async function readSensorConnection({ signal }: Connection) {
  async function ask() {
    const { sensorInnerOnoff, sensor485Onoff } = state.data
    if (sensorInnerOnoff) return isConnected('embedded')
    if (!sensor485Onoff || !has.rs485Diagnostics) return undefined
    const options = { signal, silent: true }
    const { model } = await $service(installationToolIoApi.getRs485Now, 'get', undefined, options)
    return model ? isConnected(model) : undefined
  }
  const isAnswering = await poll(ask, WAITS.resend, () => true, signal)
  if (isAnswering !== undefined) noteSensor(isAnswering)
}

interface SensorModel {
  /** 1: the sensor is on, 0: it is off, -1: it has no model. */
  onoff: 1 | 0 | -1
  url: string
  pose: Pose
}

const NO_MODEL: SensorModel = { onoff: -1, url: '', pose: [0, 0, 0, 0, 0, 0] }

/** The force sensor on the tool's RS485 port, as the 3D view draws it. */
export async function getSensorModelData(): Promise<SensorModel> {
  try {
    const sensor = await $service(installationToolIoApi.getRs485Now, 'get')
    const { isActivate = false, type, brand, model, urdf, pose } = sensor
    dispatch('data/sensor485Onoff', isActivate)
    const isNamed = isActivate && type && brand && model
    if (has.rs485Diagnostics && isNamed && !state.data.sensorRs485Connection) {
      const answers = await isConnected(model).catch(() => false)
      dispatch('data/sensorRs485Connection', answers ? 1 : 0)
    }
    if (!urdf) return NO_MODEL
    const url = descriptionUrl(urdf)
    return { onoff: isActivate ? 1 : 0, url, pose: pose ?? NO_MODEL.pose }
  } catch {
    return NO_MODEL
  }
}

/** Brand and model of the sensor on the tool's RS485 port. */
export async function readRs485Name(options: { signal: AbortSignal }) {
  const [choices, sensor] = await Promise.all([
    $service(installationToolIoApi.getRs485List, 'get', undefined, options),
    $service(installationToolIoApi.getRs485Now, 'get', undefined, options),
  ])
  return rs485Name(choices, sensor)
}

/** The force sensor that is built into the arm. */
export async function readFtSensor(connection: Connection, model: string) {
  dispatch('data/sensorInnerOnoff', true)
  const info = $service(installationToolIoApi.getInnerSensorInfo, 'get', { model }, connection)
  inBackground(info.then(({ range }) => dispatch('data/innerForceAxis', range?.length ?? 0)))
  if (state.data.sensorInnerConnection) return
  const answers = await unlessAborted(connection, isConnected('embedded'))
  dispatch('data/sensorInnerConnection', answers ? 1 : 0)
}
