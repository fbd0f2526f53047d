import { unescapeVariableName } from '@/shared/formats/names'
import { formatDate } from '@/shared/formats/times'
import type { RunLogEntry } from '@/shared/wire/run-log'

/** Nothing for what the program did as a whole. */
export const lineOf = ({ lineNumber }: RunLogEntry) =>
  Number(lineNumber) < 0 ? undefined : lineNumber

export const timeOf = ({ timeStamp }: RunLogEntry) =>
  formatDate(new Date(Number(timeStamp) || timeStamp), 'yyyy-MM-dd HH:mm:ss.SSS')

/** The box writes them as a text of pairs, of which the last one of a name holds. */
export function variablesOf({ variables }: RunLogEntry) {
  if (typeof variables !== 'string')
    return (variables ?? []).map(({ zhName, value }) => ({ zhName, value: textOf(value) }))
  try {
    return [...new Map<string, unknown>(JSON.parse(variables))].map(([name, value]) => ({
      zhName: unescapeVariableName(name),
      value: textOf(value),
    }))
  } catch {
    return []
  }
}

const textOf = (value: unknown) => (typeof value === 'string' ? value : JSON.stringify(value))

const LONG_GAP = 600_000 // ms
const GAPS_IN_A_ROW = 10

/** Gives the time of one entry after the other: the gap since the one before, and now and then the clock. */
export function displayTimes() {
  let last = 0
  let count = 0
  return (time: number) => {
    const gap = time - last
    last = time
    count = count < GAPS_IN_A_ROW ? count + 1 : 0
    return !count || gap > LONG_GAP
      ? formatDate(new Date(time), 'HH:mm:ss.SSS')
      : `+${(gap / 1000).toFixed(3)} s`
  }
}
