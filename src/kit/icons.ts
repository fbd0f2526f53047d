import { general } from './icons/general'
import { nodes } from './icons/nodes'

type NodeType = keyof typeof nodes
export type IconName = keyof typeof general | `node-${NodeType}`

const isNode = (type: string): type is NodeType => Object.hasOwn(nodes, type)

/** The icon of a program node. Types that came with a plug-in share one. */
export const nodeIcon = (type: string): IconName => `node-${isNode(type) ? type : 'plugin'}`

/** What stands inside an `<svg viewBox="0 0 24 24">` that draws lines in the colour of the text. */
export function drawing(name: IconName): string {
  const type = name.replace(/^node-/, '')
  return name.startsWith('node-') ? nodes[type as NodeType] : general[name as keyof typeof general]
}
