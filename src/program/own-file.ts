import { savingTexts, showProgress } from '@/kit/dialogs/progress'
import type { ProgramNode } from '@/shared/program/vuro-program'
import { state } from '@/store'
import { on } from '@/store/bus'
import { areSameNodes } from './model/same-nodes'
import { savedNodes, settledToSave } from './open-document'

// Whether somebody else has changed the document's file, or the program that the box has open under its name.

type Nodes = readonly ProgramNode[]

/** In front of an older program the page has put an empty "Init Variables", which its file lacks. */
function isLike(found: Nodes, nodes: Nodes) {
  const [first] = nodes
  const isLonger = nodes.length > found.length && first.labelName === 'InitVariables'
  return areSameNodes(isLonger && !first.config ? nodes.slice(1) : nodes, found)
}

/** Nothing gets lost when this takes the place of the document. */
export const isShown = (found: Nodes) => isLike(found, state.data.cacheNodes as Nodes)

/** It is shown, or was last loaded or saved here. */
export const isOwn = (found: Nodes) =>
  isShown(found) || savedNodes().some((nodes) => isLike(found, nodes))

/** A document that was kept for a new connection, as it was last loaded or saved here. Its first save looks. */
let kept: unknown

export function serveKeptFile() {
  on('documentKept', () => (kept = state.data.cacheMain))
}

/** Before the document is written into its file: the operator is asked if somebody else has changed that meanwhile. */
export async function mayReplaceFile() {
  const isSure = () => state.data.cacheMain !== kept && state.data.otherProgram === ''
  const isFree = await showProgress(settledToSave().then(isSure), savingTexts())
  if (isFree === undefined) return false
  if (!isFree && !(await (await import('./changed-file')).mayReplaceChanged())) return false
  kept = undefined
  return true
}
