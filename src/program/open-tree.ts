import { shallowRef } from 'vue'
import { getVariablesList } from '@/link/connection/variables'
import { storeProgramInfo } from '@/link/program/program-info'
import { stopProgram } from '@/link/motion/stop-program'
import type { ProgramTreeData } from '@/shared/wire/programs'

/** The program that the box holds, as it came when it was opened or made. */
export const programTree = shallowRef<ProgramTreeData>()

/** Another program is open in the box. */
export function showTree(tree: ProgramTreeData) {
  stopProgram('file changed.')
  storeProgramInfo(tree)
  programTree.value = tree
  getVariablesList().catch(() => {}) // they come again when the program runs
}
