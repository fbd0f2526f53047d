import type { ProgramNode } from '@/shared/program/vuro-program'
import type { Waypoint } from '@/shared/wire/programs'
import {
  isKeptFromStart,
  isAbsent,
  isSame,
  keyOfField,
  readField,
  storedOn,
  type Field,
  type Fields,
  type Values,
} from './fields'
import type { Kind } from './kind'
import { kindOf } from './kinds'

type Config = Record<string, unknown>
const NO_FIELDS: Fields = {}

export const configOf = (node: ProgramNode): Config => node.config || {}

/** Nodes never change, so what follows from one alone is worked out once. */
export function oncePerNode<T>(work: (node: ProgramNode) => T) {
  const results = new WeakMap<ProgramNode, T>()
  return (node: ProgramNode) => {
    if (!kindOf(node)) return work(node) // its record may yet come
    if (!results.has(node)) results.set(node, work(node))
    return results.get(node)!
  }
}

/** The fields of a node's kind, and those that the node's keys bring. */
export function fieldsOf(node: ProgramNode): Fields {
  const { fields = NO_FIELDS, moreFields } = kindOf(node) ?? {}
  if (!moreFields) return fields
  const more = Object.keys(configOf(node)).map((key) => moreFields.ofKey(key))
  return { ...Object.fromEntries(more.filter((entry) => entry !== undefined)), ...fields }
}

export const fieldOf = (kind: Pick<Kind, 'fields' | 'moreFields'> | undefined, name: string) =>
  kind && (Object.hasOwn(kind.fields, name) ? kind.fields[name] : kind.moreFields?.ofName?.(name))

const lists = new WeakMap<Fields, { name: string; field: Field; key: string }[]>()

/** Fields with the document's keys. To make these for each node took most of a program's load. */
export function fieldEntries(fields: Fields) {
  if (!lists.has(fields)) {
    lists.set(
      fields,
      Object.entries(fields).map(([name, field]) => ({
        name,
        field,
        key: keyOfField(name, field),
      })),
    )
  }
  return lists.get(fields)!
}

const readValues = oncePerNode((node) => {
  const config = configOf(node)
  const values: Values = {}
  for (const { name, field, key } of fieldEntries(fieldsOf(node))) {
    const stored = config[key] ?? (field.oldKey && config[field.oldKey])
    values[name] = field.derive ? field.derive(node) : readField(field, stored)
  }
  return values
})

/** A node's values, by the tree's names. Naming the node's kind gives them their types. */
export const valuesOf = <F extends Fields = Fields>(node: ProgramNode, _kind?: Kind<F>) =>
  readValues(node) as Readonly<Values<F>>

/** What the form of an older node shows although the node lacks it, or has it under an old key. */
export function onlyShown(node: ProgramNode) {
  const [config, values] = [configOf(node), valuesOf(node)]
  const isOnlyShown = ({ name, field, key }: ReturnType<typeof fieldEntries>[number]) => {
    if (field.staysAbsent || !isKeptFromStart(field) || !isAbsent(field, config[key])) return false
    const shown = storedOn('document', field, values[name])
    return (field.oldKey && field.oldKey in config) || (!isSame(shown, []) && shown !== '')
  }
  const shown = fieldEntries(fieldsOf(node)).filter(isOnlyShown)
  return Object.fromEntries(shown.map(({ name }) => [name, values[name]]))
}

/** The given values that the node has a field for and holds otherwise. */
export function changesTo(node: ProgramNode, values: Values) {
  const [fields, now] = [fieldsOf(node), valuesOf(node)]
  const changes: Values = {}
  for (const [name, given] of Object.entries(values)) {
    const isHeld = Object.hasOwn(fields, name)
    const field = isHeld ? fields[name] : fieldOf(kindOf(node), name)
    if (!field) continue
    const value = readField(field, given)
    if (!isSame(value, isHeld ? now[name] : field.start)) changes[name] = value
  }
  return changes
}

/** Every other key stays as it is, known or not. */
export function withValues(node: ProgramNode, values: Values): ProgramNode {
  const fields = fieldsOf(node)
  const config = { ...configOf(node) }
  for (const [name, value] of Object.entries(values)) {
    const field = Object.hasOwn(fields, name) ? fields[name] : fieldOf(kindOf(node), name)
    if (!field || field.derive) continue
    const key = keyOfField(name, field)
    if (field.oldKey) delete config[field.oldKey]
    if (field.isDropped && isSame(value, field.start)) delete config[key]
    else config[key] = storedOn('document', field, value)
  }
  const before = configOf(node)
  const isAsBefore = Object.keys({ ...before, ...config }).every((key) =>
    isSame(config[key], before[key]),
  )
  return isAsBefore ? node : { ...node, config }
}

/** The key under which a document keeps what was taught for a field. */
export function dataKeyOf(node: ProgramNode, field: string) {
  const name = valuesOf(node)[field] as string
  return name ? fieldsOf(node)[field]?.owns?.dataKey?.(name) : undefined
}

/** The document's own copy of a waypoint. The box has the one that counts. */
export function taughtIn(node: ProgramNode, field: string) {
  const key = dataKeyOf(node, field)
  const data = key && configOf(node)[key]
  return data && typeof data === 'object' ? (data as Waypoint) : undefined
}
