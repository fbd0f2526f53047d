/*
 * Copies what the backend says of its program into the store, under `newProgramTree` and `data`,
 * and hands the installation on.
 */
import { programTreeApi } from '@/shared/paths'
import type { ProgramBaseInfo } from '@/shared/wire/programs'
import { dispatch } from '@/store'
import { $service } from '../api/service'
import { learnInstallation } from '../installation/current'

/** Where the program that the backend holds lies, and whether it is saved. */
export function storeProgramInfo(info: ProgramBaseInfo) {
  const { saveProgramStatus, isConsistent, installation, programRelativePath } = info
  dispatch('newProgramTree/programFileDirectory', info.directory)
  dispatch('newProgramTree/programFileName', info.name)
  dispatch('newProgramTree/saveProgramStatus', saveProgramStatus)
  dispatch('newProgramTree/isConsistent', isConsistent)
  dispatch('newProgramTree/programRelativePath', programRelativePath)
  dispatch('data/cacheprogramName', info.name)
  dispatch('data/relativePathProgramName', programRelativePath ?? '')
  // Only a program that is both saved and consistent is not temporary: a saved one with
  // `isConsistent` false still counts as one.
  dispatch('data/isTempProgram', !saveProgramStatus || !isConsistent)
  learnInstallation(installation)
}

/**
 * When the request fails, this rejects and the store keeps its former values.
 */
export async function getProgramTreeInfo() {
  storeProgramInfo(await $service(programTreeApi.getProgramTreeInfo, 'get'))
}
