/** Commas part the arguments; a backslash keeps what follows it. An empty end is no argument. */
export function argumentsOf(args: string[] | string = []) {
  if (typeof args !== 'string') return args
  const parts = ['']
  for (const [piece, kept] of args.matchAll(/\\([^]?)|[^]/g)) {
    if (piece === ',') parts.push('')
    else parts[parts.length - 1] += kept ?? piece
  }
  if (!parts.at(-1)) parts.pop()
  return parts
}

export const joinArguments = (args: string[]) =>
  args.map((arg) => arg.replace(/[\\,]/g, '\\$&')).join(',')
