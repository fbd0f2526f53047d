import { parseScriptTable } from '@/shared/program/lua'
import type { VariableEntry } from '@/shared/wire/pickers'

/**
 * Its value is a list of so many numbers, or a waypoint with its pose and its joints. Of a program's variable the start
 * value counts, if it has one.
 */
export function holdsPosition(variable: VariableEntry | undefined, count: number) {
  const { type, value, initialValue } = variable ?? {}
  const text = String((type === 0 && initialValue) || value)
  const { pose, joint } = parseScriptTable(text)
  if (pose?.length === 6 && joint?.length === count) return true
  const parts = /^\{(.*)\}$/s.exec(text)?.[1].split(',')
  return parts?.length === count && parts.every((part) => !Number.isNaN(Number(part)))
}
