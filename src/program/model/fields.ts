import type { ExpressionToken } from '@/shared/program/expression'
import type { ProgramNode } from '@/shared/program/vuro-program'
import { isRecord } from '@/shared/wire/shape'
import type { NamedSort, Sort } from './named'
import type { Side, World } from './world'

/** One value of a node. It has the tree's name, `waitTime`; a document has it as `Float64_waitTime`. */
export interface Field<T = unknown> extends Options<T> {
  prefix: string
  /** What a node that lacks the key counts as, and what a new one has. */
  start: T
  /** The sort of thing that the value names. The tokens of an expression say so themselves. */
  refers?: Sort
  /** The thing comes and goes with the nodes that name it. */
  owns?: Ownership
}

interface Options<T> {
  /** The document's key, where it isn't prefix and name. */
  key?: string
  /** The key that older documents have. */
  oldKey?: string
  /** A new node of a document lacks the key, until the value is changed. */
  isLate?: boolean
  /** A document drops the key when the value is back at its start. */
  isDropped?: boolean
  /** An older node that lacks the key goes on without it when other values are edited. */
  staysAbsent?: boolean
  /** Only this side has such a value. */
  only?: Side
  /** A value that a document stores as another one: `['', '<Output>']`. */
  inDocument?: [value: T, stored: unknown]
  /** A value that the tree stores as another one. */
  inTree?: [value: T, stored: unknown]
  /** Another word for "none", which is read and never written. */
  alsoNone?: string | number
  /** What a new node has in place of `start`. */
  first?(world: World): T
  /** The value isn't stored: it follows from the node. The kind's `afterChange` makes a new one true. */
  derive?(node: ProgramNode): T
  /** A text that is an expression without tokens: any word in it may be a name. */
  isCode?: boolean
  /** The key is made of this name, and follows it. */
  about?: { sort: Sort; name: string; keyFor(name: string): string }
}

interface Ownership {
  /** A new node has none yet. */
  isMadeLater?: boolean
  /** A pasted node gets a thing of its own. Otherwise it shares that of its original. */
  isNewOnPaste?: boolean
  /** Of a waypoint: the key under which a document has what was taught. */
  dataKey?(name: string): string
  /** Of a camera's variable: the field with the pose from which it measures. */
  measuresFrom?: string
  /** Of a reference point: the field with the waypoint at which it lies. */
  liesAt?: string
}

export type Fields = Record<string, Field>
export type Values<F extends Fields = Fields> = { [Name in keyof F]: F[Name]['start'] }

const typed =
  <T>(prefix: string) =>
  (start: T, options?: Options<T>): Field<T> => ({ prefix, start, ...options })

export const bool = typed<boolean>('Bool')
/** A new node has it on; an older one that lacks the key never had it. */
export const newlyOn = (options?: Options<boolean>) =>
  bool(false, { first: () => true, ...options })
export const int32 = typed<number>('Int32')
export const float32 = typed<number>('Float32')
export const float64 = typed<number>('Float64')
export const text = typed<string>('String')
export const numbers = typed<number[]>('VectorDouble')
export const texts = typed<string[]>('VectorString')
export const bools = typed<boolean[]>('VectorBool')
export const tokens = (options?: Options<ExpressionToken[]>, start: ExpressionToken[] = []) =>
  typed<ExpressionToken[]>('Expression')(start, options)

/** A value that is one of these words. A new node has the first. */
export const choice = <const T extends string>(words: T[], options?: Options<NoInfer<T>>) =>
  typed<T>('String')(words[0], options)

const PREFIXES: Record<Sort, string> = {
  waypoint: 'Waypoint',
  variable: 'Variable',
  loop: 'Variable',
  timer: 'Timer',
  thread: 'String',
  subProgram: 'SubProgram',
  pallet: 'String',
  referencePoint: 'String',
  markerFeature: 'String',
  signal: 'Io',
  input: 'Io',
  output: 'Io',
  tcp: 'TCP',
  feature: 'Feature',
  payload: 'Payload',
  track: 'String',
  gripper: 'String',
  camera: 'String',
  conveyor: 'Int32', // its name is its id
  correction: 'Feature',
}

/** The name of something that exists without this node; empty for none. */
export const nameOf = (sort: Sort, options?: Options<string>): Field<string> => ({
  ...typed<string>(PREFIXES[sort])('', options),
  refers: sort,
})

/** The name of a thing that is made, deleted and restored with its node. */
export function named(sort: NamedSort, options: Options<string> & Ownership = {}): Field<string> {
  const { isMadeLater, isNewOnPaste, dataKey, liesAt, measuresFrom, ...rest } = options
  return {
    ...nameOf(sort, rest),
    owns: { isMadeLater, isNewOnPaste, dataKey, liesAt, measuresFrom },
  }
}

export const keyOfField = (name: string, { key, prefix }: Field) => key ?? `${prefix}_${name}`

export const isExpression = (field: Field) => field.prefix === 'Expression'

/** A node that lacks the value counts as having `start`. */
export const isAbsent = ({ alsoNone }: Field, stored: unknown) =>
  stored === undefined || stored === null || stored === alsoNone

/** A new node of a document has the key. */
export const isKeptFromStart = ({ isLate, isDropped, only, derive }: Field) =>
  !(isLate || isDropped || only === 'tree' || derive)

/** Files and peers aren't strict: a number may come as a text, an empty list as the empty text. */
export function readField<T>(field: Field<T>, stored: unknown): T {
  const { start, inDocument, inTree } = field
  if (inDocument && stored === inDocument[1]) return inDocument[0]
  if (inTree && stored === inTree[1]) return inTree[0]
  if (isAbsent(field, stored)) return start
  if (typeof start === 'string') return String(stored) as T
  if (Array.isArray(start)) return (Array.isArray(stored) ? listIn(field, stored) : start) as T
  if (typeof start === 'boolean') return (stored === true || stored === 1 || stored === 'true') as T
  return stored !== '' && Number.isFinite(Number(stored)) ? (Number(stored) as T) : start
}

const listIn = ({ prefix }: Field, stored: unknown[]) =>
  prefix === 'VectorDouble' && stored.some((part) => typeof part === 'string')
    ? stored.map((part) => (typeof part === 'string' ? Number(part) || 0 : part))
    : stored

/** The value as one side stores it. */
export function storedOn(side: Side, field: Field, value: unknown) {
  const other = side === 'tree' ? field.inTree : field.inDocument
  return other && isSame(other[0], value) ? other[1] : value
}

/** Values are plain data. A box may write their keys in another order. */
export function isSame(a: unknown, b: unknown): boolean {
  if (a === b) return true
  if (Array.isArray(a) && Array.isArray(b))
    return a.length === b.length && a.every((entry, place) => isSame(entry, b[place]))
  if (!isRecord(a) || !isRecord(b))
    return typeof a !== 'string' && JSON.stringify(a) === JSON.stringify(b)
  return (
    Object.keys(a).every((key) => isSame(a[key], b[key])) &&
    Object.keys(b).every((key) => Object.hasOwn(a, key) || b[key] === undefined)
  )
}
