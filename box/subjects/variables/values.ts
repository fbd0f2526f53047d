/*
 * Turns the text of a variable into a value and judges whether a variable may hold it. `valueOf`
 * splits the text into tokens and reads them by recursive descent; whatever fails on the way makes
 * the whole text a plain string, so it doesn't throw for malformed text. `mayHold` then applies
 * the rule for the variable's type.
 */
import { toScriptLiteral } from '@/shared/program/lua'
import type { InstallationVariable, VariableType } from '@/shared/wire/variables'
import { failureText } from '../../controller/failure'

const DEEPEST = 8 // tables in tables
/**
 * Quoted texts stay whole, so a comma inside them doesn't split: {1,"a, b"} gives {, 1, a comma,
 * "a, b" and }. A quote without its partner becomes a token of its own.
 */
const TOKEN = /"[^"]*"|'[^']*'|[^\s{},="']+|\S/g

/** A number, true or false, a quoted text, or a table of such. Anything else is the text itself. */
export function valueOf(text: string): unknown {
  // Reversed, so that `pop` takes the next token, `at(-1)` looks at it and `at(-2)` at the one
  // after.
  const tokens = (text.match(TOKEN) ?? []).reverse()
  const next = () => tokens.pop() ?? ''

  function value(depth: number): unknown {
    const token = next()
    // Eight tables in one another are read; the brace of a ninth falls through to the error below.
    if (token === '{' && depth < DEEPEST) return table(depth + 1)
    if (/^(["']).*\1$/s.test(token)) return token.slice(1, -1)
    if (/^(true|false)$/i.test(token)) return token.toLowerCase() === 'true'
    // `Number('')` is 0, so without the first test an empty text would become a number.
    if (token && Number.isFinite(Number(token))) return Number(token)
    throw new SyntaxError()
  }

  function table(depth: number) {
    const list: unknown[] = []
    const named: [string, unknown][] = []
    while (tokens.at(-1) !== '}') {
      // For pose={1,2} the two tokens taken off are "=" and "pose" in that order, hence index 1.
      if (tokens.at(-2) === '=') named.push([tokens.splice(-2)[1], value(depth)])
      else list.push(value(depth))
      // A comma right before the closing brace is accepted, since the loop then ends.
      if (tokens.at(-1) !== '}' && next() !== ',') throw new SyntaxError()
    }
    next()
    return named.length ? Object.fromEntries(named) : list
  }

  try {
    const whole = value(0)
    // Tokens left over mean the text was more than one literal, as in: two words.
    if (!tokens.length) return whole
  } catch {
    // The text is no literal.
  }
  // Reached by texts with quotes inside: "say "hi"" loses only its outer pair.
  return /^".*"$/s.test(text) ? text.slice(1, -1) : text
}

/**
 * Both ends belong to the range.
 */
const isInRange = (value: unknown, { minimum = 0, maximum = 0 }: InstallationVariable) =>
  typeof value === 'number' && value >= minimum && value <= maximum

const FITS: Record<VariableType, (value: unknown, variable: InstallationVariable) => boolean> = {
  Any: (value) => value !== undefined && value !== null,
  Integer: (value, variable) => Number.isInteger(value) && isInRange(value, variable),
  Float: isInRange,
  Boolean: (value) => typeof value === 'boolean',
  // `Object` lets the lookup work on null too. Only the presence of both lists is tested, not
  // their length or content.
  Waypoint: (value) => ['pose', 'joint'].every((key) => Array.isArray(Object(value)[key])),
}

/** Whether its type and range let a variable have a value. */
export const mayHold = (variable: InstallationVariable, value: unknown) =>
  FITS[variable.persistVariableType ?? 'Any'](value, variable)

export const cannotHoldText = ({ name }: InstallationVariable, value: unknown) =>
  failureText("The variable {} can't hold {}", name, toScriptLiteral(value))
