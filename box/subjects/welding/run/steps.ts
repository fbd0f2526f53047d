/*
 * Turns the nodes of a taught seam into the ordered steps that a run carries out, and refuses an
 * incomplete seam before it returns any. stepsOf numbers the nodes and has them checked first,
 * because the grouping after it relies on a search start standing right before its end. The steps
 * between two multi-pass marks are held back in a block until the end mark, then repeated for each
 * enabled pass. Faults leave through failAt, which names the node by its line.
 */
import { isTaught, type EditSeam, type EditSeamNode } from '@/plugins/welding/seams/edited'
import { isWeldNode } from '@/plugins/welding/seams/kinds'
import { minus, type Vector } from '@/shared/geometry/frame'
import type { Failure } from '@/shared/messages/failures'
import type { Code } from '@/shared/wire/robot'
import type { EditWeldParam, PassPlace } from '@/shared/wire/welding-crafts'
import { isSixNumbers } from '../../../controller/arm'
import { failure } from '../../../controller/failure'
import { refusalText } from '../../../controller/program-moves'

/** `line`: its place in the seam, from 1. */
export type SeamNode = EditSeamNode & { line: number }

export interface Pass extends PassPlace {
  craft: EditWeldParam
  /** Within it every corner is rounded. */
  radius: number
  /**
   * A stretch is shifted in its taught order and only then turned round, so Y keeps its side on
   * the way back.
   */
  isBackwards: boolean
  /** From the O point to the P point: the side to which Y leads. */
  outward?: Vector
}

/** What a run does in one go. A stretch is a row of weld nodes, between which the arc stays on. */
export interface Step {
  kind: 'stretch' | 'air' | 'spot' | 'seek' | 'explore' | 'intersection' | 'offset' | 'mark'
  nodes: SeamNode[]
  pass?: Pass
}

/**
 * A type without an entry, such as arc or trackStart, falls to 'stretch' in grouped.
 */
const STEP_OF: Partial<Record<EditSeamNode['nodeType'], Step['kind']>> = {
  avoid: 'air',
  spot: 'spot',
  seek: 'seek',
  exploreStart: 'explore',
  exploreEnd: 'explore',
  intersectionNode: 'intersection',
  offsetNode: 'offset',
  mpStart: 'mark',
  mpEnd: 'mark',
}

/** `why`: a text, or the code with which the arm refuses. */
export function failAt({ line }: SeamNode, why: Failure | Code): never {
  throw failure('node {}: {}', line, typeof why === 'number' ? refusalText(why) : why)
}

/**
 * A craft without motion counts as one with speed 0 and is refused.
 */
const isCraft = (craft?: Partial<EditWeldParam> | null): craft is EditWeldParam =>
  !!craft?.welder && !craft.deleted && (craft.motion?.welding_speed ?? 0) > 0

/** Throws at the first node that no run could carry out. */
function checkNodes(nodes: SeamNode[], globalIds: string[]) {
  // Grows along the walk. A node's own point joins after its check, so a node can use neither its
  // own point nor a later one.
  const known = new Set(globalIds)
  for (const [index, node] of nodes.entries()) {
    const { nodeType: kind, intersection_ref_lines: lines, offset_ref_pts: points } = node
    const [before, after] = [nodes[index - 1]?.nodeType, nodes[index + 1]?.nodeType]
    const isTracking = kind === 'trackStart' || kind === 'trackEnd'
    // A tracking node that names no laser point leaves undefined here, which counts as not found.
    const needed = [
      ...(node.useLaserTargetNode || isTracking ? [node.useLaserTargetNode?.id] : []),
      ...(lines ? [...lines.ref_line1, ...lines.ref_line2] : []),
      ...(points ? [points.ref_pt1?.id, points.ref_pt2?.id] : []),
    ]
    const arcPoints = () => nodes.filter(({ arcPathId }) => arcPathId === node.arcPathId).length
    const faults: [isSo: boolean | undefined, text: Failure][] = [
      [![node.q, node.tcpPose, node.tcpOffset].every(isSixNumbers), 'it has no pose'],
      [isWeldNode(node) && !isCraft(node.weldParam), 'it has no welding skill'],
      [kind === 'arc' && arcPoints() !== 3, 'an arc has three points'],
      [kind === 'exploreStart' && after !== 'exploreEnd', 'the search has no end'],
      [kind === 'exploreEnd' && before !== 'exploreStart', 'the search has no start'],
      [kind === 'trackStart' && after !== 'trackEnd', 'the tracking has no end'],
      [kind === 'trackEnd' && before !== 'trackStart', 'the tracking has no start'],
      [
        lines && Math.min(lines.ref_line1.length, lines.ref_line2.length) < 2,
        'a line needs two points',
      ],
      [needed.some((id) => !id || !known.has(id)), 'it needs a point that is not found before it'],
    ]
    // The first fault in the list wins: a weld node with neither pose nor skill is reported for
    // its pose.
    const fault = faults.find(([isSo]) => isSo)
    if (fault) failAt(node, fault[1])
    const found = node.laserTargetNode ?? node.intersectionTargetNode
    if (found) known.add(found.id)
  }
}

function grouped(nodes: SeamNode[]) {
  const steps: Step[] = []
  for (const node of nodes) {
    const [kind = 'stretch', last] = [STEP_OF[node.nodeType], steps.at(-1)]
    // An exploreEnd joins the step of its start, which checkNodes has made sure of. An avoid, two
    // weld nodes and a seek give air, a stretch of two, and seek.
    const goesOn = kind === 'stretch' ? last?.kind === kind : node.nodeType === 'exploreEnd'
    if (goesOn) last!.nodes.push(node)
    else steps.push({ kind, nodes: [node] })
  }
  return steps
}

/** The steps of a multi-pass block, once for each enabled pass. */
function inPasses(start: SeamNode, steps: Step[]) {
  const { mpLayerParam: set, mpProps: props } = start
  if (!set?.channel_parameter || !props) failAt(start, 'it has no multi-pass set')
  const { mp_o_point: o, mp_p_point: p, mp_is_auto_mode: isAuto } = props
  if (!isAuto && !(isTaught(o) && isTaught(p))) failAt(start, 'its O and P points are not set')
  // Without it, shiftedByPass leaves Y on the side that the direction of travel gives.
  const outward = isAuto ? undefined : minus(p.tcp_pose, o.tcp_pose).slice(0, 3)

  return set.channel_parameter
    .filter(({ enable }) => enable)
    .flatMap(({ y, z, a, b, craft_param: craft }, index) => {
      if (!isCraft(craft)) failAt(start, 'a pass has no welding skill')
      // The index counts enabled passes only: with the second of four disabled, the third one goes
      // backwards.
      const isBackwards = props.mp_is_return_mode && index % 2 === 1
      const pass = { y, z, a, b, craft, radius: set.transition_radius, isBackwards, outward }
      // Only the order of the steps turns here. The nodes within each keep theirs, and passes
      // share them.
      return (isBackwards ? steps.toReversed() : steps).map((step) => ({ ...step, pass }))
    })
}

/** All that a run does for a seam, in order. Throws where the seam is incomplete. */
export function stepsOf(seam: EditSeam, globalIds: string[]): Step[] {
  const nodes = seam.nodes.map((node, index) => ({ ...node, line: index + 1 }))
  checkNodes(nodes, globalIds)

  const steps: Step[] = []
  let block: { start: SeamNode; steps: Step[] } | undefined
  for (const step of grouped(nodes)) {
    const [node] = step.nodes
    if (step.kind !== 'mark') (block?.steps ?? steps).push(step)
    else if (node.nodeType === 'mpStart' && !block) {
      steps.push(step)
      block = { start: node, steps: [] }
    } else if (node.nodeType === 'mpEnd' && block) {
      // With two enabled passes, a block of one stretch becomes mark, stretch, stretch, mark.
      steps.push(...inPasses(block.start, block.steps), step)
      block = undefined
    } else failAt(node, 'the multi-pass marks do not match')
  }
  // Without this check the steps held in an open block would be missing from the run.
  if (block) failAt(block.start, 'the multi-pass block has no end')
  return steps
}
