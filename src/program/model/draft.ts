import { newId, type ProgramNode } from '@/shared/program/vuro-program'
import type { MadeThing, NewThing } from '@/shared/wire/named'
import type { Waypoint } from '@/shared/wire/programs'
import type { Pose } from '@/shared/wire/robot'
import type { NewVisionVariables, VisionVariableSwitch } from '@/shared/wire/vision'
import { leftUnused, noDelta, type Delta } from './delta'
import { isKeptFromStart, isSame, keyOfField, storedOn, type Values } from './fields'
import { judged } from './judge'
import { kindInRole, kindNamed, kindOf, placementOf } from './kinds'
import { skinOf, titleOf } from './looks'
import { keyOf, type NamedSort, type Rename } from './named'
import {
  changedNodes,
  childrenOf,
  everyNode,
  mapNodes,
  outlineOf,
  withChildren,
  withNode,
} from './outline'
import type { Spot } from './placement'
import { renamed, usesOf } from './references'
import { withStartFollowed } from './start-point'
import { changesTo, configOf, dataKeyOf, fieldsOf, onlyShown, valuesOf, withValues } from './values'
import type { World } from './world'

/** The program after an edit, and what it took. */
export interface Step {
  nodes: ProgramNode[]
  selected: string
  delta: Delta
}

/** A field that waits for the box to make its thing. */
export interface Want {
  id: string
  field: string
  sort: NamedSort
  /** How the thing is asked for, if not plainly. */
  request?: NewThing
  /** Of a pasted node: the thing that its original has. */
  like?: string
  /** Of a reference point, and of a copy of a pallet that has one: the waypoint at which it lies. */
  liesAt?: string
  /** Of a variable that a camera fills: it comes with a status variable, or in place of another. */
  ofCamera?: NewVisionVariables | VisionVariableSwitch
}

/**
 * One edit while it is made. Nothing outside changes: whoever holds the program has the box make what the draft
 * wants (`nextWant`, `give`), takes the result (`finish`) or drops the draft.
 */
export class Draft {
  nodes: ProgramNode[]
  /** The step neither makes nor deletes named things, also when it is undone. */
  keepsNames = false
  /** The nodes that the edit has pasted. */
  pasted: readonly string[] = []
  readonly delta = noDelta()
  private wants = new Map<string, Want>()

  constructor(
    readonly before: ProgramNode[],
    public selected: string,
    readonly world: World,
  ) {
    this.nodes = before
  }

  find(id: string) {
    return outlineOf(this.nodes).byId.get(id)
  }

  /** Where a node stands now. */
  at(id = this.selected) {
    const place = this.find(id)
    if (!place) throw new Error(`There is no node ${id}`)
    return place
  }

  /** A pasted node is a copy while another has its thing. One that was cut stays what it was: others may name that. */
  isCopy(node: ProgramNode, field: string) {
    const isOriginal = (other: ProgramNode) =>
      other.labelName === node.labelName && valuesOf(other)[field] === valuesOf(node)[field]
    return everyNode(this.before).some(isOriginal)
  }

  /** A new node, which stands nowhere yet. */
  make(type: string, values: Values = {}, children?: ProgramNode[]): ProgramNode {
    const kind = kindNamed(type)
    if (!kind) throw new Error(`There is no kind ${type}`)
    const id = newId()
    const config: Record<string, unknown> = {}
    for (const [name, field] of Object.entries(kind.fields)) {
      const first = field.first?.(this.world) ?? field.start
      if (isKeptFromStart(field) || !isSame(first, field.start)) {
        config[keyOfField(name, field)] = storedOn('document', field, first)
      }
      if (field.owns && !field.owns.isMadeLater && !(name in values)) {
        this.want({ id, field: name, sort: field.refers as NamedSort })
      }
    }
    const held =
      children ?? kind.firstChildren?.(this) ?? (kind.place?.holds && [this.placeholder()])
    const node: ProgramNode = {
      title: '',
      labelName: type,
      iconSkin: '',
      disabled: false,
      hasDefined: false,
      id,
      config: Object.keys(kind.fields).length || kind.hasEmptyRecord ? config : '',
      ...(held && { children: held }),
    }
    return withValues(node, values)
  }

  placeholder() {
    return this.make(kindInRole('placeholder').type.document)
  }

  /** Puts nodes in. A placeholder that stood for them goes. */
  put({ parent, index }: Spot, ...nodes: ProgramNode[]) {
    const now = parent && this.at(parent.id)
    const siblings = now ? childrenOf(now.node) : this.nodes
    const isReplaced = (node: ProgramNode) =>
      placementOf(node).role === 'placeholder' &&
      (siblings.length === 1 || node.id === this.selected || (index === 0 && node === siblings[0]))
    const gone = siblings.filter(isReplaced)
    const children = siblings.toSpliced(index, 0, ...nodes).filter((node) => !gone.includes(node))
    this.nodes = withChildren(now, children)
    if (gone.some(({ id }) => id === this.selected)) this.selected = nodes[0].id
  }

  /** Takes siblings out. A parent that can't be empty gets something in their place. */
  remove(...ids: string[]) {
    const { parent, siblings, index, node } = this.at(ids[0])
    const children = siblings.filter(({ id }) => !ids.includes(id))
    const { holds, standIn } = parent ? placementOf(parent.node) : {}
    if (!children.length && holds) children.push(this.placeholder())
    if (!children.length && standIn && standIn !== node.labelName) children.push(this.make(standIn))
    this.nodes = withChildren(parent, children)
    if (!this.find(this.selected)) this.selected = (siblings[index - 1] ?? parent ?? children[0]).id
  }

  /** Changes what isn't a value: its flags, its comment, its children. */
  patch(id: string, fields: Partial<ProgramNode>) {
    const at = this.at(id)
    const isNew = ([name, value]: [string, unknown]) => at.node[name as keyof ProgramNode] !== value
    if (Object.entries(fields).some(isNew)) this.nodes = withNode(at, { ...at.node, ...fields })
  }

  /** Changes values, and what the kind makes follow them. The node then holds all that its form shows. */
  set(id: string, values: Values) {
    const { node } = this.at(id)
    const changed = changesTo(node, values)
    if (!Object.keys(changed).length) return
    this.store(id, { ...onlyShown(node), ...changed })
    const at = this.at(id)
    kindOf(at.node)?.afterChange?.(this, at, changed)
  }

  /** Changes values without what the kind makes follow them. */
  store(id: string, values: Values) {
    const { node } = this.at(id)
    this.patch(id, { config: withValues(node, values).config })
  }

  /** Every node follows the new name of a thing. */
  rename(rename: Rename<NamedSort>) {
    this.nodes = renamed(this.nodes, rename)
    this.delta.renamed.push(rename)
  }

  /** The thing of a pasted node is a copy. What was pasted with it means that one, and all others mean the original. */
  renameCopy(rename: Rename<NamedSort>) {
    for (const id of this.pasted) {
      const at = this.at(id)
      this.nodes = withNode(at, renamed([at.node], rename)[0])
    }
  }

  /** The box has taken a pose for the waypoint of a field. In a document every node of that waypoint gets a copy. */
  teach(id: string, field: string, taught: Delta['taught'][number], feature?: Pose) {
    this.delta.taught.push(taught)
    if (this.world.side === 'document')
      this.nodes = mapNodes(this.nodes, (node) => withCopy(node, taught.after))
    this.store(id, onlyShown(this.at(id).node))
    const at = this.at(id)
    kindOf(at.node)?.afterTeaching?.(this, at, field, feature)
  }

  /** A later wish for the same field counts. */
  want(want: Want) {
    this.wants.set(`${want.id} ${want.field}`, want)
  }

  /** What the box must make next, for a node that is in the program. */
  nextWant() {
    for (const [key, want] of this.wants) {
      this.wants.delete(key)
      if (this.find(want.id)) return want
    }
  }

  give({ id, field, sort, like }: Want, made: MadeThing) {
    const { node } = this.at(id)
    const rename = { sort, from: valuesOf(node)[field] as string, to: made.name }
    if (!like) this.store(id, { [field]: made.name })
    else if (sort !== 'waypoint') this.renameCopy(rename)
    // Other pasted nodes go on sharing the original's waypoint.
    else this.nodes = withNode(this.at(id), renamed([node], rename)[0])
    const more = made.wayPoints ?? (made.to ? [made.to] : [])
    const points = more.map(({ name }) => ({ sort: 'waypoint' as const, name }))
    this.delta.added.push({ sort, name: made.name }, ...points)
    kindOf(node)?.afterNaming?.(this, this.at(id), made, field)
  }

  /** The step, with all nodes judged. Nothing when the edit has changed nothing. */
  finish(): Step | undefined {
    const { before, world, delta, selected } = this
    if (this.nodes === before && !delta.taught.length) return
    const changed = new Set(changedNodes(this.nodes, before).map(({ id }) => id))
    const titled = mapNodes(this.nodes, (node) =>
      changed.has(node.id) ? this.renewed(node) : node,
    )
    const nodes = judged(withStartFollowed(titled, before, world), world.known, world.side)
    if (this.keepsNames) return { nodes, selected, delta: { ...delta, added: [] } }

    const oldNames = delta.renamed.map(({ sort, from }) => keyOf({ sort, name: from }))
    const gone = [...oldNames, ...delta.removed.map(keyOf)]
    const unused = leftUnused(before, nodes).filter((thing) => !gone.includes(keyOf(thing)))
    return { nodes, selected, delta: { ...delta, removed: [...delta.removed, ...unused] } }
  }

  /** Of a node without rules of its own only the children can be judged, once they have been edited. */
  private renewed(node: ProgramNode): ProgramNode {
    if (!kindOf(node)?.title) {
      const old = outlineOf(this.before).byId.get(node.id)?.node
      return old && old.children !== node.children ? { ...node, hasDefined: true } : node
    }
    const title = titleOf(node, this.world, this.world.side)
    return { ...node, title, iconSkin: skinOf(node, 'document') }
  }
}

/** With this copy of a waypoint, if the node holds that one. */
export function withCopy(node: ProgramNode, data?: Waypoint) {
  if (!data) return node
  const keys = usesOf(node)
    .filter(
      ({ sort, name, field }) =>
        sort === 'waypoint' && name === data.name && fieldsOf(node)[field].owns,
    )
    .flatMap(({ field }) => dataKeyOf(node, field) ?? [])
  if (!keys.length) return node
  return {
    ...node,
    config: { ...configOf(node), ...Object.fromEntries(keys.map((key) => [key, data])) },
  }
}
