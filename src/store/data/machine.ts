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
import { key } from '../key'

const upperCase = (text: string) => text.toUpperCase() as Units['system']

interface Limits {
  jointMaxAcc?: number
  jointMaxSpeed?: number
  tcpMaxAcc?: number
  tcpMaxSpeed?: number
}

/** Where the page runs, and which control box and arm it has before it. */
export const machine = {
  projectEnv: key<'' | 'Android' | 'hybrid' | 'electron' | 'prodBrowser'>(''),
  networkModel: key<'' | 'wifi' | 'ethernet'>(''),
  padDeviceInfo: key<PadDeviceInfo>({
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
  customizationData: key<Customization>(defaultCustomization),
  customizationSystemMode: key<'normal' | 'skill'>('normal', 'normal'),

  vuroSDKVersion: key(0, 0), // 24000 is 0.24.0
  masterBoardFirmwareVersion: key(0, 0),
  controlBoxModel: key(''),
  controlBoxCnType: key(''), // the name of its type
  robotModelType: key(''),
  modelUrl: key(''), // of the arm's description for the 3D view
  robotControlName: key('', ''),
  robotArmAliasName: key('', ''),
  uniqueFunction: key<UniqueFunction>(defaultUniqueFunction),
  robotOpsInterfaceVersion: key(''),
  protocol: key(''), // of the arm's hardware
  isNewProtocolRobot: key(false),
  robotDof: key(6),
  collisionSetting: key<CollisionSetting | ''>(''),
  serialNumberData: key<ComponentSerialRecord[]>(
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
  ErrorInfo: key<Record<string, string> | null>(null, null), // texts by code, with "{}" for each argument

  controlBoxTimeDiffer: key(0), // ms that this device's clock is ahead
  controlStartupStamp: key(0, 0), // ms; another one: the controller was restarted
  dateIsUpdate: key(false), // the controller's clock may have been set
  cacheUnitData: { ...key<Units['system']>('METRIC'), read: upperCase },
  rotateUnit: key<Units['angle']>('radian'),

  robotDefault: key<RobotConfiguration>(robotDefault),
  robotDefaultOther: key({
    jointMaxVelocity: [0, 0, 0, 0, 0, 0],
    jointMaxAcceleration: [20, 20, 20, 20, 20, 20],
  }),
  robotDefaultUpdate: key<Limits>({}),
  dhParam3D: key<{ theta: number; d: number; a: number; alpha: number }[]>([], []), // calibrated minus nominal
}
