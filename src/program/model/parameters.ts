import type { ProgramNode } from '@/shared/program/vuro-program'
import type { NodeParameter, ProgramTreeNode } from '@/shared/wire/programs'
import { readField, storedOn, type Fields, type Values } from './fields'
import { missingIn } from './judge'
import type { Kind } from './kind'
import { kindOf } from './kinds'
import { skinOf, titleOf } from './looks'
import { configOf, fieldEntries, fieldOf, fieldsOf, valuesOf } from './values'
import type { Known, Wording } from './world'

type Parameters = Record<string, NodeParameter>

/** A node as the tree has it, but for its children. `known` comes from `knownIn`. */
export const treeFieldsOf = (
  node: ProgramNode,
  wording: Wording,
  known: Known,
): Omit<ProgramTreeNode, 'children'> => ({
  id: node.id,
  nodeId: kindOf(node)?.type.tree ?? `${node.labelName}Node`,
  title: titleOf(node, wording, 'tree'),
  iconSkin: skinOf(node, 'tree'),
  hasDefined: !!node.hasDefined,
  disabled: !!node.disabled,
  isBreakpoint: !!node.isBreakPoint,
  suppressedComment: node.suppressedComment ?? '',
  programNode: parametersOf(node, known),
})

function parametersOf(node: ProgramNode, known: Known): Parameters {
  if (!kindOf(node)) {
    const entries = Object.entries(configOf(node))
    return Object.fromEntries(
      entries.map(([key, value]) => [key.slice(key.indexOf('_') + 1), { value, hasDefined: true }]),
    )
  }
  const [values, missing] = [valuesOf(node), missingIn(node, known)]
  const parameters: Parameters = {}
  for (const { name, field } of fieldEntries(fieldsOf(node))) {
    if (field.only === 'document') continue
    parameters[name] = {
      value: storedOn('tree', field, values[name]),
      hasDefined: !missing.includes(name),
    }
  }
  return parameters
}

/** The values in a tree's parameters. A field that the box doesn't have is at its start. */
export function valuesIn<F extends Fields>(kind: Kind<F>, parameters: Parameters) {
  const values: Values = {}
  for (const name of new Set([...Object.keys(kind.fields), ...Object.keys(parameters)])) {
    const field = fieldOf(kind, name)
    if (field) values[name] = readField(field, parameters[name]?.value)
  }
  return values as Values<F>
}

/** The `nodeData` of an update: every parameter as it came, but for the changed ones. Only one that is made from a name is added. */
export function nodeDataOf(kind: Kind | undefined, parameters: Parameters, changes: Values) {
  const added = Object.keys(changes).filter((name) => fieldOf(kind, name)?.about)
  return Object.fromEntries(
    [...Object.keys(parameters), ...added].map((name) => {
      const field = Object.hasOwn(changes, name) && fieldOf(kind, name)
      return [name, field ? storedOn('tree', field, changes[name]) : parameters[name].value]
    }),
  )
}
