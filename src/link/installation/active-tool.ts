import { watch } from 'vue'
import { dispatch } from '@/store'
import { tcps } from './lists'

/** Each installation begins with its default tool: the 3D views show it, and make it the controller's. */
export function followActiveTool() {
  tcps.follow()
  watch(
    () => tcps.value,
    (tools, before) => {
      if (!tools || before) return // who edits the list says which tool is active
      dispatch('data/robotModelCurIns', {
        currentFeature: 'View',
        currentFeaturePose: [0, 0, 0, 0, 0, 0],
        currentTcpOffset: tools.find(({ isDefault }) => isDefault)?.offset ?? [0, 0, 0, 0, 0, 0],
      })
    },
    { flush: 'sync' },
  )
}
