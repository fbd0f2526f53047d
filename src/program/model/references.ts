import {
  KEYWORDS,
  nameToken,
  possibleNames,
  textOf,
  tokensOf,
  typedText,
  typedToken,
  withNames,
  type ExpressionToken,
} from '@/shared/program/expression'
import type { ProgramNode } from '@/shared/program/vuro-program'
import type { Pose } from '@/shared/wire/robot'
import { isExpression, isSame, keyOfField, type Field } from './fields'
import {
  countersOf,
  keyOf,
  spaceOf,
  type NamedSort,
  type Reference,
  type Rename,
  type Sort,
} from './named'
import { everyNode, mapNodes } from './outline'
import {
  configOf,
  dataKeyOf,
  fieldEntries,
  fieldsOf,
  oncePerNode,
  taughtIn,
  valuesOf,
  withValues,
} from './values'

const TOKENS: Partial<Record<ExpressionToken['tagName'], Sort>> = {
  Io: 'signal',
  Variable: 'variable',
  Feature: 'feature',
  Waypoint: 'waypoint',
}

export interface Use extends Reference {
  field: string
  /** The thing comes and goes with the nodes that use it so. */
  isOwned: boolean
  /** A word that was typed: there may be no such thing. */
  isGuess: boolean
}

/** What was chosen for one value. */
export function namesIn(field: Field, value: unknown): Reference[] {
  if (field.refers) return value ? [{ sort: field.refers, name: value as string }] : []
  if (!isExpression(field)) return []
  return (value as ExpressionToken[]).flatMap(({ tagName, value: name }) => {
    const sort = TOKENS[tagName]
    return sort ? [{ sort, name }] : []
  })
}

function typedIn(field: Field, value: unknown) {
  if (field.isCode) return value as string
  return isExpression(field) ? typedText(value as ExpressionToken[]) : ''
}

/** Any word that was typed may be a name. */
function typedNamesIn(field: Field, value: unknown): Reference[] {
  const names = possibleNames(typedIn(field, value))
  return Object.values(TOKENS).flatMap((sort) => names.map((name) => ({ sort, name })))
}

/** All that a node names, also in fields that its present choice leaves idle. */
export const usesOf = oncePerNode((node): Use[] => {
  const values = valuesOf(node)
  const naming = fieldEntries(fieldsOf(node)).filter(
    ({ field }) => field.refers || field.about || field.isCode || isExpression(field),
  )
  return naming.flatMap(({ name, field }) => {
    const chosen = [...namesIn(field, values[name]), ...(field.about ? [field.about] : [])]
    const use = (isGuess: boolean) => (thing: Reference) => ({
      sort: thing.sort,
      name: thing.name,
      field: name,
      isOwned: !!field.owns,
      isGuess,
    })
    return [...chosen.map(use(false)), ...typedNamesIn(field, values[name]).map(use(true))]
  })
})

/** By `keyOf`: all that these nodes and those below them name. */
export const keysUsedBy = (nodes: readonly ProgramNode[]) =>
  new Set(everyNode(nodes).flatMap(usesOf).map(keyOf))

/** The named things that these nodes and those below them bring, each once. */
export const thingsOf = (nodes: readonly ProgramNode[]) => ownedBy(everyNode(nodes))

/** The named things that these nodes bring themselves, each once. */
export function ownedBy(nodes: readonly ProgramNode[]) {
  const things = new Map<string, Reference<NamedSort>>()
  for (const node of nodes) {
    for (const { sort, name, isOwned } of usesOf(node)) {
      const key = keyOf({ sort, name })
      // An Assignment may set a counter, which is still that of its Loop.
      if (isOwned && !(sort === 'variable' && things.has(key)))
        things.set(key, { sort: sort as NamedSort, name })
    }
  }
  return [...things.values()]
}

/** The reference points of these nodes, each with the name of the waypoint at which it lies. */
export const referencePointsOf = (nodes: readonly ProgramNode[]) =>
  everyNode(nodes).flatMap((node) =>
    usesOf(node).flatMap(({ sort, name, field }) => {
      const liesAt = sort === 'referencePoint' && fieldsOf(node)[field].owns?.liesAt
      return liesAt ? [{ name, waypoint: valuesOf(node)[liesAt] as string }] : []
    }),
  )

/** The cameras' variables of these nodes, each with the pose from which it measures. */
export const basePosesOf = (nodes: readonly ProgramNode[]) =>
  everyNode(nodes).flatMap((node) =>
    usesOf(node).flatMap(({ name, field }) => {
      const from = fieldsOf(node)[field].owns?.measuresFrom
      return from ? [{ name, pose: valuesOf(node)[from] as Pose }] : []
    }),
  )

/** The nodes that name a thing. With more than one they share it. */
export function usersOf(nodes: readonly ProgramNode[], thing: Reference) {
  const key = keyOf(thing)
  return everyNode(nodes).filter((node) => usesOf(node).some((use) => keyOf(use) === key))
}

/** Every reference follows: fields, tokens, keys that are made of the name, and the copies of a waypoint. */
export function renamed(nodes: readonly ProgramNode[], rename: Rename) {
  const all = [rename, ...counterRenames(rename)]
  const variable = keyOf({ sort: 'variable', name: rename.from })
  const isVariable = keyOf({ sort: rename.sort, name: rename.from }) === variable
  // A typed word means the variable, where something else has its name.
  const isHidden = !isVariable && thingsOf(nodes).some((thing) => keyOf(thing) === variable)
  return mapNodes(nodes, (node) =>
    all.reduce((now, one) => renamedNode(now, one, one !== rename || !isHidden), node),
  )
}

/** The counters of a pallet follow it, unless the operator has given them other names. */
const counterRenames = ({ sort, from, to }: Rename): Rename[] =>
  sort === 'pallet'
    ? countersOf(from).map((name, i) => ({ sort: 'variable', from: name, to: countersOf(to)[i] }))
    : []

/** It stays typed. Words in a row are one name: in "Door open" no "Door" is renamed. */
function renamedWhereTyped(tokens: readonly ExpressionToken[], from: string, to: string) {
  const old = nameToken('Variable', from)
  const longer = possibleNames(typedText(tokens)).filter(
    (name) =>
      name !== from && name.includes(from) && !name.split(' ').some((word) => KEYWORDS.has(word)),
  )
  const read = withNames(tokens, [old, ...longer.map(typedToken)])
  if (!read.includes(old)) return tokens
  return read.map((token) => (token === old ? typedToken(to) : token))
}

function renamedNode(node: ProgramNode, { sort, from, to }: Rename, isTypedToo: boolean) {
  const isMeant = (other?: Sort, name?: string) =>
    name === from && !!other && spaceOf(other) === spaceOf(sort)
  const [fields, values] = [fieldsOf(node), valuesOf(node)]
  const canBeTyped = isTypedToo && Object.values(TOKENS).some((one) => isMeant(one, from))
  const chosen = usesOf(node).filter((use) => !use.isGuess && isMeant(use.sort, use.name))
  const typed = fieldEntries(fields).filter(
    ({ name, field }) => canBeTyped && typedIn(field, values[name]).includes(from),
  )
  const names = [
    ...new Set([...chosen.map(({ field }) => field), ...typed.map(({ name }) => name)]),
  ]
  if (!names.length) return node

  const follow = (name: string) => {
    if (fields[name].refers)
      return isMeant(fields[name].refers, values[name] as string) ? to : values[name]
    const { isCode } = fields[name]
    if (!isCode && !isExpression(fields[name])) return values[name]
    const before = isCode ? tokensOf(values[name] as string) : (values[name] as ExpressionToken[])
    const tokens = canBeTyped ? renamedWhereTyped(before, from, to) : before
    if (isCode) return textOf(tokens)
    return tokens.map((token) =>
      isMeant(TOKENS[token.tagName], token.value) ? { ...token, value: to } : token,
    )
  }
  const next = withValues(node, Object.fromEntries(names.map((name) => [name, follow(name)])))

  const config = { ...configOf(next) }
  const moveKey = (old: string, key: string, value = config[old]) => {
    delete config[old]
    config[key] = value
  }
  for (const name of names) {
    const { about } = fields[name]
    if (isMeant(about?.sort, about?.name))
      moveKey(keyOfField(name, fields[name]), about!.keyFor(to))
    const data = taughtIn(node, name)
    if (data) moveKey(dataKeyOf(node, name)!, dataKeyOf(next, name)!, { ...data, name: to })
  }
  return isSame(config, configOf(node)) ? node : { ...next, config }
}
