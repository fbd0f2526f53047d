export interface ScriptVariable {
  name: string
  type: string
  value: unknown
}

/** `data` is Lua's own message: `[string "user_program"]:12: attempt to ...`. */
export interface ScriptError {
  data: string
  traceback: string
}

/** A script is made of tasks, which take turns: itself, its threads and its sequences. This is the number of the first. */
export const MAIN_TASK = 1

/** What a script can have run when its run is paused, resumed or stopped. */
export type Sequence = 'afterPause' | 'beforeResume' | 'afterStop'

/** What `main.lua` gives a script, beside the functions of the box. */
export const RUNTIME_NAMES = {
  offered: ['sleep', 'xor', 'startTimer', 'stopTimer', 'resetTimer'],
  /** For generated scripts. */
  others: [
    'var',
    'subPrograms',
    'nextRound',
    'waitUntil',
    'asLongAs',
    'moveUntil',
    'whenLeft',
    'newOffset',
    'startThread',
    'setSequence',
    'runEmbedded',
  ],
}

export interface ScriptStart {
  /** The sources of the Lua files of this folder. */
  runtime: Record<'main' | 'tasks' | 'variables', string>
  script: string
  functionNames: string[]
  sharedNames: string[]
  /** Counts the messages to the script, whose thread sleeps on it. */
  sent: Int32Array
}

export type FromScript =
  | { type: 'call'; id: number; task: number; name: string; args: unknown[] }
  /** The task no longer wants what it has called for. It waits for the answer all the same. */
  | { type: 'cancel'; id: number }
  | { type: 'variables'; variables: ScriptVariable[] }
  | { type: 'sequence'; name: Sequence }
  | { type: 'done'; task: number }
  | { type: 'error'; error: ScriptError }

export type ToScript =
  | { type: 'answer'; id: number; value?: unknown; error?: string }
  /** The answer takes time. */
  | { type: 'later'; id: number }
  /** All tasks stand still, and a sequence that runs is given up. */
  | { type: 'hold' }
  | { type: 'release' }
  /** Sequences have numbers below 0, which the box gives. */
  | { type: 'sequence'; name: Sequence; task: number }
