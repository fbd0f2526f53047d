import type { OperationalMode } from '../robot/constants'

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
    'GET /api/settings/preferences/language': () => { lang: string }
    'PATCH /api/settings/preferences/language': (language: { lang: string }) => boolean
    'GET /api/settings/preferences/unit': () => string
    'GET /api/settings/preferences/measure-unit': () => 'radian' | 'angle'
    /** `dateTime` can be parsed, with its milliseconds and its zone: 2025-01-31T12:00:00.250Z */
    'GET /api/settings/preferences/dateTime': () => {
      dateTime: string
      dateFormat: string
      timeFormat: string
    }
    /** How far the two clocks are apart, in ms. */
    'POST /api/settings/preferences/get-time-interVal': (client: Clock) => number
    'POST /api/settings/preferences/set-time-syn': (client: Clock) => boolean
    /** What happens when a running program is edited. */
    'GET /api/settings/preferences/edit-program-config': () => 'disable' | 'stop' | 'ask'
    'GET /api/settings/preferences/edit-program-status': () => boolean
    'GET /api/settings/preferences/get-loop-forever': () => number
    'GET /api/settings/preferences/get-operation-model': () => {
      operationalMode: OperationalMode
      linkMode: 0 | 1
    }
    /** Whether the speed can be changed in automatic mode. */
    'GET /api/settings/preferences/run-screen': () => boolean
    /** Percent that a tap changes the speed. */
    'GET /api/settings/preferences/speed-step': () => number
    'GET /api/settings/preferences/free-drive': () => { constrainedFreeDrive: 'open' | 'close' }
    /** "vistrel" is this page, "korvane" the pendant on a wire. */
    'GET /api/settings/preferences/primary-hmi': () => string
    'GET /api/settings/preferences/primary-hmi-settings': () => {
      allowed: string[]
      default: string
    }
    /** `code` "400": refused. The texts are shown. */
    'PATCH /api/settings/password/save': (password: {
      type: string
      newPwd: string
      oldPwd: string
    }) => { code: string; message: string; message_en: string }
    /** The plug-ins that are switched on. */
    'GET /api/settings/preferences/plugin': () => string[]
  }
}
