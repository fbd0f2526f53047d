import { MsgTypeEnum } from '@/shared/wire/socket'
import type { Box } from '../box'
import { subject, type Routes } from '../subject'

declare module '../subject' {
  interface Settings {
    /** The names that people gave to the arms, by the controller's names. */
    armNames: Record<string, string | undefined>
    robotNumber: string
    controlBoxNumber: string
    installedAt: string
    freeDisk: number // %
  }
  interface Switches {
    setFreeDisk(percent: number): void
  }
}

/** Serial numbers begin with the series that they belong to. */
const SERIAL_NUMBER = { 1: /^VR\w{4,}$/, 2: /^VB\w{4,}$/ }
const robotTypeOf = (number: string) => `VR${Number(number.slice(2, 4)) || 5}`

/** What is built into the box and the arm. */
const routes = ({ options, settings, clock, usb, clients }: Box): Routes => ({
  'GET /api/settings/robot-name/arm': ({ origName }) => settings.now.armNames[origName] ?? origName,
  'POST /api/settings/robot-name/arm'({ origName, alias }) {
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
  'POST /api/settings/dev-ser-num/robot-type': ({ number }) =>
    SERIAL_NUMBER[1].test(number) ? robotTypeOf(number) : '',
  'POST /api/settings/dev-ser-num/control-box-integrated': ({ number }) =>
    robotTypeOf(number) === 'VR3', // the smallest arm carries its controls
  'POST /api/settings/dev-ser-num/save'({ robotNumber, controlBoxNumber }) {
    const { now } = settings
    settings.set({
      robotNumber: robotNumber || now.robotNumber,
      controlBoxNumber: controlBoxNumber || now.controlBoxNumber,
    })
    return { robotRes: robotNumber !== '', controlBoxRes: controlBoxNumber !== '' }
  },

  'GET /api/dashboard/version': () => ({
    sdk: '0.28.0',
    software: '1.0.0',
    zolm: '1.0.0',
    buildTime: settings.now.installedAt,
    oem: '',
    robotOps: '',
  }),
  'GET /api/firmware/firmware-version': () => ({
    robotVersion: { type: 2, version: ['v1.2.0'], tagType: 0 },
    controlVersion: { type: 2, version: ['v1.2.0'], tagType: 0 },
  }),
  'GET /api/firmware/firmware-process-status': () => true,
  'GET /api/robot/oem-infos': () => ({ Teachpendant: { check_use_age: false, use_age_limit: 0 } }),
  'GET /api/system/runtime': () =>
    Math.round((clock.now() - Date.parse(settings.now.installedAt)) / 1000),

  'GET /api/update/disk-avail-space': () => ({ availProportion: settings.now.freeDisk }),
  'GET /api/import/getDiskName': () => [usb.entry],
  'POST /api/import/mount-disk'({ isMount }) {
    usb.mount(isMount)
    clients.tell(MsgTypeEnum.USB_DRIVE_LIST, [usb.entry])
    return true
  },
})

export default subject({
  settings: {
    armNames: {},
    robotNumber: 'VR050000000001',
    controlBoxNumber: 'VB010000000001',
    installedAt: '2025-01-15 08:00:00',
    freeDisk: 74,
  },
  routes,
  since: { logExport: ['/api/import/getDiskName'] },
  switches: ({ settings }) => ({ setFreeDisk: (freeDisk) => settings.set({ freeDisk }) }),
})
