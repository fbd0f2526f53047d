/*
 * Builds example programs as trees of steps, each pairing a program node with its own part of the
 * script. A node's children are the very objects that the inner steps hold, so one tree serves
 * both outputs. Building goes from the leaves up; then program puts the steps under a main node,
 * numbers the nodes and has the script written from the same steps.
 */
import { everyNode } from '@/program/model/outline'
import { newDocument, newInitVariables, type ProgramNode } from '@/shared/program/vuro-program'
import type { Waypoint } from '@/shared/wire/programs'
import type { ProgramContent } from '../backend/open-program'

/** A node, and its part of the script: before that of its children, and after it. */
export interface Step {
  node: ProgramNode
  code: string
  steps: Step[]
  end: string
}

export const step = (
  labelName: string,
  title: string,
  config: ProgramNode['config'] = '',
  code = '',
  steps: Step[] = [],
  end = '',
): Step => ({
  node: {
    title,
    labelName,
    iconSkin: `icon${labelName}Complete`,
    disabled: false,
    hasDefined: true,
    id: crypto.randomUUID(),
    config,
    children: steps.map(({ node }) => node),
  },
  code,
  steps,
  end,
})

export const move = (target: Waypoint) => {
  const joints = target.position.map((angle) => angle.toFixed(4)).join(', ')
  // The waypoint's data lies under its own name, and Waypoint_waypoint tells which key that is.
  const config = {
    String_type: 'POSITION',
    Waypoint_waypoint: target.name,
    [target.name]: target,
  }
  // The Move has a label but no code: the motion line belongs to its Waypoint child.
  return step('Move', 'MoveJ', { String_type: 'MOVE_J', Bool_useActiveTCP: true }, '', [
    step('Waypoint', target.name, config, `moveJoint({ ${joints} })`),
  ])
}

/** The box keeps the script with the program, since it makes none. */
export function program(name: string, start: string, waypoints: Waypoint[], steps: Step[]) {
  const main = step(
    'Program',
    'Program',
    {
      Bool_addBeforeStartSequence: false,
      Bool_addAfterPauseSequence: false,
      Bool_addBeforeResumeSequence: false,
      Bool_addAfterStopSequence: false,
      Bool_loopForever: false,
      Bool_hasStartFraction: false,
      Int32_startFraction: 100,
      Bool_timeOptimal: false,
      String_startWaypoint: start,
    },
    '',
    steps,
  )
  const nodes = [newInitVariables(), main.node]
  // Sets tId in place, so it must come after the whole tree is built.
  for (const [i, node] of everyNode(nodes).entries()) node.tId = `tree_${i + 1}`
  const content: ProgramContent = {
    VuroProgram: {
      ...newDocument().VuroProgram,
      name,
      directory: '/',
      Nodes: nodes,
    },
    waypoints: Object.fromEntries(waypoints.map((waypoint) => [waypoint.name, waypoint])),
    script: scriptOf([main], 2).lines.join('\n'),
  }
  return { file: `/${name}.pro`, content }
}

/** Each node's part begins with its line number. */
function scriptOf(steps: Step[], line: number, indent = ''): { lines: string[]; next: number } {
  // The number counts nodes, not lines of text: main with one Move and its Waypoint gets labels 2,
  // 3 and 4, and next is 5.
  const lines: string[] = []
  for (const { node, code, steps: inner, end } of steps) {
    // Only a node with a closing line indents its children.
    const deeper = end ? `${indent}  ` : indent
    const children = scriptOf(inner, line + 1, deeper)
    lines.push(`${indent}setLabel(${line}, "${node.title}")`)
    if (code) lines.push(...code.split('\n').map((text) => indent + text))
    lines.push(...children.lines)
    if (end) lines.push(indent + end)
    // The next sibling goes on after the last node of this subtree.
    line = children.next
  }
  return { lines, next: line }
}
