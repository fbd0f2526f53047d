import { computed, watch } from 'vue'
import { tell } from '@/kit/ask'
import { Failure, savingTexts, showProgress } from '@/kit/dialogs/progress'
import { fileWork } from '@/link/api/options'
import { $service } from '@/link/api/service'
import { mayReplaceInstallation } from '@/link/installation/current'
import { fileApi } from '@/shared/paths'
import { Handled } from '@/shared/waiting/handled'
import type { LoadedProgram } from '@/shared/wire/programs'
import { dispatch, state } from '@/store'
import { isAutomatic, isProgramRunning } from '@/store/getters'
import { t } from '@/texts'
import { restoreKept } from './document/kept'
import { saveInstallation } from './installation'
import { isAtRest } from './may-edit'
import { loadDocument } from './open-document'
import { isOwn } from './own-file'
import { editInTurn, sendInTurn } from './turns'
import { replacing } from './what-is-open'

// The box has another program open than the document, with the positions of that one. Before a save it opens the document's
// own file again, and is given what that lacks.

/** In link mode and in automatic mode others may start what the box has open. */
const isInUse = computed(() => isAutomatic.value || state.data.isLinkMode || isProgramRunning.value)

let stopWaiting = () => {}

/** If not, the operator is told why, and is asked about his document once it may be. */
export function mayReopen() {
  if (!isInUse.value) return true
  stopWaiting()
  stopWaiting = watch(isInUse, isAtRest, { once: true })
  const text = t(
    'The control box has another program open. Yours can be saved in manual mode, once no program runs. You will be asked again then.',
  )
  void tell(text, { title: t('Tips') })
  return false
}

/** `mayReplace`: its file. False: nothing may be saved yet, and the operator knows why. */
export async function reopenDocument(mayReplace: boolean) {
  if (!mayReopen() || !(await saveInstallation())) return false // the file brings its own
  const opened = replacing(editInTurn(() => openAgain(mayReplace))).then(() => true)
  return !!(await showProgress(opened, savingTexts()))
}

async function openAgain(mayReplace: boolean) {
  const loaded = await sendInTurn(openOwn) // after what is on its way
  // Somebody else may have changed it: after a "Save As" that fails, the next save still asks.
  const isSure = loaded && (mayReplace || isOwn(loaded.VuroProgram.Nodes))
  dispatch('data/otherProgram', isSure ? '' : null)
  await restoreKept()
}

/** Nothing if it has no file any more: then it goes on as a new program, and the save makes its file. */
async function openOwn() {
  if (!mayReopen()) throw new Handled('The control box may be at work')
  const { cacheProgramLinkIns, cacheprogramName, programFolder: path } = state.data
  if (cacheProgramLinkIns) {
    const loading = loadDocument({ name: `${cacheprogramName}.pro`, path })
    const loaded = await mayReplaceInstallation(loading).catch(ifRefused)
    if (loaded) return loaded as LoadedProgram
  }
  await $service(fileApi.newFile, 'post', { type: 'PROGRAM' }, fileWork(0.5))
}

function ifRefused(error: unknown) {
  if (!(error instanceof Failure)) throw error
}
