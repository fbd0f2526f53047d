/*
 * Turns the base's live record into the flat values that the page shows, and words its condition
 * and running time. `realDataIn` returns only what a record can tell, so its result is meant to be
 * laid over the earlier values; the battery and condition functions need the complete set.
 */
import type { Tone } from '@/kit/look'
import { secondsToHms } from '@/shared/formats/times'
import type { AgvRealTimeData } from '@/shared/wire/mobile-base'
import { t } from '@/texts'

const MEASURED = {
  batteryNum: 0,
  x: 0,
  y: 0,
  yaw: 0,
  voltage: 0,
  current: 0,
  v: 0,
  w: 0,
  locationScore: 0,
}
/**
 * Without navigation in the record, these are left out of the result altogether.
 */
const STATES = {
  goalStation: '',
  status: '',
  mapId: '',
  pause: false,
  lowBattery: false,
  emergencyStop: false,
  blocked: false,
  safetyEdgeStatus: 0,
  batteryStatus: 0,
}

/** What the page shows of the base's live record. */
export const NO_REAL_DATA = { ...MEASURED, ...STATES }
export type RealData = typeof NO_REAL_DATA

/**
 * Only names among the defaults get through. A null or missing value takes its default, while 0
 * and false are kept.
 */
const filledFrom = <Values extends object>(defaults: Values, given: Partial<Values>) =>
  Object.fromEntries(
    Object.entries(defaults).map(([name, usual]) => [name, given[name as keyof Values] ?? usual]),
  ) as Values

/** What a record changes. Only one with its navigation tells the states, be that empty. */
export function realDataIn(record: AgvRealTimeData | null): Partial<RealData> {
  if (!record) return NO_REAL_DATA
  const { pose, runningInfo, navInfo, mapId } = record
  if (!runningInfo) return {}
  // Where names coincide, the later source wins.
  const given = {
    ...pose,
    ...runningInfo,
    ...navInfo,
    mapId,
    batteryNum: runningInfo.remainingVoltage,
  }
  return filledFrom<Partial<RealData>>(navInfo === undefined ? MEASURED : NO_REAL_DATA, given)
}

export const batteryTone = (level: number): Tone =>
  level > 30 ? 'success' : level > 15 ? 'warning' : 'error'

/** The level that a notice tells of. */
export function lowLevelOf({ lowBattery, batteryNum }: RealData) {
  if (!lowBattery || batteryNum >= 30) return undefined
  return batteryNum < 15 ? 15 : 30
}

/** The gravest thing that holds. */
export function conditionOf(data: RealData, isLive: boolean): { word: string; tone?: Tone } {
  // The order is the ranking: a base that is both paused and blocked shows "Pause".
  if (!isLive) return { word: t('Disconnected'), tone: 'error' }
  if (data.emergencyStop) return { word: t('agv_ts_np.EmergencyStop'), tone: 'error' }
  if (data.safetyEdgeStatus) return { word: t('agv_ts_np.Collision'), tone: 'error' }
  if (data.pause) return { word: t('agv_ts_np.Pause'), tone: 'warning' }
  if (data.blocked) return { word: t('agv_ts_np.Obstacle'), tone: 'warning' }
  return { word: t('Normal') }
}

/** "1h 2min 5s", without the parts that are 0. */
export function runningTimeText(seconds = 0) {
  // Rounding comes before the split, so 59.6 seconds give a full minute and not 60 seconds.
  const { h, min, s } = secondsToHms(Math.round(seconds))
  const parts = [
    h && h + t('agv_ts_np.h'),
    min && min + t('agv_ts_np.min'),
    s && s + t('agv_ts_np.s'),
  ]
  return parts.filter(Boolean).join(' ')
}
