import { fileWork } from '@/link/api/options'
import { $service } from '@/link/api/service'
import { folderOfFile } from '@/link/connection/document'
import { fileApi } from '@/shared/paths'
import type { VuroProgramDocument } from '@/shared/program/vuro-program'
import { dispatch, state } from '@/store'
import type { FileRef } from './session'

/** The program that the page holds, with the steps as they are now. */
export function currentDocument(): VuroProgramDocument {
  const { cacheMain, cacheNodes: Nodes } = state.data
  return structuredClone({
    VuroProgram: { ...cacheMain.VuroProgram, Nodes },
  }) as VuroProgramDocument
}

/** Writes it into its file, or into another one. */
export async function writeDocument(as?: FileRef, isLast = false) {
  const { cacheNodes, cacheprogramName } = state.data
  const program = currentDocument()
  const { VuroProgram } = program
  const { name, path } = as ?? { name: cacheprogramName, path: undefined }
  VuroProgram.name = name
  const request = { program, name, path, type: 'PROGRAM', skipLoadProgram: isLast }
  const saved = await $service(fileApi.saveFile, 'post', request, fileWork(1))

  dispatch('data/cacheMain', program)
  dispatch('data/cacheprogramName', name)
  dispatch('data/programFolder', folderOfFile(saved))
  dispatch('data/relativePathProgramName', saved.relativePathFileName)
  dispatch('data/cacheOriginalNodes', JSON.stringify(VuroProgram.Nodes))
  dispatch('data/cacheProgramLinkIns', VuroProgram.installation)
  dispatch('data/isTempProgram', state.data.cacheNodes !== cacheNodes) // it may have been edited meanwhile
}
