import type { EditWeldParam, MultiPassRecord } from '@/shared/wire/welding-crafts'
import { t } from '@/texts'
import type { EditSeam, EditSeamNode } from './edited'

/** What the operator calls the node at this index. */
export const nodeNumber = (index: number) => `No${index + 1}`

export const aboutNodes = (indexes: number[], text: string) =>
  `${t('Node')} ${indexes.map(nodeNumber).join(',')} ${text}`

/** What a node names that is gone. Empty: nothing. */
export function lostReference(craft?: EditWeldParam | null, passes?: MultiPassRecord | null) {
  if (passes?.deleted) return t('weldingNameSpace.Mp param not exist')
  if (passes?.weldParamDeleted) return t('weldingNameSpace.Mp skill param not exist')
  return craft?.deleted ? t('weldingNameSpace.Skill param not exist') : ''
}

/** Worked out when it is shown: the node's number and the language can change. Empty: it has none. */
export function errorOf(node: EditSeamNode, index: number) {
  const fault = node.unknownType
    ? t('weldingNameSpace.Node type does not match')
    : lostReference(node.weldParam, node.mpLayerParam)
  return fault && aboutNodes([index], fault)
}

/** A notice that names all nodes in error. Empty: there is none. */
export function skillException({ nodes }: EditSeam, counts = (_node: EditSeamNode) => true) {
  const indexes = nodes.flatMap((node, index) =>
    counts(node) && errorOf(node, index) ? index : [],
  )
  return indexes.length ? aboutNodes(indexes, t('weldingNameSpace.Skill Exception')) : ''
}
