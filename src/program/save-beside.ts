import { watch } from 'vue'
import { ask, tell } from '@/kit/ask'
import { savingTexts, showProgress } from '@/kit/dialogs/progress'
import { mayReplaceInstallation } from '@/link/installation/current'
import { state } from '@/store'
import { isProgramRunning } from '@/store/getters'
import { t } from '@/texts'
import { isStartOpen, lendPoses, noteLost, whyNotLend } from './document/loan'
import { isInstallationSaved, writeInstallation } from './installation'
import { isAtRest } from './may-edit'
import type { Thing } from './model/delta'
import { loadDocument, settledToSave, write } from './open-document'
import type { FileRef } from './session'
import { awaited } from './turns'
import { openFilesKnown, replacing } from './what-is-open'

// The box has another program open than the document, which rests. It can still be saved.

/** Positions that the box refuses are left out, if the operator wants that. */
export async function saveBeside(as?: FileRef, isLast = false) {
  if (!maySaveBeside()) return false
  for (let lost: Thing[] = []; ;) {
    const refused = await showProgress(replacing(writeBeside(as, isLast, lost)), savingTexts())
    if (!refused) {
      if (isStartOpen.value) askLater()
      return false
    }
    if (!refused.length) {
      await openFilesKnown()
      if (!state.data.otherProgram) noteLost(lost)
      return true
    }
    if (!(await mayLeaveOut(refused))) return false
    lost = [...lost, ...refused]
  }
}

/**
 * Gives what the box refuses: nothing is saved then. A save may be carried out late, so it never opens the document. Only
 * once all is in its files is that done, unless the other program runs or the operator wants to see that one.
 */
async function writeBeside(as: FileRef | undefined, isLast: boolean, lost: Thing[]) {
  await settledToSave()
  const refused = await awaited(lendPoses((life) => write(as, true, life), lost))
  if (refused.length) return refused
  if (!isInstallationSaved()) await writeInstallation()
  if (isLast || isProgramRunning.value) return refused
  const { cacheprogramName, programFolder: path } = state.data
  const opened = loadDocument({ name: `${cacheprogramName}.pro`, path })
  await mayReplaceInstallation(opened).catch(() => {}) // the page shows then what is open
  return refused
}

async function mayLeaveOut(things: Thing[]) {
  const names = things.flatMap(({ sort, name }) => (sort === 'referencePoint' ? [] : name))
  const answer = await ask({
    owner: 'program',
    title: t('Warning'),
    type: 'warning',
    text: t(
      'These positions can’t be saved, and would have to be taught again: %1. Save the program without them?',
      [...new Set(names)].join(', '),
    ),
    buttons: { cancel: t('Cancel'), save: t('Save without them') },
  })
  return answer === 'save'
}

let stopWaiting = () => {}

/** The operator is asked about his document again once it may be saved. */
function askLater() {
  stopWaiting()
  stopWaiting = watch(isStartOpen, isAtRest, { once: true })
}

/** The operator is told why not. */
export function maySaveBeside() {
  if (!isStartOpen.value) return true
  askLater()
  void tell(whyNotLend(), { title: t('Tips') })
  return false
}
