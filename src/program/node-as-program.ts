/*
 * Wraps the selected node in a document of its own, keeping the open program's other data but
 * replacing its name and nodes.
 */
import type { ProgramNode, VuroProgramDocument } from '@/shared/program/vuro-program'
import { state } from '@/store'
import { wording } from './document/wording'
import { titleOf, withViewFields } from './model/looks'
import { currentDocument } from './open-document'

/**
 * Fixed settings, so the open program's loop and extra sequences don't carry over.
 */
const config = {
  Bool_addBeforeStartSequence: false,
  Bool_addAfterPauseSequence: false,
  Bool_addBeforeResumeSequence: false,
  Bool_addAfterStopSequence: false,
  Bool_loopForever: false,
}

/** The selected node with all that it holds, as the only thing that a program does. */
export function nodeAsProgram(): VuroProgramDocument {
  const selected = state.data.cacheCurrentNode as ProgramNode
  const [node] = withViewFields([selected], wording())
  const main = { ...node, title: 'Program', labelName: 'Program', iconSkin: 'iconProgram', config }
  const { VuroProgram } = currentDocument()
  // The name comes from titleOf because the title that withViewFields sets has its angle brackets
  // escaped.
  return { VuroProgram: { ...VuroProgram, name: titleOf(selected, wording()), Nodes: [main] } }
}
