import { OperationalMode } from '@/shared/robot/constants'
import type { EditPolicy, KeyboardPosition, SpeedMode } from '@/shared/wire/preferences'
import { LANGUAGES } from '@/texts/rows'
import type { Box } from '../box'
import { Refusal } from '../doors/refusal'
import { subject, type Routes, type Settings } from '../subject'

declare module '../subject' {
  interface BoxOptions {
    /** The languages and the teaching methods that the box offers. */
    languages: string[]
    teachingMethods: string[]
  }
  interface Settings {
    lang: string
    unit: string
    angleUnit: 'radian' | 'angle'
    operationModel: { operationalMode: OperationalMode; linkMode: 0 | 1 }
    editRunningProgram: EditPolicy
    loopForever: number
    speedInAutomatic: boolean
    speedStep: number // %
    defaultSpeeds: Record<SpeedMode, number> // %
    constrainedFreeDrive: 'open' | 'close'
    keyboardPosition: KeyboardPosition
    primaryHmi: string
  }
}

function percentage(value: number) {
  if (Number.isInteger(value) && value >= 1 && value <= 100) return value
  throw new Refusal(400, 'A whole number from 1 to 100 is wanted', '应为 1 到 100 的整数')
}

function routes({ settings, options }: Box): Routes {
  function keep(values: Partial<Settings>) {
    settings.set(values)
    return true
  }

  return {
    'GET /api/settings/preferences/language': () => ({
      lang: settings.now.lang,
      langList: options.languages,
    }),
    'PATCH /api/settings/preferences/language': ({ lang }) => keep({ lang }),
    'GET /api/settings/preferences/unit': () => settings.now.unit,
    'PATCH /api/settings/preferences/unit': ({ unit }) => keep({ unit }),
    'GET /api/settings/preferences/measure-unit': () => settings.now.angleUnit,
    'POST /api/settings/preferences/measure-unit': ({ unit }) => keep({ angleUnit: unit }),
    'GET /api/settings/preferences/keyboard_position': () => settings.now.keyboardPosition,
    'POST /api/settings/preferences/keyboard_position': ({ type }) =>
      keep({ keyboardPosition: type }),

    'GET /api/settings/preferences/get-operation-model': () => settings.now.operationModel,
    'POST /api/settings/preferences/set-operation-model'({ operationalMode, linkMode }) {
      const { operationModel } = settings.now
      return keep({
        operationModel: {
          operationalMode: operationalMode ?? operationModel.operationalMode,
          linkMode: linkMode === undefined ? operationModel.linkMode : linkMode ? 1 : 0,
        },
      })
    },

    'GET /api/settings/preferences/edit-program-config': () => settings.now.editRunningProgram,
    'POST /api/settings/preferences/edit-program-config': ({ type }) =>
      keep({ editRunningProgram: type }),
    'GET /api/settings/preferences/edit-program-status': () =>
      settings.now.editRunningProgram !== 'disable',
    'POST /api/settings/preferences/edit-stop-program': ({ status }) =>
      keep({ editRunningProgram: status ? 'stop' : 'disable' }),
    'GET /api/settings/preferences/get-loop-forever': () => settings.now.loopForever,
    'POST /api/settings/preferences/set-loop-forever': ({ loopForever }) =>
      keep({ loopForever: Number(loopForever) }),

    'GET /api/settings/preferences/run-screen': () => settings.now.speedInAutomatic,
    'PATCH /api/settings/preferences/run-screen': ({ show }) => keep({ speedInAutomatic: show }),
    'GET /api/settings/preferences/speed-step': () => settings.now.speedStep,
    'POST /api/settings/preferences/speed-step': ({ speedStep }) =>
      keep({ speedStep: percentage(speedStep) }),
    'GET /api/settings/preferences/get-default-speed': () => ({
      defaultSpeed: settings.now.defaultSpeeds.Manual,
      autoDefaultSpeed: settings.now.defaultSpeeds.Automatic,
    }),
    'POST /api/settings/preferences/set-default-speed': ({ type, speed }) =>
      keep({ defaultSpeeds: { ...settings.now.defaultSpeeds, [type]: percentage(speed) } }),
    'GET /api/settings/preferences/free-drive': () => ({
      constrainedFreeDrive: settings.now.constrainedFreeDrive,
    }),
    'POST /api/settings/preferences/free-drive': ({ constrainedFreeDrive }) =>
      keep({ constrainedFreeDrive }),

    'GET /api/settings/preferences/primary-hmi': () => settings.now.primaryHmi,
    'GET /api/settings/preferences/primary-hmi-settings': () => ({
      allowed: options.teachingMethods,
      default: options.teachingMethods[0],
    }),
    'POST /api/settings/preferences/set-primary-hmi'({ type }) {
      if (options.teachingMethods.includes(type)) return keep({ primaryHmi: type })
      throw new Refusal(400, 'The teaching method is not allowed', '不允许该示教方式')
    },
  }
}

export default subject({
  options: { languages: [...LANGUAGES], teachingMethods: ['vistrel', 'korvane'] },
  settings: {
    lang: 'en',
    unit: 'Metric',
    angleUnit: 'angle',
    operationModel: { operationalMode: OperationalMode.Manual, linkMode: 0 },
    editRunningProgram: 'ask',
    loopForever: 0,
    speedInAutomatic: true,
    speedStep: 10,
    defaultSpeeds: { Manual: 100, Automatic: 100 },
    constrainedFreeDrive: 'close',
    keyboardPosition: 'bottom',
    primaryHmi: 'vistrel',
  },
  routes,
  on: ({ arm, operating, settings }) => ({
    started() {
      operating.onChange = () => {
        const mode = operating.name === 'Automatic' ? 'Automatic' : 'Manual'
        arm.motion.speedFraction = settings.now.defaultSpeeds[mode] / 100
      }
      operating.onChange()
    },
  }),
  since: {
    editProgramPolicy: ['/api/settings/preferences/edit-program-config'],
    keyboardPosition: ['/api/settings/preferences/keyboard_position'],
  },
})
