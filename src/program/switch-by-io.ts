import { writeLog } from '@/host/log'
import { currentArm } from '@/link/connection/connection'
import { $service } from '@/link/api/service'
import { mayReplaceInstallation } from '@/link/installation/current'
import { stopProgram } from '@/link/motion/stop-program'
import { isSamePath, nameIn } from '@/shared/formats/file-names'
import { programTreeApi } from '@/shared/paths'
import { state } from '@/store'
import { emit } from '@/store/bus'
import { backendSupportProgramTree } from '@/store/getters'
import { has } from '@/store/has'
import { showTree } from './open-tree'
import { tellOpened } from './tell-opened'
import { sendInTurn } from './turns'
import { askWhatIsOpen, replacing, showChosen } from './what-is-open'

const PATIENCE = 180_000 // ms

/** An input has chosen a program, maybe the open one again: the backend opens it, and the page shows it. */
export async function switchByIo(fileRelativePath: string) {
  writeLog('Received the message from robot msg, and the code is 15.')
  if (state.data.proFileLoading) return askWhatIsOpen()
  const { signal } = currentArm()
  // What is on its way to the box must not meet the next program's things. Save and Play wait for the switch.
  if (backendSupportProgramTree.value) await sendInTurn(() => switchTree(fileRelativePath, signal))
  else if (has.programSwitchByIo) await showChosen(fileRelativePath)
}

async function switchTree(fileRelativePath: string, signal: AbortSignal) {
  // Only now: the input may have come back to a program whose successor was still being opened.
  const { isConsistent, programRelativePath } = state.newProgramTree
  const file = `${fileRelativePath}.pro`
  if (!isConsistent) tellOpened(nameIn(file)) // the box has dropped what was not saved
  if (isSamePath(file, programRelativePath)) return askWhatIsOpen()
  stopProgram('file changed.')
  const options = { timeout: PATIENCE, signal }
  const load = $service(programTreeApi.ioSwitchProgram, 'post', { fileRelativePath }, options)
  showTree(await mayReplaceInstallation(replacing(load)))
  emit('listenerGetProgramTree')
}
