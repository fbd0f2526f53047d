/*
 * Tells from the store whether a force sensor is switched on and connected, for either kind.
 * `KEYS` maps a kind to its two store fields, and the other functions build on that.
 */
import { state } from '@/store'
import { t } from '@/texts'

/** The sensor is on the tool's RS485 port, or built into the arm. */
export type SensorKind = 'rs485' | 'inner6'

const KEYS = {
  rs485: { enabled: 'sensor485Onoff', connection: 'sensorRs485Connection' },
  inner6: { enabled: 'sensorInnerOnoff', connection: 'sensorInnerConnection' },
} as const

export const isEnabled = (kind: SensorKind) => state.data[KEYS[kind].enabled]
/**
 * Only the value 1 counts as connected.
 */
export const isConnected = (kind: SensorKind) => state.data[KEYS[kind].connection] === 1
export const isWorking = (kind: SensorKind) => isEnabled(kind) && isConnected(kind)

export const connectionTone = (kind: SensorKind) => (isConnected(kind) ? 'success' : 'error')

export const builtInName = () =>
  t(state.data.innerForceAxis === 1 ? 'One-axis Force (Built-in)' : 'Six-axis Force (Built-in)')
