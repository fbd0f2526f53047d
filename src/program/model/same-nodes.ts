import type { ProgramNode } from '@/shared/program/vuro-program'
import { isSame } from './fields'
import { childrenOf } from './outline'

/** Whether they do the same: verdicts, titles and breakpoints are no edits, and each load gives some nodes new ids. */
export const areSameNodes = (
  these: readonly ProgramNode[],
  those: readonly ProgramNode[],
): boolean =>
  these.length === those.length && these.every((node, place) => isSameNode(node, those[place]))

const isSameNode = (a: ProgramNode, b: ProgramNode) =>
  a === b ||
  (a.labelName === b.labelName &&
    !a.disabled === !b.disabled &&
    (a.suppressedComment ?? '') === (b.suppressedComment ?? '') &&
    isSame(a.config, b.config) &&
    areSameNodes(childrenOf(a), childrenOf(b)))
