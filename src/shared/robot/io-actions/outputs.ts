/*
 * Holds the English wording of output actions by the controller's names, for digital outputs,
 * analog outputs and registers at once. `standardOutputActionInfo` in the catalog looks up a name
 * here and splits the entry into three sets of fields, of which `variantOf` then picks one by the
 * output's type. The levels are taken from `./inputs` because the catalog compares them with that
 * same `HIGH` to turn them into a voltage or a digit. A name that has no entry is shown as a title
 * made from the name itself.
 */
import { HIGH, LOW } from './inputs'

/** One text for all, or one each for a digital output, an analog one and a register. */
export type Variants = string | readonly [digital: string, analog: string, register: string]

/**
 * Only the two names are required. Without `lines` or `notes` the catalog gives empty lists, as
 * for `OperationalMode`, which then has a name but no description.
 */
export interface OutputTexts {
  /** What the backend is sent, where that isn't the controller's name. */
  setName?: string
  /**
   * The full name. The catalog takes the three variants apart by position, so their order matters:
   * swapping two would show a register's text on an analog output.
   */
  shown: Variants
  /**
   * The name for a table cell. A plain string is repeated for the three types, so it must not
   * mention a level that fits only one of them.
   */
  short: Variants
  /**
   * A register has no text of its own here: it takes the digital one, with "1" or "0" in place of
   * the level. `StopLow` thus reads "Set to logic low when…", "Output minimum voltage when…" and
   * "Set to 0 when…". Each text has one "%1", since a line carries a single level.
   */
  lines?: (readonly [digital: string, analog: string, level: typeof HIGH | typeof LOW])[]
  /**
   * Passed on unchanged for the three types, so a note has to hold for a voltage and a register as
   * well as for a digital output.
   */
  notes?: string[]
}

/**
 * `as const` keeps this a pair. Spread before a level, it gives exactly the three items that a
 * line needs; a plain `string[]` would not fit the type.
 */
const AT_THE_END = [
  'Set to %1 when program is completed or terminated.',
  'Output %1 when program is completed or terminated.',
] as const
/**
 * Serves as both the digital and the analog text, so an analog output reads "Set to maximum
 * voltage when…" here, not "Output…".
 */
const AT_WAYPOINT = 'Set to %1 when arm reaches the waypoint.'

/**
 * Stands under two names, `RobotEmergencyStop` and `InternalEmergencyStop`, so a change here shows
 * in both. Whichever the controller uses, the backend is sent the first. Built-in action 10 keeps
 * `InternalEmergencyStop` as its `sdkValue` but has `RobotEmergencyStop` as its `setName`.
 */
const internalStop: OutputTexts = {
  setName: 'RobotEmergencyStop',
  shown: [
    'Internal emergency stop',
    'Max when internal emergency stop',
    '1 when internal emergency stop',
  ],
  short: 'In-E-Stop',
  lines: [
    [
      "Set to %1 when the robot's inherent emergency stop is triggered.",
      "Output %1 when the robot's inherent emergency stop is triggered.",
      HIGH,
    ],
  ],
  notes: [
    "- The robot's inherent emergency stop devices including Teach Pendant emergency stop buttons, Control Box emergency stop buttons and fixed emergency stop input.",
    "- Connecting another robot's emergency stop input enables shared robot stop.",
  ],
}

/**
 * The same arrangement for `SystemEmergencyStop` and `ExternalEmergencyStop`: built-in action 11
 * has the latter as `sdkValue` and the former as `setName`. Code that matches what was sent
 * against what the controller reports must allow for the two differing.
 */
const externalStop: OutputTexts = {
  setName: 'SystemEmergencyStop',
  shown: [
    'External emergency stop',
    'Max when external emergency stop',
    '1 when external emergency stop',
  ],
  short: 'Ext-E-Stop',
  lines: [
    [
      'Set to %1 when any external emergency stop is triggered.',
      'Output %1 when any external emergency stop is triggered.',
      HIGH,
    ],
  ],
  notes: [
    '- External emergency stop devices can be configured via the "Emergency Stop" input in Safety IO.',
  ],
}

/** By the controller's names. */
export const outputTexts: Record<string, OutputTexts> = {
  None: { shown: 'None', short: 'None' },
  StopLow: {
    shown: ['Low when program stopped', 'Min when program stopped', '0 when program stopped'],
    short: ['Prog-Stop-LO', 'Prog-Stop-Min', 'Prog-Stop-0'],
    lines: [[...AT_THE_END, LOW]],
  },
  StopHigh: {
    shown: ['High when program stopped', 'Max when program stopped', '1 when program stopped'],
    short: ['Prog-Stop-HI', 'Prog-Stop-Max', 'Prog-Stop-1'],
    lines: [[...AT_THE_END, HIGH]],
  },
  RunningHigh: {
    shown: ['Program running', 'Max when program running', '1 when program running'],
    short: 'Prog-Running',
    lines: [
      ['Set to %1 when program is running.', 'Output %1 when program is running.', HIGH],
      [
        'When program is stopped or paused, set to %1.',
        'When program is stopped or paused, output %1.',
        LOW,
      ],
    ],
  },
  PausedHigh: {
    shown: ['Program paused', 'Max when program paused', '1 when program paused'],
    short: 'Prog-Paused',
    lines: [['Set to %1 when the program is paused.', 'Output %1 when program is paused.', HIGH]],
  },
  AtHome: {
    shown: ['At home position', 'Max when at home position', '1 when at home position'],
    short: 'Home position',
    lines: [
      [
        'Set to %1 when the joint space position of the robot arm reaches the home position.',
        'Output %1 when the joint space position of the robot arm reaches the home position.',
        HIGH,
      ],
    ],
  },
  Handguiding: {
    shown: ['HandGuide', 'Max when in HandGuide', '1 when in HandGuide'],
    short: 'HandGuide',
    lines: [
      [
        'Set to %1 when robot is in HandGuide Mode.',
        'Output %1 when robot is in HandGuide Mode.',
        HIGH,
      ],
    ],
  },
  PowerOn: {
    shown: ['Robot poweron', 'Max when robot poweron', '1 when robot poweron'],
    short: 'Robot poweron',
    lines: [
      [
        'Set to %1 when the robot arm is powered on.',
        'Output %1 when the robot arm is powered on.',
        HIGH,
      ],
    ],
  },
  RobotEmergencyStop: internalStop,
  InternalEmergencyStop: internalStop,
  SystemEmergencyStop: externalStop,
  ExternalEmergencyStop: externalStop,
  SystemError: {
    shown: ['System error', 'Max when system error', '1 when system error'],
    short: 'Sys-Error',
    lines: [
      [
        'Set to %1 when any fault, violation, emergency stop, safeguard stop or protective stop.',
        'Output %1 when any fault, violation, emergency stop, safeguard stop or protective stop.',
        HIGH,
      ],
    ],
  },
  NotSystemError: {
    shown: ['Not system error', 'Max when not system error', '1 when not system error'],
    short: 'Not-Sys-Error',
    lines: [
      [
        'Set to %1 when the system is in normal mode, reduced mode or recovery mode.',
        'Output %1 when the system is in normal mode, reduced mode or recovery mode.',
        HIGH,
      ],
    ],
  },
  RobotOperable: {
    shown: ['Robot operable', 'Max when robot operable', '1 when robot operable'],
    short: 'Robot operable',
    lines: [
      [
        'Set to %1, when the robot is powered on and the brakes are released, i.e. when the robot is in running state.',
        'Output %1, when the robot is powered on and the brakes are released, i.e. when the robot is in running state.',
        HIGH,
      ],
    ],
  },
  OperationalMode: { shown: 'Operational Mode', short: 'Operational Mode' },
  SafeguardStop: { shown: 'Safeguard Stop', short: 'Safeguard Stop' },
  WaypointArrived: {
    shown: ['High at Waypoint', 'Max When At Waypoint', '1 When At Waypoint'],
    short: ['Waypt-Reached-HI', 'Waypt-Reached-Max', 'Waypt-Reached-1'],
    lines: [[AT_WAYPOINT, AT_WAYPOINT, HIGH]],
    notes: [
      '- Manage waypoints in Config - Variables.',
      '- Joint Tolerance: Adjust the angle range to trigger IO upon waypoint arrival.',
    ],
  },
  ProgramAborted: {
    shown: ['Program aborted', 'Max when program aborted', '1 when program aborted'],
    short: 'Program aborted',
  },
}
