import {
  defaultCustomization,
  defaultUniqueFunction,
  type CollisionSetting,
  type ComponentSerialRecord,
  type Customization,
  type PadDeviceInfo,
  type UniqueFunction,
} from '@/shared/robot/machine'
import { robotDefault, type RobotConfiguration } from '@/shared/robot/robot-default'
import type { Units } from '@/shared/formats/units'
import { lasting, ofBox } from '../key'

const upperCase = (text: string) => text.toUpperCase() as Units['system']

interface Limits {
  jointMaxAcc?: number
  jointMaxSpeed?: number
  tcpMaxAcc?: number
  tcpMaxSpeed?: number
}

/** Where the page runs, and which control box and arm it has before it. */
export const machine = {
  projectEnv: lasting<'' | 'Android' | 'hybrid' | 'electron' | 'prodBrowser'>(''),
  networkModel: lasting<'' | 'wifi' | 'ethernet'>(''),
  padDeviceInfo: lasting<PadDeviceInfo>({
    appid: '',
    versionCode: 0,
    versionName: '',
    version: '',
    deviceModel: '',
    deviceName: '',
    deviceBrand: '',
    androidVersion: '',
    manufacturer: '',
    osVersion: '',
    osType: 'html5',
  }),
  customizationData: lasting<Customization>(defaultCustomization),
  customizationSystemMode: ofBox<'normal' | 'skill'>('normal'),

  vuroSDKVersion: ofBox(0), // 24000 is 0.24.0
  masterBoardFirmwareVersion: ofBox(0),
  controlBoxModel: lasting(''),
  controlBoxCnType: lasting(''), // the name of its type
  robotModelType: lasting(''),
  modelUrl: lasting(''), // of the arm's description for the 3D view
  robotControlName: ofBox(''),
  robotArmAliasName: ofBox(''),
  uniqueFunction: lasting<UniqueFunction>(defaultUniqueFunction),
  robotOpsInterfaceVersion: lasting(''),
  protocol: lasting(''), // of the arm's hardware
  isNewProtocolRobot: lasting(false),
  robotDof: lasting(6),
  collisionSetting: lasting<CollisionSetting | ''>(''),
  serialNumberData: ofBox<ComponentSerialRecord[]>(
    [
      {
        name: 'rob1',
        type: 1,
        serialNum: '',
        serialName: '',
        customDispalySerialName: '',
        createTime: '',
        isForceOverwrite: false,
      },
      {
        name: 'controlbox',
        type: 2,
        serialNum: '',
        serialName: '',
        customDispalySerialName: '',
        configDisplayNames: { zh_CN: '控制箱', en: 'Control box' },
        createTime: '',
      },
    ],
    [],
  ),
  ErrorInfo: ofBox<Record<string, string> | null>(null), // texts by code, with "{}" for each argument

  controlBoxTimeDiffer: lasting(0), // ms that this device's clock is ahead
  controlStartupStamp: ofBox(0), // ms; another one: the controller was restarted
  dateIsUpdate: lasting(false), // the controller's clock may have been set
  cacheUnitData: { ...lasting<Units['system']>('METRIC'), read: upperCase },
  rotateUnit: lasting<Units['angle']>('radian'),

  robotDefault: lasting<RobotConfiguration>(robotDefault),
  robotDefaultOther: lasting({
    jointMaxVelocity: [0, 0, 0, 0, 0, 0],
    jointMaxAcceleration: [20, 20, 20, 20, 20, 20],
  }),
  robotDefaultUpdate: lasting<Limits>({}),
  dhParam3D: ofBox<{ theta: number; d: number; a: number; alpha: number }[]>([]), // calibrated minus nominal
}
