import { keepCopied, noDelta } from '@/program/model/delta'
import { Draft, type Step } from '@/program/model/draft'
import { withOwnIds } from '@/program/model/edits'
import { focusState } from '@/program/model/focus'
import { History } from '@/program/model/history'
import { judged } from '@/program/model/judge'
import type { Kind } from '@/program/model/kind'
import { mapNodes, outlineOf } from '@/program/model/outline'
import { mainOf } from '@/program/model/start-point'
import { newNodes, type ProgramNode } from '@/shared/program/vuro-program'
import { ROOT, type FoldState, type TreeOperationPush } from '@/shared/wire/program-tree'
import type { ProgramTreeNode } from '@/shared/wire/programs'
import { MsgTypeEnum } from '@/shared/wire/socket'
import type { Box } from '../../box'
import { Refusal } from '../../doors/refusal'
import type { NamedThings } from '../named-things'
import { operationsBetween } from './operations'
import { TreeView } from './view'
import { worldOf } from './world'

const UNFOLDED: FoldState = { status: true, foldNodes: [], unfoldNodes: [] }

/**
 * The nodes of the open program, and all that belongs to editing them. `edit`, `rewrite` and `review` push what they
 * change; within `changeOf` that goes into a reply.
 */
export class Tree {
  /** No boot repeats a version that a page may still hold. */
  version = Date.now()
  folds = UNFOLDED
  private history = new History(newNodes(), '')
  private focused = ''
  private view = new TreeView()
  /** What pages have. Nothing while none has asked: one that holds the document never does. */
  private shown?: ProgramTreeNode[]
  /** The poses at that version: a waypoint that is taught again changes no node, but the program. */
  private told?: NamedThings['taught']
  private isCollecting = false
  /** Named things have changed since the nodes were judged. */
  private isDoubted = false

  constructor(private box: Box) {}

  get nodes() {
    return this.history.nodes
  }

  get world() {
    return worldOf(this.box)
  }

  get mainId() {
    return mainOf(this.nodes)?.id ?? ''
  }

  get focusId() {
    return this.find(this.focused) ? this.focused : this.mainId
  }

  find(id: string) {
    return outlineOf(this.nodes).byId.get(id)
  }

  at(id: string) {
    const place = this.find(id)
    if (!place) throw new Refusal(400, 'There is no such node', '节点不存在')
    return place
  }

  /** For a node function, which works on its own kind only. */
  nodeOf(id: string, { type }: Pick<Kind, 'type'>) {
    const { node } = this.at(id)
    if (node.labelName === type.document) return node
    throw new Refusal(400, `That is no ${type.tree}`, '节点类型不符')
  }

  /** The nodes as pages see them. From now on their changes are pushed. */
  show() {
    if (!this.shown) {
      if (this.isDoubted) this.judge()
      this.shown = this.view.of(this.nodes, this.world)
      this.told = this.box.named.taught
    }
    return this.shown
  }

  /** Nothing of the program before can be undone or pasted. */
  begin(nodes: readonly ProgramNode[]) {
    const own = judged(withOwnIds(nodes), this.world.known, 'tree')
    this.history = new History(own, mainOf(own)!.id)
    this.isDoubted = false
    this.focused = ''
    this.folds = UNFOLDED
    this.shown = undefined
    this.version++
  }

  focus(id: string) {
    this.focused = this.at(id).id
  }

  allowedAt(id: string) {
    const { copied, canUndo, canRedo } = this.history
    return focusState(this.at(id), { side: 'tree', copied, canUndo, canRedo })
  }

  /** Makes one undo step. The named things follow; a name that is refused leaves all as it was. */
  edit(change: (draft: Draft) => void) {
    const { named } = this.box
    const draft = new Draft(this.nodes, this.focusId, this.world)
    change(draft)
    for (const rename of draft.delta.renamed) named.rename(rename)
    for (const { after } of draft.delta.taught) named.teach(after)
    for (let want; (want = draft.nextWant());) draft.give(want, named.makeWanted(want))

    const step = draft.finish()
    if (!step) return
    this.history.push(step)
    this.arrive({ ...step, delta: { ...noDelta(), removed: step.delta.removed } })
  }

  go(direction: 'undo' | 'redo') {
    const step = this.history.go(direction)
    if (step) this.arrive(step, true)
    return !!step
  }

  get copied() {
    return this.history.copied
  }

  get copiedFeature() {
    return this.history.copiedFeature
  }

  get retaught() {
    return this.history.retaught
  }

  copy(id: string) {
    this.history.copy(this.at(id))
  }

  /** For what isn't undone with the steps: the name of a signal, a breakpoint. */
  rewrite(change: (nodes: readonly ProgramNode[]) => ProgramNode[]) {
    this.history.rewrite(change)
    this.review()
  }

  toggleBreakpoint(id: string) {
    const isBreakPoint = !this.at(id).node.isBreakPoint
    this.rewrite((nodes) =>
      mapNodes(nodes, (node) => (node.id === id ? { ...node, isBreakPoint } : node)),
    )
  }

  /** Something that the nodes name has come or gone. */
  review() {
    this.judge()
    this.push()
  }

  /** While no page shows the tree, the review waits: names may change at every edit. */
  reviewIfShown() {
    if (this.shown) this.review()
    else this.isDoubted = true
  }

  /** The language or the units have changed. */
  retitle() {
    this.view = new TreeView()
    this.push()
  }

  /** Does some work, and gives what that has changed in place of pushing it. */
  changeOf(work: () => void) {
    this.show()
    this.isCollecting = true
    try {
      work()
    } finally {
      this.isCollecting = false
    }
    return this.takeChange()
  }

  private judge() {
    this.isDoubted = false
    this.history.amend(judged(this.nodes, this.world.known, 'tree'))
  }

  private arrive({ delta, selected }: Step, isOld = false) {
    keepCopied(delta.removed, this.copied)
    this.box.named.follow(delta)
    this.box.named.followPallets(this.nodes)
    if (isOld) this.judge() // the installation may have changed since
    this.focused = selected
    this.push()
  }

  /** Tells the pages of a save that none of them has asked for. */
  pushSaved() {
    this.told = undefined
    this.push()
  }

  private push() {
    if (this.isCollecting || !this.shown) return
    const change = this.takeChange()
    if (change.newVersion !== change.baseVersion)
      this.box.clients.tell(MsgTypeEnum.PROGRAM_NODE_CONFIG, change)
  }

  private takeChange(): TreeOperationPush {
    const [before, baseVersion] = [this.shown!, this.version]
    this.shown = this.view.of(this.nodes, this.world)
    const operations = operationsBetween(before, this.shown)
    const { taught } = this.box.named
    if (operations.length || taught !== this.told) this.version++
    this.told = taught
    operations.push({ type: 'UPDATE', id: ROOT, isConsistent: this.box.openProgram.isConsistent })
    return { baseVersion, newVersion: this.version, operations, focusId: this.focusId }
  }
}
