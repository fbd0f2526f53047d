import type { SdkCall } from '@/shared/wire/sdk'

/** Places of the numbers that the box and the script's thread share. */
export const Signal = { paused: 0, answered: 1 } as const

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

export type FromScript =
  { call: SdkCall } | { variables: ScriptVariable[] } | { error: ScriptError }
