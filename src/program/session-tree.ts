/*
 * Runs a program that the box holds as a tree, of which the page has a copy. New and Open go
 * through one function that stops the program, waits for pending edits and then shows the tree
 * that the box replies with. A save waits for the same edits, takes its turn among the requests,
 * and merges the reply into the copy before the installation is saved.
 */
import { Failure, savingTexts, showProgress } from '@/kit/dialogs/progress'
import { storeProgramInfo } from '@/link/program/program-info'
import { fileWork } from '@/link/api/options'
import { $service } from '@/link/api/service'
import { mayReplaceInstallation } from '@/link/installation/current'
import { stopProgram } from '@/link/motion/stop-program'
import { programTreeApi } from '@/shared/paths'
import type { ProgramTreeData } from '@/shared/wire/programs'
import { dispatch, state } from '@/store'
import { saveInstallation } from './installation'
import { programNumber, programTree, showTree } from './open-tree'
import { lateRun } from './run'
import type { ProgramSession } from './session'
import { hasPending, treeSettled } from './tree/pending'
import { sendInTurn } from './turns'
import { areTextsSaved } from './unsaved-texts'
import { placeInBox } from './upload'
import { replacing } from './what-is-open'

/** Nothing is loaded under a running program: it may bring another installation. */
async function replaceBy(reason: string, load: () => Promise<ProgramTreeData>) {
  if (!(await stopProgram(reason))) return false
  dispatch('data/proFileLoading', true)
  // The load is called only once the tree has settled, so that no late edit reaches the box after
  // the new program.
  const tree = await showProgress(
    treeSettled().then(() => mayReplaceInstallation(replacing(load()))),
  )
  dispatch('data/proFileLoading', false)
  // Without a new tree the one before stays on show.
  if (tree) showTree(tree)
  return !!tree
}

export const treeSession: ProgramSession = {
  ...lateRun(async () => (await import('./run-tree')).treeRun),

  get file() {
    const { programFileName: name, programFileDirectory: path } = state.newProgramTree
    return { name, path }
  },
  get isUnsaved() {
    return !state.newProgramTree.isConsistent || hasPending()
  },
  get hasFile() {
    return state.newProgramTree.saveProgramStatus
  },
  // Name and relative path stand in two parts of the store, which have to change together.
  fileMoved({ name, path }, relativePath) {
    dispatch('newProgramTree/programFileName', name)
    dispatch('newProgramTree/programFileDirectory', path)
    dispatch('newProgramTree/programRelativePath', relativePath)
    dispatch('data/cacheprogramName', name)
    dispatch('data/relativePathProgramName', relativePath)
  },
  // From here `hasFile` is false and `isUnsaved` is true, while the tree itself stays.
  fileDeleted() {
    dispatch('newProgramTree/saveProgramStatus', false)
    dispatch('newProgramTree/isConsistent', false)
    dispatch('data/isTempProgram', true)
  },

  async isComplete() {
    // The box judges its own tree, so edits still pending have to arrive before it is asked.
    await treeSettled()
    if (!areTextsSaved(programTree.value?.children ?? [])) return false
    return $service(programTreeApi.completionStatus, 'get')
  },
  create: () =>
    replaceBy('New file.', async () => {
      // With no fold state given, the new tree is shown with all its nodes unfolded.
      const tree = await $service(programTreeApi.newProgram, 'post', undefined, fileWork(0.5))
      return { ...tree, foldNodes: undefined } // the box may tell those of the program before
    }),
  open: (file) =>
    replaceBy('Load file.', () => $service(programTreeApi.load, 'post', file, fileWork(3))),
  // The file is first copied into the box and then opened like any other there. The program is
  // stopped only by that second step, so a failed copy leaves it running. `this` is needed, so
  // call it on the session.
  async upload(file) {
    const copy = await showProgress(placeInBox(file, 'PROGRAM'))
    return !!copy && this.open(copy)
  },

  async save(as, isLast = false) {
    const { name, path } = as ?? this.file
    // Taken before any waiting. If another program has arrived by the time the save gets its turn,
    // the numbers differ and nothing is sent.
    const number = programNumber()
    const save = () => {
      if (number !== programNumber()) throw new Failure() // it would replace this file by another program
      const request = { name, path, skipLoadProgram: isLast }
      const saved = $service(programTreeApi.save, 'post', request, fileWork(3)).then(
        async (told) => {
          // A reply with a name is used as it is. Otherwise the box is asked for the program's
          // info: what the reply did tell goes over it, and an empty name or directory falls back
          // to the requested one.
          if (told?.name) return told
          const info = await $service(programTreeApi.getProgramTreeInfo, 'get')
          return { ...info, ...told, name: info.name || name, directory: info.directory || path }
        },
      )
      return as ? replacing(saved) : saved
    }
    // Edits go out first, and only then does the save queue up, so the file contains them.
    const saved = await showProgress(
      treeSettled().then(() => sendInTurn(save)),
      savingTexts(),
    )
    if (!saved) return false
    storeProgramInfo(saved)
    // A version that the save has moved must still be noticed.
    programTree.value &&= { ...programTree.value, ...saved, version: programTree.value.version }
    return saveInstallation()
  },
}
