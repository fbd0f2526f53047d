import { frameChoiceOf } from '@/program/model/waypoints'
import type { Place } from '@/program/model/outline'
import { textOf, type ExpressionToken } from '@/shared/program/expression'
import type { ToolChoice } from '../subjects/ways/order'
import { Code } from './quote'
import type { ScriptWriter } from './writer'

// What the kinds that move the arm have alike in their scripts.

export const toolChoiceOf = ({
  useActiveTCP = true,
  tcp,
}: {
  useActiveTCP?: boolean
  tcp?: string
}): ToolChoice => useActiveTCP || tcp || false

/** The tool of the Move above a node. */
export const toolAt = (at: Place) => toolChoiceOf(frameChoiceOf(at))

/** Plain numbers, and lists of them, are known before the run: the path that is drawn can use them. */
export function valueIn(lua: ScriptWriter, tokens: readonly ExpressionToken[]): unknown {
  const code = lua.expression(tokens)
  const text = textOf(tokens).trim()
  const list = /^\{(.*)\}$/.exec(text)?.[1].split(',')
  if (!(list ?? [text]).every((part) => /^\s*-?\d+(\.\d*)?\s*$/.test(part))) return code
  return list?.map(Number) ?? Number(text)
}

/** The body runs with an offset on top of its moves. `start` gets an id for `program.offsets.begin`, and the settings. */
export function withOffset(
  lua: ScriptWriter,
  start: string,
  settings: unknown,
  body = lua.children,
) {
  lua.block('do', () => {
    lua.line('local _offset <close> = newOffset()')
    lua.call(start, new Code('_offset.value'), settings)
    body()
  })
}
