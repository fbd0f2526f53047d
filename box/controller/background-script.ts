import { failure } from './failure'
import { MAIN_TASK, type ScriptError } from './lua/protocol'
import { ScriptRun, type ScriptFunctions } from './lua/run'
import type { Program } from './program'

/** Runs a script beside the program, with its functions and shared variables. `ended` gives its error, if it had one. */
export function runInBackground(program: Program, text: string) {
  let resolve: (error?: ScriptError) => void
  const ended = new Promise<ScriptError | undefined>((settle) => (resolve = settle))
  const end = (error?: ScriptError) => {
    script.end()
    resolve(error)
  }

  const functions: ScriptFunctions = { ...program.functions }
  for (const name of program.reserved.keys()) {
    functions[name] = () => {
      throw failure("A script in the background can't call {}", name)
    }
  }
  Object.assign(functions, { setLabel() {}, halt: () => end() })
  const script = new ScriptRun(text, {
    functions,
    shared: program.shared,
    done: (task) => task === MAIN_TASK && end(),
    failed: end,
  })
  return { ended, stop: () => end() }
}
