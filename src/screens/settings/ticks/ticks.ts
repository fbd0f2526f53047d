export interface Branch<Node> {
  children?: Node[]
}

/** Nodes are known by identity, so two of one name are two. */
export type Ticks<Node> = ReadonlySet<Node>

/** Parents before their children. */
export const flatten = <Node extends Branch<Node>>(
  nodes: readonly Node[] = [],
  depth = 0,
): { node: Node; depth: number }[] =>
  nodes.flatMap((node) => [{ node, depth }, ...flatten(node.children, depth + 1)])

export const allOf = <Node extends Branch<Node>>(nodes?: readonly Node[]) =>
  flatten(nodes).map(({ node }) => node)

/** The node itself or something below it. */
export const hasTick = <Node extends Branch<Node>>(node: Node, ticks: Ticks<Node>) =>
  allOf([node]).some((one) => ticks.has(one))

/** A tick reaches all below its nodes; a parent is ticked while all its children are that can be. */
export function withTick<Node extends Branch<Node>>(
  tree: { nodes: readonly Node[]; ticks: Ticks<Node>; canTick?(node: Node): boolean },
  tapped: readonly Node[],
  isOn: boolean,
): Ticks<Node> {
  const { nodes, canTick = () => true } = tree
  const ticks = new Set(tree.ticks)
  const set = (node: Node, isTicked: boolean) => (isTicked ? ticks.add(node) : ticks.delete(node))
  for (const node of allOf(tapped).filter(canTick)) set(node, isOn)
  for (const node of allOf(nodes).reverse()) {
    const children = node.children?.filter(canTick) ?? []
    if (children.length)
      set(
        node,
        children.every((child) => ticks.has(child)),
      )
  }
  return ticks
}
