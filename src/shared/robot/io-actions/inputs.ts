/** A text, and the words that are emphasised at its "%1" and "%2". The first word of the first line is the trigger. */
export type DescriptionLine = readonly [text: string, ...words: string[]]

/**
 * Wording of one input action. `standardInputActionInfo` in the catalog uses `name` for both the
 * full name and the table cell, and turns absent `lines` or `notes` into empty lists, so an entry
 * with a name alone is complete.
 */
interface InputTexts {
  name: string
  /**
   * Shown in this order. The words after a text fill its "%1" and "%2" by position, so their
   * number has to match the placeholders; a text without any, such as the first of `PowerOn`,
   * stands alone.
   */
  lines?: DescriptionLine[]
  notes?: string[]
}

/**
 * Also a marker: the catalog compares an output's level with this constant to choose "maximum
 * voltage" or "1", and takes any other level as the low one.
 */
export const HIGH = 'logic high'
export const LOW = 'logic low'
const EDGE = 'rising edge'
const LINK_MODE = '- Enabled only in Link Mode.'

/**
 * Shared by `StartProgram` and `LoadProgram`. The latter covers a range of numbers: action 1005
 * without a name in the table gives program ID 5, and so this entry.
 */
const STARTS = 'Edge-triggered. Starts the currently loaded program on the %1.'
/**
 * Says nothing of the level, so that the normal and the inverted action can share it: `SlowDown1`
 * fills in `HIGH`, `xSlowDown1` fills in `LOW`.
 */
const TO_HALF =
  'Level triggering. When set to %1, the robot arm decelerates to 50% of the current running speed.'
const TO_QUARTER =
  'Level triggering. When set to %1, the robot arm decelerates to 25% of the current running speed.'

/**
 * For actions with a single trigger line that depend on Link Mode. The text needs a "%1", as
 * `EDGE` is the only word given to it.
 */
const atEdge = (name: string, text: string): InputTexts => ({
  name,
  lines: [[text, EDGE]],
  notes: [LINK_MODE],
})

/**
 * The second line gets the opposite level, so the two can't contradict each other. `xSlowDown2`
 * passes `LOW`: 25% speed at "logic low", original speed at "logic high".
 */
const slowDown = (name: string, text: string, level: string): InputTexts => ({
  name,
  lines: [
    [text, level],
    ['When set to %1, the robot arm returns to its original speed.', level === HIGH ? LOW : HIGH],
  ],
})

/** By the controller's names. */
export const inputTexts: Record<string, InputTexts> = {
  Default: { name: 'None' },
  Handguide: {
    name: 'HandGuide',
    lines: [
      ['Level-triggered. The robot enters HandGuide mode when a %1 signal is connected.', HIGH],
    ],
    notes: [
      '- Ignored if other conditions exist that do not allow entry into HandGuide mode.',
      '- Enabled only in manual mode.',
    ],
  },
  GoHome: {
    name: 'Go home',
    lines: [
      [
        'Level-triggered. Robot joints move to the home position when a %1 signal is connected.',
        HIGH,
      ],
    ],
    notes: [
      '- The signal must remain logic high during robot motion, otherwise the robot will stop moving.',
      LINK_MODE,
    ],
  },
  StartProgram: atEdge('Start program', STARTS),
  StopProgram: atEdge(
    'Stop program',
    'Edge-triggered. Stops the currently loaded program on the %1.',
  ),
  PauseProgram: atEdge(
    'Pause program',
    'Edge-triggered. Pauses the currently running program on the %1.',
  ),
  PopupDismiss: atEdge(
    'Popup dismiss',
    'Edge-triggered. Dismisses the current popup window on the %1.',
  ),
  PowerOn: {
    name: 'Poweron robot',
    lines: [
      ['Edge-triggered.'],
      [
        'Robot powers on on the %1 when the robot is powered off. The robot changes from power off state to idle state.',
        EDGE,
      ],
      [
        'Robot releases the brake on the %1 when the robot is idle. The robot changes from idle state to running state.',
        EDGE,
      ],
    ],
    notes: [LINK_MODE],
  },
  PowerOff: atEdge(
    'Poweroff robot',
    'Edge-triggered. Robot powers off on a %1 when the robot is running or idle. The robor changes from a running or idle state to a power off state.',
  ),
  ResumeProgram: atEdge('Resume program', 'Edge-triggered. Resumes a paused program on the %1.'),
  SlowDown1: slowDown('SlowDown level-1', TO_HALF, HIGH),
  SlowDown2: slowDown('SlowDown level-2', TO_QUARTER, HIGH),
  SafeStop: {
    name: 'SafeStop',
    lines: [['Level triggering. When set to %1, the program is paused.', LOW]],
  },
  RunningGuard: {
    name: 'RunningGuard',
    lines: [
      [
        'Level triggering. When set to %1, the robot can execute programs normally. When set to %2, program execution is prohibited.',
        HIGH,
        LOW,
      ],
    ],
  },
  MoveToFirstPoint: { name: 'Move To First Point' },
  xSlowDown1: slowDown('Not SlowDown level-1', TO_HALF, LOW),
  xSlowDown2: slowDown('Not SlowDown level-2', TO_QUARTER, LOW),
  ConveyorTrack: { name: 'CVT-WorkDetection-HI' },
  xConveyorTrack: { name: 'CVT-WorkDetection-LO' },
  UnlockProtectiveStop: { name: 'Unlock Protective Stop' },
  ArbitraryResumeProgram: { name: 'ArbitraryResumeProgram' },
  LoadProgram: atEdge('Load Program', STARTS),
}
