import { saving, showProgress } from '@/kit/dialogs/progress'
import { storeProgramInfo } from '@/link/program/program-info'
import { $service } from '@/link/api/service'
import { programTreeApi } from '@/shared/paths'
import type { ProgramTreeData } from '@/shared/wire/programs'
import { dispatch, state } from '@/store'
import { fileRequest } from './file-request'
import { saveInstallation } from './installation'
import { showTree } from './open-tree'
import { treeRun } from './run-tree'
import type { ProgramSession } from './session'
import { copyToBox } from './upload'

async function replaceBy(work: Promise<ProgramTreeData>) {
  dispatch('data/proFileLoading', true)
  const tree = await showProgress(work)
  dispatch('data/proFileLoading', false)
  if (tree) showTree(tree)
  return !!tree
}

export const treeSession: ProgramSession = {
  ...treeRun,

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
  create: () => replaceBy(fileRequest(programTreeApi.newProgram, undefined, 0.5)),
  open: (file) => replaceBy(fileRequest(programTreeApi.load, file, 3)),
  async upload(file) {
    const copy = await showProgress(copyToBox(file, 'PROGRAM'))
    if (!copy) return false
    return this.open({ name: copy.fileName + copy.fileSuffix, path: copy.relativePath })
  },

  async save(as, isLast = false) {
    const { name, path } = as ?? this.file
    const save = fileRequest(programTreeApi.save, { name, path, skipLoadProgram: isLast }, 3)
    const saved = await showProgress(save, saving())
    if (!saved) return false
    storeProgramInfo(saved)
    return saveInstallation()
  },
}
