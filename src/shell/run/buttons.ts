import type { RuntimeState } from '@/shared/robot/constants'
import { commandFor, type RunCommand } from './checks'

interface Situation {
  runState: RuntimeState
  command: RunCommand
  isLinkMode: boolean
  isGuided: boolean
  /** A run was asked for, and isn't under way yet. */
  isBeginning?: boolean
  /** The arm or its mode is not known yet: a program can only be paused and stopped. */
  isWaiting: boolean
  /** Without the controller's link `runState` is only the last that was heard. What ends something goes out all the same. */
  isLost?: boolean
  canStep: boolean
}

const NOTHING_TO_STOP: RuntimeState[] = ['Stopped', 'Stopping']

/** The buttons that there are, and whether they work. Another machine commands a linked arm, a hand a guided one. */
export function runButtons({
  runState,
  command,
  isLinkMode,
  isGuided,
  isBeginning,
  isWaiting,
  isLost,
  canStep,
}: Situation) {
  const isIdle = NOTHING_TO_STOP.includes(runState) && !isBeginning
  return {
    stop: isIdle ? undefined : !isLinkMode,
    /** It comes and goes with Stop, which would jump from under a finger otherwise. */
    step: isIdle
      ? undefined
      : runState === 'Paused' &&
        !isBeginning &&
        !isLinkMode &&
        !isGuided &&
        !isWaiting &&
        !isLost &&
        canStep,
    main:
      !isLinkMode &&
      !isGuided &&
      (command === 'Pause' ||
        (!isWaiting && !isLost && !isBeginning && !!commandFor(runState, command))),
    /** A guided arm shows what it could do, not what it does. */
    icon: command === 'Pause' && !isGuided ? ('pause' as const) : ('play' as const),
  }
}
