import { shallowRef } from 'vue'
import { endOwner } from '@/kit/owner'
import { currentArm } from '@/link/connection/connection'
import { renewVariables } from '@/link/connection/variables'
import { storeProgramInfo } from '@/link/program/program-info'
import { stopProgram } from '@/link/motion/stop-program'
import type { ProgramTreeData } from '@/shared/wire/programs'

/** The page's copy of the program that the box holds, at its `version`. Nothing: it must be loaded. */
export const programTree = shallowRef<ProgramTreeData>()

/** The tree as it last came whole, and how many have. */
export const arrival = shallowRef<{ count: number; tree?: ProgramTreeData }>({ count: 0 })

const opened = shallowRef(0)
/** Changes when the program is replaced, but not when it is loaded again. What waited for the one before is dropped. */
export const programNumber = () => opened.value

export function dropTree() {
  endOwner('program')
  opened.value++
  programTree.value = undefined
}

export function takeTree(tree: ProgramTreeData) {
  storeProgramInfo(tree)
  programTree.value = tree
  arrival.value = { count: arrival.value.count + 1, tree }
  currentArm().signal.addEventListener('abort', dropTree)
}

/** Takes the tree of another program that the box has opened. */
export function showTree(tree: ProgramTreeData) {
  stopProgram('file changed.')
  dropTree()
  takeTree({ ...tree, focusId: tree.mainNodeId })
  renewVariables()
}
