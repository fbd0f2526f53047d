import type { WelderCurvePoint } from '@/shared/wire/welder'
import { along, tableOf, type Measure } from './curves'

// The machine itself, as no calibration changes it.

const points = (...pairs: [signal: number, value: number][]): WelderCurvePoint[] =>
  pairs.map(([machine_value, welder_value]) => ({ machine_value, welder_value }))

/** What it makes of a set signal. */
export const CHARACTERISTIC = {
  current: points([0, 0], [2, 80], [5, 250], [8, 410], [10, 500]),
  voltage: points([0, 0], [2.5, 14], [6, 28], [10, 50]),
}

/** By which signal it tells what it delivers. */
export const FEEDBACK = { current: points([0, 0], [10, 600]), voltage: points([0, 0], [10, 60]) }

export const deliveredAt = (measure: Measure, signal: number) =>
  along(tableOf(CHARACTERISTIC[measure], 'machine_value'), signal)

export const feedbackSignal = (measure: Measure, delivered: number) =>
  along(tableOf(FEEDBACK[measure], 'welder_value'), delivered)

/** Where it listens on a bus. */
export const DEVICE = { name: 'Welder', ip: '192.168.1.90', port: 502 }
export const SLAVE_NUMBER = 1
