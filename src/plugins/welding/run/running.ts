import { onScopeDispose, shallowRef, watch } from 'vue'
import { state } from '@/store'
import { on } from '@/store/bus'
import { viewSeam } from '../job/current'
import { openedJob } from '../job/job'

/** Empty: none runs. A pause leaves both as they are. */
export const runningSeamName = shallowRef('')
/** The node's place within the running seam; -1: none. */
export const runningNodeIndex = shallowRef(-1)

/** The controller sends the UTF-8 of a name in Base64. Empty if it can't be read. */
function decodeName(base64 = '') {
  try {
    const bytes = Uint8Array.from(atob(base64), (letter) => letter.charCodeAt(0))
    return new TextDecoder('utf-8', { fatal: true }).decode(bytes)
  } catch {
    return ''
  }
}

function point(seamName: string) {
  runningSeamName.value = seamName
  runningNodeIndex.value = -1
  viewSeam(seamName)
}

/** Points at the seam and the node that are being welded. */
export function followRun() {
  watch(
    () => state.data.runStatusNow,
    (status) => status === 'Stopped' && point(''),
    { immediate: true },
  )
  watch(openedJob, () => viewSeam(runningSeamName.value)) // after a reload the run is heard of first
  onScopeDispose(on('welding_runningSeam', ([, name]) => point(decodeName(name))))
  onScopeDispose(
    on('welding_runLineNumber', ({ args: [, line] }) => {
      runningNodeIndex.value = (parseInt(line, 10) || 0) - 1
    }),
  )
}
