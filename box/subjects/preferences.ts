import { OperationalMode } from '@/shared/robot/constants'
import type { Box } from '../box'
import { subject, type Routes } from '../subject'

declare module '../subject' {
  interface Settings {
    lang: string
    unit: string
    angleUnit: 'radian' | 'angle'
    operationModel: { operationalMode: OperationalMode; linkMode: 0 | 1 }
    editRunningProgram: 'disable' | 'stop' | 'ask'
    loopForever: number
    speedInAutomatic: boolean
    speedStep: number // %
    constrainedFreeDrive: 'open' | 'close'
    primaryHmi: string
  }
}

const routes = ({ settings, clock }: Box): Routes => ({
  'GET /api/settings/preferences/language': () => ({ lang: settings.now.lang }),
  'PATCH /api/settings/preferences/language'({ lang }) {
    settings.set({ lang })
    return true
  },
  'GET /api/settings/preferences/unit': () => settings.now.unit,
  'GET /api/settings/preferences/measure-unit': () => settings.now.angleUnit,

  'GET /api/settings/preferences/get-operation-model': () => settings.now.operationModel,
  'POST /api/settings/preferences/set-operation-model'({ operationalMode, linkMode }) {
    const { operationModel } = settings.now
    settings.set({
      operationModel: {
        operationalMode: operationalMode ?? operationModel.operationalMode,
        linkMode: linkMode === undefined ? operationModel.linkMode : linkMode ? 1 : 0,
      },
    })
    return true
  },
  'GET /api/settings/preferences/edit-program-config': () => settings.now.editRunningProgram,
  'GET /api/settings/preferences/edit-program-status': () =>
    settings.now.editRunningProgram !== 'disable',
  'GET /api/settings/preferences/get-loop-forever': () => settings.now.loopForever,
  'GET /api/settings/preferences/run-screen': () => settings.now.speedInAutomatic,
  'GET /api/settings/preferences/speed-step': () => settings.now.speedStep,
  'GET /api/settings/preferences/free-drive': () => ({
    constrainedFreeDrive: settings.now.constrainedFreeDrive,
  }),
  'GET /api/settings/preferences/plugin': () => [],

  'GET /api/settings/preferences/primary-hmi': () => settings.now.primaryHmi,
  'GET /api/settings/preferences/primary-hmi-settings': () => ({
    allowed: ['vistrel', 'korvane'],
    default: 'vistrel',
  }),
  'POST /api/settings/preferences/set-primary-hmi'({ type }) {
    settings.set({ primaryHmi: type })
    return true
  },

  'GET /api/settings/preferences/dateTime': () => ({
    dateTime: new Date(clock.now()).toISOString(),
    dateFormat: 'yyyy-MM-dd',
    timeFormat: '24',
  }),
  'POST /api/settings/preferences/get-time-interVal': (client) =>
    Math.abs(clock.now() - instantOf(client)),
  'POST /api/settings/preferences/set-time-syn'(client) {
    clock.offset += instantOf(client) - clock.now()
    return true
  },
})

/** ms since the epoch of a local time such as "2025-01-31 12:00:00". */
function instantOf({ date, timeZone }: { date: string; timeZone: string }) {
  const asUtc = (local: string) => Date.parse(`${local.replace(' ', 'T')}Z`)
  const utc = asUtc(date)
  return 2 * utc - asUtc(new Date(utc).toLocaleString('sv', { timeZone }))
}

export default subject({
  settings: {
    lang: 'en',
    unit: 'Metric',
    angleUnit: 'angle',
    operationModel: { operationalMode: OperationalMode.Manual, linkMode: 0 },
    editRunningProgram: 'ask',
    loopForever: 0,
    speedInAutomatic: true,
    speedStep: 10,
    constrainedFreeDrive: 'close',
    primaryHmi: 'vistrel',
  },
  routes,
  since: {
    controllerClock: ['/api/settings/preferences/get-time-interVal'],
    editProgramPolicy: ['/api/settings/preferences/edit-program-config'],
  },
})
