import type { VariableEntry } from '@/shared/wire/pickers'

/** Its value is a list of so many numbers. Of a program's variable the start value counts, if it has one. */
export function holdsPosition(variable: VariableEntry | undefined, count: number) {
  const { type, value, initialValue } = variable ?? {}
  const parts = /^\{(.*)\}$/s.exec(String((type === 0 && initialValue) || value))?.[1].split(',')
  return parts?.length === count && parts.every((part) => !Number.isNaN(Number(part)))
}
