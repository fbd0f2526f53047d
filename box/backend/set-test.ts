/*
 * Turns the settings of a Set node into steps: each has a subject to show and a `run` that calls
 * one of the program's functions. Nothing happens until the caller runs a step.
 */
import type { SetTest } from '@/shared/wire/logic-nodes'
import type { Box } from '../box'
import { Refusal } from '../doors/refusal'

type Tried = Omit<SetTest, 'expression' | 'variable' | 'spNumber'>

/** What a Set node does without a program, by the functions that its script calls. A level of -1 is none. */
export function stepsOfSet({ program, tree }: Box, set: Tried) {
  const { ioName: output } = set
  const step = (subject: string, name: string, ...values: unknown[]) => ({
    subject,
    run() {
      try {
        Reflect.apply(program.functions[name], undefined, values)
      } catch (error) {
        // A refusal passes unchanged; another error becomes one with code 400 and keeps its
        // message.
        throw error instanceof Refusal ? error : new Refusal(400, (error as Error).message)
      }
    },
  })
  const actions = new Map([
    ['DIGITAL_OUTPUT', step(output, 'setOutput', output, set.boolValue)],
    ['ANALOG_OUTPUT_CURRENT', step(output, 'setOutput', output, set.aoValue)],
    ['ANALOG_OUTPUT_VOLTAGE', step(output, 'setOutput', output, set.aoValue)],
    ['SINGLE_DIGITAL_PULSE', step(output, 'pulseOutput', output, !!set.pulseLevel, set.pulseTime)],
  ])
  // An unset output, a type that the map lacks or a level of -1 leaves a falsy entry, which the
  // filter drops.
  return [
    !['', '<Output>'].includes(output) && actions.get(set.type),
    set.setTcp && step('TCP', 'setTcp', set.tcp),
    set.collisionLevel !== -1 &&
      step(tree.world.t('Collision Level'), 'setCollisionLevel', set.collisionLevel),
  ].filter((one) => !!one)
}
