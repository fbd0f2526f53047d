import type { Box } from '../../box/box'
import { setRs485Sensor } from '../../box/subjects/force-sensors/rs485'

/** Enables a sensor of the catalogue, past the page. */
export const enableSensor = (box: Box, pose = [0, 0, 0, 0, 0, 0]) =>
  setRs485Sensor(box, {
    isActivate: true,
    type: 'force-sensor',
    brand: 'tensara',
    model: 'TS-200',
    pose,
  })

/** Of that sensor. */
export const BIAS = [2.4, -1.7, 3.1, 0.12, -0.08, 0.05]
