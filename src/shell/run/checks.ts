import {
  RuntimeWorkState,
  type RobotModeType,
  type RuntimeState,
  type SafetyModeType,
} from '@/shared/robot/constants'
import type { TextKey } from '@/texts/rows'

interface Arm {
  freeDriveMode: boolean
  /** Somebody moves it with a button that he holds. */
  buttonIsPress: boolean
  isLinkMode: boolean
  isStopPressed: boolean
  robotStatusNow: RobotModeType
  safetyModeTypeNow: SafetyModeType
}

interface Page {
  /** A control box is chosen. */
  cacheConnect: boolean
  bothWsRes: boolean
  /** The backend works with the arm that is shown, and its operating mode is known. */
  isArmKnown: boolean
  /** Of the open program: a run would still take the old way. */
  hasUnconfirmedEdits: boolean
}

/** Why no program may run now. The operator sees what has no text anyway. */
export interface Refusal {
  text?: TextKey
  /** The arm must be released first: the notice goes when that has happened. */
  isStop?: boolean
}

const stops: Partial<Record<SafetyModeType, Refusal>> = {
  Violation: {},
  ProtectiveStop: {},
  Fault: {},
  SafeguardStop: { text: 'SafeguardStop Triggered!', isStop: true },
  SystemEmergencyStop: { text: 'SystemEmergencyStop Triggered!', isStop: true },
  RobotEmergencyStop: { text: 'RobotEmergencyStop Triggered!', isStop: true },
}

export const safetyRefusal = ({ safetyModeTypeNow }: Pick<Arm, 'safetyModeTypeNow'>) =>
  stops[safetyModeTypeNow]

/**
 * The first reason that applies, and the one place for a new one. `may-run.ts` asks it at the tap on Play, Resume or Step
 * and again right before the order leaves, for a host's or a cell's orders too. A host may leave out power and safety.
 */
export function runRefusal(
  arm: Arm,
  page: Page,
  { isCheckPowerOn = true, isCheckRobotSafetyMode = true }: RunChecks = {},
): Refusal | undefined {
  if (!page.cacheConnect) return { text: 'Please connect the robot!' }
  if (arm.freeDriveMode || arm.buttonIsPress || !page.bothWsRes || !page.isArmKnown) return {}
  if (arm.isLinkMode) {
    return {
      text: 'In Linkage Mode another device starts the programs. Choose another mode to do it here.',
    }
  }
  if (isCheckPowerOn && arm.robotStatusNow !== 'Running') {
    return { text: 'Robot needs to be powered ON to proceed. Press the On button to turn it on.' }
  }
  if (arm.isStopPressed) {
    return {
      text: 'Please release the Stop button in the upper right corner of the software in order to proceed.',
    }
  }
  if (page.hasUnconfirmedEdits) {
    return {
      text: 'Some edits are not confirmed, and a run would not heed them. Confirm or cancel them first.',
    }
  }
  return isCheckRobotSafetyMode ? safetyRefusal(arm) : undefined
}

/** As a host writes them: 0 is as good as false. */
export interface RunChecks {
  isCheckPowerOn?: boolean | number
  isCheckRobotSafetyMode?: boolean | number
}

export type RunCommand = 'Play' | 'Pause' | 'Resume'

const usual: Partial<Record<RuntimeState, RunCommand>> = {
  Idle: 'Play',
  Stopped: 'Play',
  Running: 'Pause',
  Paused: 'Resume',
}

const allowed: Record<RunCommand, (state: RuntimeState) => boolean> = {
  Play: (state) => !RuntimeWorkState.includes(state),
  Pause: (state) => state === 'Running',
  Resume: (state) => state === 'Paused',
}

/** What becomes of an order by name. An unknown name, or none, asks for the usual next step. */
export function commandFor(state: RuntimeState, name?: string) {
  const command = name && Object.hasOwn(allowed, name) ? (name as RunCommand) : usual[state]
  return command && allowed[command](state) ? command : undefined
}
