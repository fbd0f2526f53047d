/*
 * Derives a node's title and icon from its kind and values, falling back on what is stored in the
 * node where the kind is unknown. `withViewFields` walks the nodes with these functions and
 * returns copies that carry line, level and visibility too; the nodes it was given stay as they
 * were.
 */
import type { ProgramNode } from '@/shared/program/vuro-program'
import type { Values } from './fields'
import type { Kind } from './kind'
import { kindOf } from './kinds'
import { childrenOf } from './outline'
import { valuesOf } from './values'
import type { Side, Wording } from './world'

/** Plain text of one line, in the present language. */
export function titleOf(
  node: ProgramNode,
  wording: Wording,
  side: Side = 'document',
  parent?: ProgramNode,
) {
  const kind = kindOf(node)
  // A kind that only the other side edits keeps its stored title. Its escaped brackets are turned
  // back first, so `a &lt; b` reads `a < b` and isn't escaped twice on saving.
  const title =
    kind?.title && (kind.only ?? side) === side
      ? kind.title(valuesOf(node), wording, parent)
      : wording.nameText((node.title ?? '').replaceAll('&lt;', '<').replaceAll('&gt;', '>'))
  return title.replace(/\r?\n/g, '\\n')
}

/** For `<node-icon>`. */
export const iconOf = (kind: Kind | undefined, values: Values) =>
  kind?.variant?.icons[values[kind.variant.field] as string] ?? kind?.icon ?? 'plugin'

/** The key of a node's icon, as files and the tree have it. */
export function skinOf(node: ProgramNode, side: Side) {
  const kind = kindOf(node)
  const stem = stemOf(node, side, kind)
  // A suppressed node gets the complete icon even when its verdict is false.
  return side === 'document' && (node.hasDefined || node.disabled) ? `${stem}Complete` : stem
}

function stemOf(node: ProgramNode, side: Side, kind?: Kind) {
  if (!kind) {
    // The suffix is cut off because `skinOf` adds it again by the present verdict.
    const stored = side === 'document' && node.iconSkin?.replace(/Complete$/, '')
    return stored || `icon${node.labelName}${side === 'tree' ? 'Node' : ''}`
  }
  const stem = `icon${kind.skin?.[side] ?? kind.type[side]}`
  if (!kind.variant) return stem
  const variant = valuesOf(node)[kind.variant.field] as string
  // A document's key names the variant even if the kind has no icon for it; a tree then gets the
  // bare stem.
  return side === 'document' || variant in kind.variant.icons ? `${stem}_${variant}` : stem
}

/** The nodes as a file or the generator wants them: each says its line, title and icon. */
export function withViewFields(
  nodes: readonly ProgramNode[],
  wording: Wording,
  side: Side = 'document',
) {
  // Whoever else reads a document takes its titles as markup.
  const stored = (title: string) =>
    side === 'document' ? title.replaceAll('<', '&lt;').replaceAll('>', '&gt;') : title
  // Shared by all levels and raised before the children are written: a root is `tree_1`, its child
  // `tree_2`, the next root `tree_3`.
  let line = 0
  const write = (
    node: ProgramNode,
    level: number,
    isHidden: boolean,
    parent?: ProgramNode,
  ): ProgramNode => {
    const children = childrenOf(node)
    const isParent = children.length > 0
    const view = {
      tId: `tree_${++line}`,
      level,
      isParent,
      isHidden,
      open: isParent && !node.disabled,
    }
    const title = kindOf(node)?.title ? stored(titleOf(node, wording, side, parent)) : node.title
    const written = { ...node, ...view, title, iconSkin: skinOf(node, 'document') }
    if (!isParent) return written
    // Being hidden passes down to every depth below a suppressed node, which itself stays visible
    // but closed.
    const below = children.map((child) =>
      write(child, level + 1, isHidden || !!node.disabled, node),
    )
    return { ...written, children: below }
  }
  return nodes.map((node) => write(node, 0, false))
}
