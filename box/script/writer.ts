import { missingIn } from '@/program/model/judge'
import { kindOf, placementOf } from '@/program/model/kinds'
import { titleOf } from '@/program/model/looks'
import {
  ancestorsOf,
  childrenOf,
  outlineOf,
  type Outline,
  type Place,
} from '@/program/model/outline'
import { branchesFrom } from '@/program/model/placement'
import { valuesOf } from '@/program/model/values'
import type { Known, Side, Wording } from '@/program/model/world'
import type { ExpressionToken } from '@/shared/program/expression'
import type { ProgramNode } from '@/shared/program/vuro-program'
import { wordingIn } from '../backend/wording'
import type { Box } from '../box'
import { sideInBox } from '../kinds'
import { expressionOf, statementsOf } from './expression'
import { Lines } from './lines'
import { CANNOT_RUN, Incomplete, namesFor, namingIn } from './names'
import { callOf, Code } from './quote'
import type { Naming } from './words'

/** What a node names is looked up when it is written or run. */
const NOT_ASKED: Known = {
  has: () => undefined,
  isTaught: () => undefined,
  isValid: () => undefined,
}

const isLive = (node: ProgramNode) => !node.disabled

/** By a fault of its own, not one of a node below it. */
const isIncomplete = (node: ProgramNode) =>
  placementOf(node).role === 'placeholder' ||
  missingIn(node, NOT_ASKED).length > 0 ||
  (!node.hasDefined && childrenOf(node).every((child) => child.hasDefined || child.disabled))

/** What the `script` of a kind writes with. */
export class ScriptWriter extends Lines {
  /** The node that is being written. */
  at!: Place
  private outline: Outline
  private naming: Naming
  private names: ExpressionToken[]
  private wording: Wording
  /** The node from which on the program runs, and those above it. */
  private wayToStart: Place[] = []

  constructor(
    readonly box: Box,
    readonly nodes: readonly ProgramNode[],
    private side: Side,
    startLine = 0,
  ) {
    super()
    this.outline = outlineOf(nodes)
    this.naming = namingIn(box)
    this.names = namesFor(box)
    this.wording = wordingIn(box)
    const start = this.outline.places[startLine - 1]
    const way = start?.parent ? [start, ...ancestorsOf(start)] : []
    if (way.length && placementOf(way.at(-1)!.node).role === 'main') {
      this.wayToStart = way
      this.line('local _hasBegun = false')
    }
  }

  expression(tokens: readonly ExpressionToken[]) {
    return codeOf(expressionOf(tokens, this.naming, this.names))
  }

  statements(tokens: readonly ExpressionToken[]) {
    return codeOf(statementsOf(tokens, this.naming))
  }

  /** To be read or assigned. A counter and a timer are read so too. */
  variable(name: string) {
    return codeOf(name && this.naming({ tagName: 'Variable', value: name }))
  }

  /** How a node moves the arm, if it does. */
  orderOf(node: ProgramNode) {
    const outer = this.at
    this.at = this.placeOf(node)
    try {
      return sideInBox(kindOf(node))?.order?.(valuesOf(node), this)
    } finally {
      this.at = outer
    }
  }

  /** For a kind with `isLabelInside`. */
  label() {
    this.line(this.labelOf(this.at))
  }

  /** The node's children that aren't suppressed. */
  get steps() {
    return childrenOf(this.at.node).filter(isLive)
  }

  /** The first node after it, beside it, that isn't suppressed. */
  get next() {
    const { siblings, index } = this.at
    return siblings.find((node, place) => place > index && isLive(node))
  }

  /** Writes them, or these. */
  children = (nodes = this.steps) => {
    const chained = new Set<ProgramNode>()
    for (const node of nodes.filter(isLive)) {
      if (chained.has(node)) continue
      const chain = this.chainOf(node)
      chain?.forEach((branch) => chained.add(branch))
      this.fromStartOn(chain ?? [node], () => (chain ? this.branches(chain) : this.node(node)))
    }
  }

  /** The first of them whose `condition` holds is run. One without a condition is the last. */
  branches(nodes: ProgramNode[]) {
    for (const [index, node] of nodes.entries()) {
      const { head, isLast, isLabelled } = this.headOf(node, index === 0)
      this.block(head, () => this.node(node, isLabelled), '')
      if (isLast) break
    }
    if (nodes.length) this.line('end')
  }

  /** The branches that stand or fall with this one. Those of a suppressed first one still are a chain. */
  private chainOf(node: ProgramNode) {
    if (!placementOf(node).chain) return
    const { siblings, index } = this.placeOf(node)
    let first = index
    while (first > 0 && placementOf(siblings[first]).chain !== 'first') first--
    const chain = branchesFrom(this.placeOf(siblings[first]))
    return chain.includes(node) && placementOf(chain[0]).chain === 'first'
      ? chain.filter(isLive)
      : undefined
  }

  private headOf(node: ProgramNode, isFirst: boolean) {
    const { condition, isLabelInside } = sideInBox(kindOf(node)) ?? {}
    if (!condition) return { head: isFirst ? 'do' : 'else', isLast: true, isLabelled: false }

    let test = ''
    this.attempt(
      node,
      () => (test = String(condition(valuesOf(node), this))),
      (error) => (test = String(error)),
    )
    // The label comes first, so that an error in the condition is found at its node.
    const label = isLabelInside ? undefined : this.labelOf(this.placeOf(node))
    if (label && isFirst) this.line(label)
    if (label && !isFirst) test = `${label} and (${test})`
    return { head: `${isFirst ? 'if' : 'elseif'} ${test} then`, isLabelled: !!label }
  }

  /** `isLabelled` is given for a branch. One that stands in no chain must not simply run. */
  private node(node: ProgramNode, isLabelled?: boolean) {
    const { script, condition, isLabelInside } = sideInBox(kindOf(node)) ?? {}
    const label = this.labelOf(this.placeOf(node))
    const isStray = isLabelled === undefined && (!!condition || !!placementOf(node).chain)
    const first = this.rows.length
    const fail = (error: Code) => {
      this.rows.length = first
      if (!isLabelled) this.line(label)
      this.line(error)
    }
    this.attempt(
      node,
      () => {
        if (!script || isStray) throw new Incomplete(CANNOT_RUN)
        if (!isLabelled && !isLabelInside) this.line(label)
        script(valuesOf(node), this)
      },
      fail,
    )
  }

  private attempt(node: ProgramNode, write: () => void, fail: (error: Code) => void) {
    const outer = this.at
    this.at = this.placeOf(node)
    try {
      if (isIncomplete(node)) throw new Incomplete()
      write()
    } catch (error) {
      if (!(error instanceof Incomplete)) throw error
      fail(this.errorOf(node, error.message || 'This node is incomplete'))
    } finally {
      this.at = outer
    }
  }

  /** What stands before the node to start from is left out, until the run has come there or past it. */
  private fromStartOn(nodes: ProgramNode[], write: () => void) {
    const { parent, line } = this.placeOf(nodes.at(-1)!)
    const next = parent && this.wayToStart.find((place) => place.parent === parent)
    if (!next) return write()
    const isOnTheWay = nodes.includes(next.node)
    if (!isOnTheWay && line < next.line) return this.block('if _hasBegun then', write)
    if (!isOnTheWay || next === this.wayToStart[0]) this.line('_hasBegun = true')
    write()
    if (isOnTheWay && next !== this.wayToStart[0]) this.line('_hasBegun = true')
  }

  placeOf = (node: ProgramNode) => this.outline.byId.get(node.id)!
  private titleOf = (node: ProgramNode) => titleOf(node, this.wording, this.side)
  private labelOf = ({ line, node }: Place) => callOf('setLabel', line, this.titleOf(node))
  private errorOf = (node: ProgramNode, text: string) =>
    callOf('error', `${text}: ${this.titleOf(node)}`)
}

function codeOf(text: string | undefined) {
  if (!text) throw new Incomplete()
  return new Code(text)
}
