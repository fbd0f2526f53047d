import type { ModbusState } from '@/link/fieldbus/modbus'
import { filterNumToFixedNum } from '@/shared/formats/format'
import { toInt16 } from '@/shared/formats/registers'
import {
  LASER_COUNTS_PER_METRE,
  LASER_SIGNALS,
  laserOnValue,
  type LaserConnectParams,
  type LaserSignalNameMap,
} from '@/shared/wire/line-laser'

/** What the backend tells of the sensor. */
export interface LaserLink {
  connection: Pick<LaserConnectParams, 'laser_brand'>
  signalNames: LaserSignalNameMap | null
}

export interface LaserReading {
  isConnected: boolean
  isOn: boolean
  isRecognised: boolean
  /** In the sensor, in m. It lies in the laser's plane, so X is 0. */
  point: number[]
}

const LOST: LaserReading = {
  isConnected: false,
  isOn: false,
  isRecognised: false,
  point: [0, 0, 0],
}

const transModbusValue = (word: number) => toInt16(Math.trunc(word)) / LASER_COUNTS_PER_METRE

/** A sensor of which one signal is missing or fails is lost, and recognises nothing. */
export function readingOf(
  link: LaserLink | undefined,
  stateOf: (name: string) => ModbusState | undefined,
): LaserReading {
  const names = Object.values(link?.signalNames ?? {}).filter((name) => name !== LASER_SIGNALS.x)
  const answers = (state?: ModbusState) => !!state && (state.error ?? 0) >= 0
  if (!link || !names.length || !names.map(stateOf).every(answers)) return LOST

  const valueOf = (name: string) => (names.includes(name) ? stateOf(name)!.value : 0)
  const on = laserOnValue(link.connection.laser_brand)
  return {
    isConnected: true,
    isOn: valueOf(LASER_SIGNALS.operate) === on,
    isRecognised: valueOf(LASER_SIGNALS.validity) === on,
    point: [0, ...[LASER_SIGNALS.y, LASER_SIGNALS.z].map(valueOf).map(transModbusValue)],
  }
}

/** X, Y and Z as they are shown: zeros while nothing is recognised. */
export const pointFacts = ({ isRecognised, point }: LaserReading) =>
  ['X', 'Y', 'Z'].map((caption, axis) => ({
    caption,
    value: filterNumToFixedNum(isRecognised ? 1000 * point[axis] : 0),
    unit: 'mm',
  }))
