/*
 * Answers for what is built into the box and the arm: names of arms, two serial numbers and the
 * installation time. The routes read the current settings at each request and change them through
 * settings.set. Before a type name is worked out, the number must match the pattern of its series;
 * its third and fourth characters then give the type. Verifying and decoding store nothing.
 */
import { controlBoxType } from '@/shared/robot/control-boxes'
import { NOT_DECODABLE } from '@/shared/wire/expert'
import type { Box } from '../box'
import { Refusal } from '../doors/refusal'
import { subject, type Routes } from '../subject'

declare module '../subject' {
  interface Settings {
    /** The names that people gave to the arms, by the controller's names. */
    armNames: Record<string, string | undefined>
    robotNumber: string
    controlBoxNumber: string
    installedAt: string
  }
}

/** Serial numbers begin with the series that they belong to. */
const SERIAL_NUMBER = { 1: /^VR\w{4,}$/, 2: /^VB\w{4,}$/ }
/**
 * Characters three and four are the type: VR030000000001 gives VR3. Two zeros or two letters turn
 * into 0 or NaN, which fall back to 5.
 */
const robotTypeOf = (number: string) => `VR${Number(number.slice(2, 4)) || 5}`
const controlBoxOf = (number: string) => `VB${Number(number.slice(2, 4)) || 1}`
/**
 * Turns the type in a request into the settings field that holds its number.
 */
const NUMBERS = { 1: 'robotNumber', 2: 'controlBoxNumber' } as const

/**
 * Guards the decoders, whose fallbacks would otherwise name a type for unfit text too. The number
 * comes back unchanged, so that the call can be nested in them.
 */
function decodable(type: 1 | 2, number: string) {
  if (SERIAL_NUMBER[type].test(number)) return number
  throw new Refusal(NOT_DECODABLE, 'The serial number names no known type', '无法解析序列号')
}

/** What is built into the box and the arm. */
const routes = ({ options, settings, clock }: Box): Routes => ({
  'GET /api/settings/robot-name/arm': ({ origName }) => settings.now.armNames[origName] ?? origName,
  'POST /api/settings/robot-name/arm'({ origName, alias }) {
    // The stored names are spread first: naming one arm keeps the others, and a second name for
    // the same arm replaces its first.
    settings.set({ armNames: { ...settings.now.armNames, [origName]: alias } })
    return true
  },

  'GET /api/settings/robot-component/serial-number': () => [
    {
      type: 1,
      name: 'rob1',
      serialNum: settings.now.robotNumber,
      serialName: options.robotType,
      customDispalySerialName: '',
      createTime: settings.now.installedAt,
    },
    {
      type: 2,
      name: 'controlbox',
      serialNum: settings.now.controlBoxNumber,
      serialName: options.controlBoxType,
      customDispalySerialName: '',
      configDisplayNames: { zh_CN: '控制箱', en: 'Control box' },
      createTime: settings.now.installedAt,
    },
  ],
  'GET /api/settings/robot-component/check ': () => ({
    needEntryRobotSerialNum: !settings.now.robotNumber,
    needEntryCbSerialNum: !settings.now.controlBoxNumber,
  }),
  'POST /api/settings/dev-ser-num/verify': ({ type, number }) =>
    SERIAL_NUMBER[type].test(number) ? 1 : 0,
  'POST /api/settings/dev-ser-num/robot-type': ({ number }) => robotTypeOf(decodable(1, number)),
  'POST /api/settings/dev-ser-num/control-box-type': ({ number }) =>
    controlBoxType(controlBoxOf(decodable(2, number))),
  'POST /api/settings/dev-ser-num/control-box-type-v2'({ number }) {
    const configName = controlBoxOf(decodable(2, number))
    return { disPlayName: controlBoxType(configName), configName }
  },
  'POST /api/settings/dev-ser-num/update'({ type, number }) {
    // Anything else than 1 to 64 printable ASCII characters is answered with 0, and the stored
    // number stays.
    if (!/^[ -~]{1,64}$/.test(number)) return 0 // all that the board's memory holds
    settings.set({ [NUMBERS[type]]: number })
    return 1
  },
  'POST /api/settings/dev-ser-num/clear'({ type }) {
    // The empty string counts as not entered, so the needEntry flag for this number becomes true.
    settings.set({ [NUMBERS[type]]: '' })
    return true
  },
  'POST /api/settings/dev-ser-num/control-box-integrated': ({ number }) =>
    robotTypeOf(number) === 'VR3', // the smallest arm carries its controls
  'POST /api/settings/dev-ser-num/save'({ robotNumber, controlBoxNumber }) {
    const { now } = settings
    // An empty number keeps the stored one and is reported as false: with just the control box
    // filled in, robotRes is false and controlBoxRes is true.
    settings.set({
      robotNumber: robotNumber || now.robotNumber,
      controlBoxNumber: controlBoxNumber || now.controlBoxNumber,
    })
    return { robotRes: robotNumber !== '', controlBoxRes: controlBoxNumber !== '' }
  },

  'GET /api/robot/oem-infos': () => ({ Teachpendant: { check_use_age: false, use_age_limit: 0 } }),
  'GET /api/system/runtime': () =>
    Math.round((clock.now() - Date.parse(settings.now.installedAt)) / 1000),
})

export default subject({
  settings: {
    armNames: {},
    robotNumber: 'VR050000000001',
    controlBoxNumber: 'VB010000000001',
    installedAt: '2025-01-15 08:00:00',
  },
  routes,
  keptAtReset: ['robotNumber', 'controlBoxNumber', 'installedAt'],
  since: {
    serialNumberClearing: ['/api/settings/dev-ser-num/clear'],
    controlBoxConfigName: ['/api/settings/dev-ser-num/control-box-type-v2'],
  },
  tables: ({ settings }) => ({
    // The rows are built at the call, so they show the numbers of that moment.
    serial_numbers: () =>
      Object.values(NUMBERS).map((key) => ({ component: key, number: settings.now[key] })),
  }),
})
