import { vi } from 'vitest'
import type { RuntimeState } from '@/shared/robot/constants'
import type { Box } from '../../box/box'
import type { ScriptError } from '../../box/controller/lua/protocol'
import { programOf, type Plan } from '../../box/examples/build'
import { runTree } from '../../box/script/run-tree'

export * from '../../box/examples/build'

/** `openProgram(box, main(times(3, wait(1))), node('Thread', {}, …))` saves it as "test.pro" and loads it. */
export function openProgram(box: Box, ...plans: Plan[]) {
  box.files.write('/test.pro', JSON.stringify(programOf(...plans)))
  box.openProgram.load('/test.pro')
}

/** A script needs a moment to begin, or more on a busy machine. */
export const until = (isTrue: () => unknown) =>
  vi.waitUntil(isTrue, { timeout: 15_000, interval: 5 })
export const reaches = (box: Box, state: RuntimeState) => until(() => box.program.state === state)

export const variablesOf = ({ program }: Box) =>
  Object.fromEntries([...program.variables].map(([name, { value }]) => [name, value]))

/**
 * Starts these nodes, or the open program, on a box that is powered up. `titles` grows with the nodes that run, and
 * `ended` gives the variables, or rejects with the script's error.
 */
export function startProgram(box: Box, ...plans: Plan[]) {
  const { program, reports } = box
  if (plans.length) openProgram(box, ...plans)
  runTree(box)

  const titles: string[] = []
  const note = (_line: number, title: string) => void titles.push(title)
  program.on('node', note)
  const ended = new Promise<Record<string, unknown>>((resolve, reject) => {
    const fail = (error: ScriptError) => reject(Object.assign(new Error(error.data), error))
    const finish = async (state: RuntimeState) => {
      if (state !== 'Stopped') return
      program.off('node', note).off('state', finish)
      await undefined // the error follows the state
      reports.off('ProgramScriptErrorTopic', fail)
      resolve(variablesOf(box))
    }
    reports.once('ProgramScriptErrorTopic', fail)
    program.on('state', finish)
  })
  return { titles, ended }
}

export const runProgram = (box: Box, ...plans: Plan[]) => startProgram(box, ...plans).ended

/** Waits for the program's next message or question, answers it, and gives its text. */
export async function answerProgram({ reports, registers }: Box, answer: unknown) {
  await until(() => reports.question)
  const { question } = reports
  const [, text, mode] = question!.args
  registers.set(Number(mode) <= 1 ? '_popup_continue_or_stop' : '_operator_value', answer)
  await until(() => reports.question !== question)
  return text
}
