/*
 * Looks for a sensor in a fixed order, and the first hit wins: the built-in one, then the one on
 * RS485, then the one selected in the robot's configuration. The first two are judged by the
 * state, and the robot is asked for the selected name only if neither is there.
 */
import { currentArm } from '@/link/connection/connection'
import { readRs485Name } from '@/link/connection/sensors'
import { getRobotProxy } from '@/link/sdk/sdk'
import { state } from '@/store'
import { has } from '@/store/has'
import { t } from '@/texts'

export interface Sensor {
  value: 'none' | 'embedded' | 'rs485' | 'usb'
  name: string
}

/** The force sensor that a hand on the arm can be felt with. Older backends look for it in other places. */
export async function findSensor(): Promise<Sensor | undefined> {
  const { sensorInnerOnoff, innerForceAxis, sensor485Onoff } = state.data
  if (has.handGuideSensorChoice && sensorInnerOnoff && innerForceAxis)
    return builtIn(innerForceAxis)
  if (!has.handGuideSensorForced) return undefined
  if (sensor485Onoff) return { value: 'rs485', name: await nameOfRs485() }

  const name = await getRobotProxy().getRobotConfig().getSelectedTcpForceSensorName()
  // Where there is a choice, a working built-in sensor was returned above, so this name alone
  // proves none.
  if (name === 'embedded') return has.handGuideSensorChoice ? undefined : builtIn(6)
  // "tool.kit" is passed over where there is a choice, but taken as a USB sensor otherwise.
  if (!name || (has.handGuideSensorChoice && name.startsWith('tool.'))) return undefined
  return { value: 'usb', name }
}

const builtIn = (axes: number): Sensor => ({
  value: 'embedded',
  name: axes === 6 ? t('Built-in Six-axis Force Sensor') : t('Built-in One-axis Force Sensor'),
})

async function nameOfRs485() {
  const port = t('Tool RS485')
  const name = await readRs485Name(currentArm())
  return name ? `${name}(${port})` : port
}
