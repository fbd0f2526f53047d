import { writeLog } from '@/host/log'
import { currentConnection } from '@/link/connection/connection'
import { programLoadStore } from '@/link/connection/document'
import { renewVariables } from '@/link/connection/variables'
import { $service } from '@/link/api/service'
import { mayReplaceInstallation } from '@/link/installation/current'
import { stopProgram } from '@/link/motion/stop-program'
import { fileApi, programTreeApi } from '@/shared/paths'
import { state } from '@/store'
import { emit } from '@/store/bus'
import { backendSupportProgramTree } from '@/store/getters'
import { has } from '@/store/has'
import { showTree } from './open-tree'
import { inOrder } from './turns'
import { askWhatIsOpen, replacing } from './what-is-open'

const PATIENCE = 180_000 // ms

/** An input has chosen another program: the backend opens it, and the page shows it. */
export async function switchByIo(fileRelativePath: string) {
  writeLog('Received the message from robot msg, and the code is 15.')
  if (state.data.proFileLoading) return askWhatIsOpen()
  const path = `${fileRelativePath.replaceAll('\\', '/')}.pro`
  const isTree = backendSupportProgramTree.value
  const { signal } = currentConnection()
  // What is on its way to the box must not meet the next program's things. Save and Play wait for the switch.
  await inOrder(async () => {
    // Only now: the input may have come back to a program whose successor was still being opened.
    const { programRelativePath } = state.newProgramTree
    const open = isTree ? programRelativePath : state.data.relativePathProgramName
    if (path === open.replaceAll('\\', '/')) return
    if (isTree) await switchTree(fileRelativePath, signal)
    else if (has.programSwitchByIo) await switchDocument(fileRelativePath, signal)
  })
}

async function switchTree(fileRelativePath: string, signal: AbortSignal) {
  stopProgram('file changed.')
  const options = { timeout: PATIENCE, signal }
  const load = $service(programTreeApi.ioSwitchProgram, 'post', { fileRelativePath }, options)
  showTree(await mayReplaceInstallation(replacing(load)))
  emit('listenerGetProgramTree')
}

async function switchDocument(fileRelativePath: string, signal: AbortSignal) {
  const load = $service(fileApi.ioSwitchProgram, 'post', { fileRelativePath }, { signal })
  const { status, data } = await mayReplaceInstallation(replacing(load))
  if (status !== 1 || !data) return
  programLoadStore(data)
  renewVariables()
}
