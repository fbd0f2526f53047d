import { shallowRef } from 'vue'
import { saving, showProgress } from '../kit/dialogs/progress'
import { getVariablesList } from '../link/connection/variables'
import { keepProgramInfo } from '../link/program-info'
import { $service } from '../link/service'
import { programTreeApi } from '../shared/paths'
import type { ProgramTreeData } from '../shared/wire/programs'
import { dispatch, state } from '../store'
import { demand } from './demand'
import { saveInstallation } from './installation'
import type { ProgramSession } from './session'
import { stopProgram } from './stop'

/** The program that the box holds, as it came when it was opened or made. */
export const programTree = shallowRef<ProgramTreeData>()

/** Another program is open in the box. */
export function showTree(tree: ProgramTreeData) {
  stopProgram('file changed.')
  keepProgramInfo(tree)
  programTree.value = tree
  getVariablesList().catch(() => {}) // they come again when the program runs
}

async function replaceBy(work: Promise<ProgramTreeData>) {
  dispatch('data/proFileLoading', true)
  const tree = await showProgress(work)
  dispatch('data/proFileLoading', false)
  if (tree) showTree(tree)
  return !!tree
}

export const treeSession: ProgramSession = {
  get file() {
    const { programFileName: name, programFileDirectory: path } = state.newProgramTree
    return { name, path }
  },
  get isUnsaved() {
    return !state.newProgramTree.isConsistent
  },
  get hasFile() {
    return state.newProgramTree.saveProgramStatus
  },

  isComplete: () => $service(programTreeApi.completionStatus, 'get').catch(() => false),
  create: () => replaceBy(demand(programTreeApi.newProgram, undefined, 0.5)),
  open: (file) => replaceBy(demand(programTreeApi.load, file, 3)),

  async save(as, isLast = false) {
    const { name, path } = as ?? this.file
    const save = demand(programTreeApi.save, { name, path, skipLoadProgram: isLast }, 3)
    const saved = await showProgress(save, saving())
    if (!saved) return false
    keepProgramInfo(saved)
    await saveInstallation()
    return true
  },
}
