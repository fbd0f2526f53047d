import { toScriptLiteral } from '@/shared/program/lua'
import type { VariableEntry } from '@/shared/wire/pickers'
import type { Box } from '../box'

declare module '../subject' {
  interface Subject {
    /** Variables of the installation that its devices keep true, with their present values. Programs only read them. */
    deviceVariables?: (box: Box) => Record<string, number | boolean | object>
  }
}

export const deviceVariables = (box: Box) =>
  new Map(box.subjects.flatMap((one) => Object.entries(one.deviceVariables?.(box) ?? {})))

/** An expression reads counters and timers as variables. */
const namesOf = ({ named }: Box) => named.names('variable', 'loop', 'timer')

/** Of the open program, with their last values as Lua text; empty before a run. */
export const programVariables = (box: Box): Record<string, string> => ({
  ...Object.fromEntries(namesOf(box).map((name) => [name, ''])),
  ...Object.fromEntries(
    [...box.program.variables].map(([name, { value }]) => [name, toScriptLiteral(value)]),
  ),
})

/** The variables that nodes can name. */
export function variableEntries(box: Box): VariableEntry[] {
  const values = programVariables(box)
  return [
    ...namesOf(box).map((name) => ({ name, type: 0 as const, value: values[name] })),
    ...box.installation.data.variables.map((variable) => ({ ...variable, type: 1 as const })),
    ...[...deviceVariables(box)].map(([name, value]) => ({
      name,
      type: 1 as const,
      value: toScriptLiteral(value),
    })),
  ]
}
