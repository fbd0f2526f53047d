import { saving, showProgress } from '../kit/dialogs/progress'
import { lineNow } from '../link/connection/connection'
import { openNewProgram, programLoadStore } from '../link/connection/document'
import { getRobotProxy } from '../link/sdk'
import { fileApi } from '../shared/paths'
import type { VuroProgramDocument } from '../shared/vuro-program'
import type { LoadedProgram } from '../shared/wire/programs'
import { dispatch, state } from '../store'
import { demand } from './demand'
import { saveInstallation } from './installation'
import type { ProgramSession } from './session'
import { stopProgram } from './stop'

/** The program that the page holds, with the steps as they are now. */
export function currentDocument(): VuroProgramDocument {
  const { cacheMain, cacheNodes: Nodes } = state.data
  return structuredClone({
    VuroProgram: { ...cacheMain.VuroProgram, Nodes },
  }) as VuroProgramDocument
}

/** Another program was opened or made. */
function afterReplacing(reason: string) {
  stopProgram(reason)
  dispatch('data/cacheCurrentNode', {})
  void getRobotProxy().getRuntimeMachine().clearBreakPoints()
}

export const documentSession: ProgramSession = {
  get file() {
    const { cacheprogramName: name, relativePathProgramName } = state.data
    return { name, path: relativePathProgramName.replace(/[^/\\]*$/, '') }
  },
  get isUnsaved() {
    return state.data.isTempProgram
  },
  get hasFile() {
    return !!state.data.cacheProgramLinkIns // a new program belongs to no installation
  },

  async isComplete() {
    return state.data.cacheNodes.every(({ hasDefined, disabled }) => hasDefined || disabled)
  },

  async create() {
    const nameIt = () => demand(fileApi.newFile, { type: 'PROGRAM' }, 0.5)
    const isMade = await showProgress(openNewProgram(lineNow(), nameIt).then(() => true))
    if (!isMade) return false
    afterReplacing('New file.')
    return true
  },

  async open(file) {
    dispatch('data/proFileLoading', true)
    const request = { ...file, type: 'PROGRAM', loadType: 'mainPro' } as const
    const loaded = await showProgress(demand(fileApi.loadFile, request, 3))
    dispatch('data/proFileLoading', false)
    if (!loaded) return false
    programLoadStore(loaded as LoadedProgram)
    afterReplacing('Load file.')
    return true
  },

  async save(as, isLast = false) {
    const { cacheNodes } = state.data
    const program = currentDocument()
    const { VuroProgram } = program
    const { name, path } = as ?? { name: this.file.name, path: undefined }
    VuroProgram.name = name
    const request = { program, name, path, type: 'PROGRAM', skipLoadProgram: isLast }
    const saved = await showProgress(demand(fileApi.saveFile, request, 1), saving())
    if (!saved) return false

    dispatch('data/cacheMain', program)
    dispatch('data/cacheprogramName', name)
    dispatch('data/relativePathProgramName', saved.relativePathFileName)
    dispatch('data/cacheOriginalNodes', JSON.stringify(VuroProgram.Nodes))
    dispatch('data/cacheProgramLinkIns', VuroProgram.installation)
    dispatch('data/isTempProgram', state.data.cacheNodes !== cacheNodes) // it may have been edited meanwhile
    await saveInstallation()
    return true
  },
}
