import { programTreeApi } from '@/shared/paths'
import type { ProgramBaseInfo } from '@/shared/wire/programs'
import { dispatch } from '@/store'
import { currentConnection } from '../connection/connection'
import { get } from '../api/get-and-post'

/** Where the program that the backend holds lies, and whether it is saved. */
export function storeProgramInfo(info: ProgramBaseInfo) {
  const { saveProgramStatus, isConsistent, installation, programRelativePath } = info
  dispatch('newProgramTree/programFileDirectory', info.directory)
  dispatch('newProgramTree/programFileName', info.name)
  dispatch('newProgramTree/saveProgramStatus', saveProgramStatus)
  dispatch('newProgramTree/isConsistent', isConsistent)
  dispatch('newProgramTree/installation', installation)
  dispatch('newProgramTree/installationRelativePath', info.installationRelativePath)
  dispatch('newProgramTree/programRelativePath', programRelativePath)
  dispatch('data/cacheprogramName', info.name)
  dispatch('data/relativePathProgramName', programRelativePath ?? '')
  dispatch('data/isTempProgram', !saveProgramStatus || !isConsistent)
  dispatch('data/cacheinstallationName', installation)
}

export async function getProgramTreeInfo() {
  storeProgramInfo(await get(currentConnection(), programTreeApi.getProgramTreeInfo))
}
