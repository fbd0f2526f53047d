/*
 * Decides whether the force sensor estimation is offered, and with which wizard. With
 * `forceWizardV2` the sensor's name is found first and its status asked by that name; without it
 * no call is made and the first wizard is used.
 */
import { computed, defineAsyncComponent } from 'vue'
import { useLoaded } from '@/kit/loaded'
import { getRobotProxy } from '@/link/sdk/sdk'
import { state } from '@/store'
import { has } from '@/store/has'
import { t } from '@/texts'
import { logged } from '../../../widgets/force/logged'
import type { Estimation } from '../estimations'

const ForceSensorV1 = defineAsyncComponent(() => import('./ForceSensorV1.vue'))
const ForceSensorV2 = defineAsyncComponent(() => import('./ForceSensorV2.vue'))

/** A built-in sensor is the one in use, also when it has too few axes. */
async function nameOfSixAxisSensor() {
  const { innerForceAxis } = state.data
  // A built-in sensor with, say, 3 axes gives an empty name, which `hasWorkingSensor` takes as no
  // sensor.
  if (innerForceAxis) return innerForceAxis === 6 ? 'embedded' : ''
  const asking = getRobotProxy().getRobotConfig().getSelectedTcpForceSensorName()
  return logged('getSelectedTcpForceSensorName', asking)
}

async function hasWorkingSensor() {
  const name = has.forceWizardV2 && (await nameOfSixAxisSensor())
  if (!name) return false
  const asking = getRobotProxy().getRobotState().getTcpForceSensorStatus(name)
  return logged('getTcpForceSensorStatus', asking)
}

/** The first wizard can't ask for a sensor, and is always offered. Call it in `setup`. */
export function useForceEstimation() {
  // The joined string, such as '6,true,false', is what the loading depends on: a change in any of
  // the three asks for the sensor again.
  const sensor = useLoaded(hasWorkingSensor, () => {
    const { innerForceAxis, sensorInnerConnection, sensorRs485Connection } = state.data
    return [innerForceAxis, sensorInnerConnection, sensorRs485Connection].join()
  })
  return computed<Estimation>(() => {
    // Until the first answer arrives `sensor.value` is empty, so the second wizard isn't offered
    // yet.
    const isOffered = !has.forceWizardV2 || (!!sensor.value && !sensor.failed)
    return {
      title: t('Payload Estimation (Force Sensor)'),
      text: isOffered
        ? t('Estimate with six-axis force sensor')
        : t('Six-axis force sensor not installed or communication error'),
      isOffered,
      wizard: has.forceWizardV2 ? ForceSensorV2 : ForceSensorV1,
    }
  })
}
