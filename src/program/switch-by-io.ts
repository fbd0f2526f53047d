import { writeLog } from '@/host/log'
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

const PATIENCE = 180_000 // ms

/** An input has chosen another program: the backend opens it, and the page shows it. */
export async function switchByIo(fileRelativePath: string) {
  writeLog('Received the message from robot msg, and the code is 15.')
  const path = `${fileRelativePath.replaceAll('\\', '/')}.pro`
  const { proFileLoading, relativePathProgramName } = state.data
  const isTree = backendSupportProgramTree.value
  const open = isTree ? state.newProgramTree.programRelativePath : relativePathProgramName
  if (proFileLoading || path === open.replaceAll('\\', '/')) return

  const request = { fileRelativePath }
  if (isTree) {
    stopProgram('file changed.')
    const load = $service(programTreeApi.ioSwitchProgram, 'post', request, { timeout: PATIENCE })
    showTree(await mayReplaceInstallation(load))
    emit('listenerGetProgramTree')
  } else if (has.programSwitchByIo) {
    const load = $service(fileApi.ioSwitchProgram, 'post', request)
    const { status, data } = await mayReplaceInstallation(load)
    if (status !== 1 || !data) return
    programLoadStore(data)
    renewVariables()
  }
}
