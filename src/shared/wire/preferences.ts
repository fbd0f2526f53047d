import type { AccessControlMode, OperationalMode } from '../robot/constants'
import type { PasswordType } from './shell'

/** What happens when a running program is edited. */
export type EditPolicy = 'disable' | 'stop' | 'ask'
export type KeyboardPosition = 'bottom' | 'float'
export type SpeedMode = 'Manual' | 'Automatic'

export interface ClockSettings {
  /** The box finds its time and its zone by itself. */
  autoGetTime: boolean
  timeZone: string
  dateFormat: 'yyyy-MM-dd' | 'yy-MM-dd'
  timeFormat: '12' | '24'
}

/** A device's clock: its local time as "2025-01-31 12:00:00". */
interface Clock {
  date: string
  timeZone: string
}

declare global {
  interface BoxApi {
    'GET /api/settings/robot-name/controlbox': () => string
    'POST /api/settings/robot-name/controlbox': (name: {
      origName: string
      alias: string
    }) => boolean
    'GET /api/settings/preferences/language': () => { lang: string; langList?: string[] }
    'PATCH /api/settings/preferences/language': (language: { lang: string }) => void
    'GET /api/settings/preferences/unit': () => string
    'PATCH /api/settings/preferences/unit': (system: { unit: 'Metric' | 'Imperial' }) => void
    'GET /api/settings/preferences/measure-unit': () => 'radian' | 'angle'
    'POST /api/settings/preferences/measure-unit': (angles: { unit: 'radian' | 'angle' }) => void
    'GET /api/settings/preferences/keyboard_position': () => KeyboardPosition
    'POST /api/settings/preferences/keyboard_position': (position: {
      type: KeyboardPosition
    }) => void
    'GET /api/settings/preferences/dateTime': () => Omit<ClockSettings, 'timeZone'> & {
      /** Can be parsed, with its milliseconds and its zone: 2025-01-31T12:00:00.250Z */
      dateTime: string
      /** In the box's zone: "2025-01-31", and "03:15:42" with two more characters, in 12-hour form "AM" or "PM". */
      date: string
      time: string
      region: string
      localTimeZone: string
      timeZoneList: string[]
    }
    /** `time` is in 24-hour form. An empty date or time stays as it is. */
    'PATCH /api/settings/preferences/dateTime': (
      clock: ClockSettings & { date: string; time: string },
    ) => void
    /** How far the two clocks are apart, in ms. */
    'POST /api/settings/preferences/get-time-interVal': (client: Clock) => number
    'POST /api/settings/preferences/set-time-syn': (client: Clock) => void
    'GET /api/settings/preferences/edit-program-config': () => EditPolicy
    'POST /api/settings/preferences/edit-program-config': (policy: { type: EditPolicy }) => void
    'GET /api/settings/preferences/edit-program-status': () => boolean
    'POST /api/settings/preferences/edit-stop-program': (mayEdit: { status: boolean }) => void
    'GET /api/settings/preferences/get-loop-forever': () => number
    'POST /api/settings/preferences/set-loop-forever': (loop: { loopForever: boolean }) => void
    'GET /api/settings/preferences/get-operation-model': () => {
      operationalMode: OperationalMode
      linkMode: 0 | 1
    }
    /** Whether the speed can be changed in automatic mode. */
    'GET /api/settings/preferences/run-screen': () => boolean
    'PATCH /api/settings/preferences/run-screen': (slider: { show: boolean }) => void
    /** Percent that a tap changes the speed. */
    'GET /api/settings/preferences/speed-step': () => number
    'POST /api/settings/preferences/speed-step': (step: { speedStep: number }) => void
    /** Percent, in manual and in automatic mode. */
    'GET /api/settings/preferences/get-default-speed': () => {
      defaultSpeed: number
      autoDefaultSpeed: number
    }
    'POST /api/settings/preferences/set-default-speed': (speed: {
      speed: number
      type: SpeedMode
    }) => void
    'GET /api/settings/preferences/free-drive': () => { constrainedFreeDrive: 'open' | 'close' }
    'POST /api/settings/preferences/free-drive': (choice: {
      constrainedFreeDrive: 'open' | 'close'
    }) => void
    /** The mode as a text: "1" to "4". Anything else allows nothing, also a number. */
    'GET /api/settings/preferences/access-control': () => unknown
    'POST /api/settings/preferences/access-control': (mode: {
      accessControl: AccessControlMode
    }) => void
    /** "vistrel" is this page, "korvane" the pendant on a wire. */
    'GET /api/settings/preferences/primary-hmi': () => string
    'GET /api/settings/preferences/primary-hmi-settings': (controlBox?: { type?: string }) => {
      allowed: string[]
      default: string
    }
    /** `code` "400": refused. The texts are shown. */
    'PATCH /api/settings/password/save': (password: {
      type: PasswordType
      newPwd: string
      oldPwd: string
    }) => { code: string; message: string; message_en: string }
    /** The plug-ins that run. */
    'GET /api/settings/preferences/plugin': () => string[]
  }
}
