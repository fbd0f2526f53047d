import type { RobotModeType } from './constants'
import type { ControllerData } from '../wire/controller'

/** A control box in the list of those that were found. */
export interface ControllerInfo extends ControllerData {
  ip: string
  /** How many refreshes in a row got no answer. */
  reqMiss: number
  /** Of the chosen arm, once it is connected. */
  robotType?: string
  controlBoxSdkType?: string
  controlBoxCnType?: string
}

/** An arm of the connected control box. */
export interface RobotArmEntry {
  /** By which the controller knows it. The list may lack an arm, so its place there is no number of it. */
  index: number
  name: string
  aliasName: string
  /** The type, followed by "_" and the subtype if there is one. */
  type: string
  /** This client has chosen the arm. */
  access: boolean
  runStatus: RobotModeType
  controlBoxSdkType: string
  controlBoxCnType: string
}

interface Directions {
  input: boolean
  output: boolean
}

/** What the connected machine can do. */
export interface UniqueFunction {
  hasSafetyIo: Directions
  hasStandardDigitalIo: Directions
  hasStandardAnalogIo: Directions
  hasLinkDigitalIo: Directions
  hasBaseLedIntergated: boolean
  hasHandleIntergated: boolean
  handleModelType: number
  hasWifiFunction: boolean
  hasWireTeachpendant: boolean
  hasTemperatureSensor: boolean
  hasHumiditySensor: boolean
  hasToolCurrentSensor: boolean
  isRebootSupport: boolean
  hasSlaveFirmware: boolean
  runningDisableIoTrigger: boolean
  ioActionNeedPswd: boolean
  ioActionSlowDown: boolean
  ioActionSafeGuard: boolean
  connectAutoMode: string
  isPayloadCalibratedByCurrentEnabled: boolean
  hasEventReport: boolean
  isControlBoxIntegrated: boolean
  hardwareVersion: string
  dof: number
  /** Not set: the model of the control box decides. */
  hasPNPSupport?: boolean
  packlogInterfaceVersion: string
  hasRobotOps?: boolean
  robotOpsInterfaceVersion?: string
  /** The model of a built-in force sensor. */
  embeddedFtsensor?: string
  isSupportedTimeOptimal?: boolean
  isNotToolFlangeEnabled?: boolean
}

/** Holds as long as the machine has not told. */
export const defaultUniqueFunction: UniqueFunction = {
  hasSafetyIo: { input: false, output: false },
  hasStandardDigitalIo: { input: false, output: false },
  hasStandardAnalogIo: { input: false, output: false },
  hasLinkDigitalIo: { input: false, output: false },
  hasBaseLedIntergated: false,
  hasHandleIntergated: false,
  handleModelType: 0,
  hasWifiFunction: false,
  hasWireTeachpendant: false,
  hasTemperatureSensor: true,
  hasHumiditySensor: true,
  hasToolCurrentSensor: true,
  isRebootSupport: true,
  hasSlaveFirmware: false,
  runningDisableIoTrigger: false,
  ioActionNeedPswd: false,
  ioActionSlowDown: false,
  ioActionSafeGuard: false,
  connectAutoMode: '',
  isPayloadCalibratedByCurrentEnabled: false,
  hasEventReport: false,
  isControlBoxIntegrated: false,
  hardwareVersion: '',
  dof: 6,
  packlogInterfaceVersion: '0.0',
}

const SWITCHES = [
  'hideLogo',
  'enableWelding',
  'enableAgv',
  'enableVisionLocalization',
  'enableWeld',
  'enableMMVision',
  'enableEncryption',
] as const

/** A customer's edition: what is 1 or true is on. */
export type Customization = Record<(typeof SWITCHES)[number], boolean | number>

export const defaultCustomization = Object.fromEntries(
  SWITCHES.map((name) => [name, false]),
) as Customization

/** The nodes of these editions stand only in a program that the page holds. */
export const needsDocument = (edition: Partial<Customization>) =>
  [edition.enableAgv, edition.enableVisionLocalization, edition.enableWelding].includes(true)

export interface CollisionSetting {
  zolm_ws_config_setting?: boolean
  is_dynamic_para_support?: boolean
}

/** The serial number of a component, and what it is called. */
export interface ComponentSerialRecord {
  /** 1: the arm, 2: the control box. */
  type: 1 | 2
  name: string
  serialNum: string
  serialName: string
  customDispalySerialName: string
  configDisplayNames?: { zh_CN: string; en: string }
  createTime: string
  isForceOverwrite?: boolean
}

/** The device that shows the page. */
export interface PadDeviceInfo {
  appid: string
  versionCode: number
  versionName: string
  version: string
  deviceModel: string
  deviceName: string
  deviceBrand: string
  androidVersion: string
  manufacturer: string
  osVersion: string
  osType: string
}

/** A USB drive in the control box, by the place where it is mounted. */
export interface UsbDriveEntry {
  name: string
  path: string
  type?: string
  device?: string
}
