/*
 * Saves the open program and its installation through the backend, each only if it has changed.
 * `backendSupportProgramTree` decides the way: a tree is saved by name and directory alone, while
 * a document is sent whole. A success resets the flags in the store by which the next call judges
 * whether there is anything to save. Failed requests come back as false.
 */
import { $service } from '../link/service'
import { fileApi, programTreeApi } from '../shared/paths'
import type { VuroProgramDocument } from '../shared/vuro-program'
import { dispatch, state } from '../store'
import { backendSupportProgramTree } from '../store/getters'

const MINUTE = 60_000 // ms

/**
 * A tree needs both flags: one that is saved but not consistent still counts as unsaved.
 */
export const isProgramUnsaved = () => {
  const { isConsistent, saveProgramStatus } = state.newProgramTree
  return backendSupportProgramTree.value
    ? !saveProgramStatus || !isConsistent
    : state.data.isTempProgram
}

/** Saves the open program where it lies. False when that failed. */
export async function saveProgram() {
  if (!isProgramUnsaved()) return true
  return (backendSupportProgramTree.value ? saveTree() : saveDocument()).catch(() => false)
}

async function saveTree() {
  const { programFileDirectory: path, programFileName: name } = state.newProgramTree
  const saved = await $service(programTreeApi.save, 'post', { name, path }, 3 * MINUTE)
  dispatch('newProgramTree/programFileDirectory', saved.directory)
  dispatch('newProgramTree/programFileName', saved.name)
  dispatch('newProgramTree/saveProgramStatus', saved.saveProgramStatus)
  dispatch('newProgramTree/isConsistent', saved.isConsistent)
  dispatch('newProgramTree/installation', saved.installation)
  dispatch('newProgramTree/installationRelativePath', saved.installationRelativePath)
  dispatch('newProgramTree/programRelativePath', saved.programRelativePath)
  dispatch('data/cacheprogramName', saved.name)
  dispatch('data/relativePathProgramName', saved.programRelativePath ?? '')
  // The same rule as in `isProgramUnsaved`, for those who read the document's flag.
  dispatch('data/isTempProgram', !saved.saveProgramStatus || !saved.isConsistent)
  dispatch('data/cacheinstallationName', saved.installation)
  return true
}

async function saveDocument() {
  const { cacheMain, cacheprogramName: name } = state.data
  const program = cacheMain as VuroProgramDocument
  const isSaved = await saveFile({ name, type: 'PROGRAM', program })
  if (isSaved) {
    dispatch('data/isTempProgram', false)
    // Kept as text, so later changes to the nodes can't reach into it.
    dispatch('data/cacheOriginalNodes', JSON.stringify(program.VuroProgram.Nodes))
  }
  return isSaved
}

/** Saves the installation, unless its safety settings changed as well: those want a review first. */
export async function saveInstallation() {
  const { cacheinstallationName: name } = state.data
  // True means here that nothing has failed, not that all is saved: with changed safety settings
  // the flag stays set.
  if (!state.data.installationDataIsChange || state.data.installationSafetyIsChange) return true
  const isSaved = await saveFile({ name, type: 'INSTALLATION' }).catch(() => false)
  if (isSaved) dispatch('data/installationDataIsChange', false)
  return isSaved
}

/**
 * Another code gives false, but a request that fails throws, so the callers catch that.
 */
async function saveFile(file: Parameters<BoxApi['POST /api/file/save']>[0]) {
  const { code } = await $service(fileApi.saveFile, 'post', file, MINUTE, undefined, true)
  return code === 200 || code === 201
}
