import { toScriptLiteral } from '@/shared/program/lua'
import type { Box } from '../box'

/** Of the open program, with their last values as Lua text; empty before a run. */
export const programVariables = ({ openProgram, program }: Box): Record<string, string> => ({
  ...Object.fromEntries(openProgram.variableNames.map((name) => [name, ''])),
  ...Object.fromEntries(
    [...program.variables].map(([name, { value }]) => [name, toScriptLiteral(value)]),
  ),
})
