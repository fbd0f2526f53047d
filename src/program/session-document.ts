/*
 * Runs a program that the page itself holds as a document, with its name, folder and flags in the
 * store. Opening, uploading and creating share one path: stop the program, let earlier work reach
 * the box, replace the document, then stop again and renew the variables. Saving writes the
 * document first and the installation after it. Each action gives false as soon as one of its
 * steps fails or is declined.
 */
import { savingTexts, showProgress } from '@/kit/dialogs/progress'
import { fileWork } from '@/link/api/options'
import { $service } from '@/link/api/service'
import { mayReplaceInstallation } from '@/link/installation/current'
import { currentArm } from '@/link/connection/connection'
import { openNewProgram, programLoadStore } from '@/link/connection/document'
import { renewVariables } from '@/link/connection/variables'
import { stopProgram } from '@/link/motion/stop-program'
import { cutEnding } from '@/shared/formats/file-names'
import { fileApi } from '@/shared/paths'
import type { LoadedFile, LoadedProgram } from '@/shared/wire/programs'
import { dispatch, state } from '@/store'
import { proFileNoSave } from '@/store/getters'
import { saveInstallation } from './installation'
import { judgedNodes, loadDocument, settledInBox, writeDocument } from './open-document'
import { mayReplaceFile } from './own-file'
import { lateRun } from './run'
import type { ProgramSession } from './session'
import { areTextsSaved } from './unsaved-texts'
import { uploadAndLoad } from './upload'
import { replacing } from './what-is-open'

/** Another program was opened or made. An input may have started the old one again meanwhile. */
function afterReplacing(reason: string) {
  stopProgram(reason)
  renewVariables()
}

/** What is still on its way to the box must not meet the next program's things. */
async function replaceBy(load: () => Promise<LoadedFile>) {
  // `load` is a function, so that its request starts only after the stop and after settledInBox.
  if (!(await stopProgram('Load file.'))) return false
  // While this is set, an input that chooses a program makes switchByIo only ask what is open.
  dispatch('data/proFileLoading', true)
  const loaded = await showProgress(
    settledInBox().then(() => mayReplaceInstallation(replacing(load(), 'drop'))),
  )
  // Cleared before the result is looked at, so a load that brought nothing doesn't leave it set.
  dispatch('data/proFileLoading', false)
  if (!loaded) return false
  const fileName = cutEnding(loaded.fileName, '.pro') // an uploaded one may come with it
  programLoadStore({ ...(loaded as LoadedProgram), fileName })
  afterReplacing('Load file.')
  return true
}

export const documentSession: ProgramSession = {
  ...lateRun(async () => (await import('./run-document')).documentRun),

  // Read from the store at each access, since this one object serves whichever document is open.
  get file() {
    return { name: state.data.cacheprogramName, path: state.data.programFolder }
  },
  get isUnsaved() {
    return proFileNoSave.value
  },
  get hasFile() {
    return !!state.data.cacheProgramLinkIns // a new program belongs to no installation
  },
  fileMoved({ name, path }, relativePath) {
    dispatch('data/cacheprogramName', name)
    dispatch('data/programFolder', path)
    dispatch('data/relativePathProgramName', relativePath)
  },
  // Without an installation noted here, `hasFile` gives false.
  fileDeleted() {
    dispatch('data/cacheProgramLinkIns', '')
    dispatch('data/isTempProgram', true)
  },

  async isComplete() {
    const { isComplete } = await import('./model/judge') // not in the first load
    const nodes = await judgedNodes()
    return isComplete(nodes) && areTextsSaved(nodes)
  },

  async create() {
    if (!(await stopProgram('New file.'))) return false
    const nameIt = () =>
      settledInBox().then(() =>
        replacing($service(fileApi.newFile, 'post', { type: 'PROGRAM' }, fileWork(0.5)), 'drop'),
      )
    // What openNewProgram resolves to doesn't matter here; `true` tells a finished creation from
    // one that showProgress ends without a result.
    const isMade = await showProgress(openNewProgram(currentArm(), nameIt).then(() => true))
    if (!isMade) return false
    afterReplacing('New file.')
    return true
  },

  open: (file) => replaceBy(() => loadDocument(file)),
  upload: (file) => replaceBy(() => uploadAndLoad(file, 'PROGRAM') as Promise<LoadedProgram>),

  // Only a save to the own file has to ask whether that may be replaced; with `as` the question is
  // skipped.
  async save(as, isLast) {
    if (!as && !(await mayReplaceFile())) return false
    // While another program is noted here, the document has to be reopened before anything is
    // written, and a refusal ends the save.
    if (state.data.otherProgram !== '' && !(await (await import('./reopen')).reopenDocument(!as)))
      return false
    const written = writeDocument(as, isLast).then(() => true)
    // Only under another name does the save change which file is open, so only then is it wrapped
    // in `replacing`.
    if (!(await showProgress(as ? replacing(written) : written, savingTexts()))) return false
    return saveInstallation()
  },
}
