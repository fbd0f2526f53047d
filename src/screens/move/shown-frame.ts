import { watch } from 'vue'
import { useScope } from '@/kit/scope'
import { dispatch } from '@/store'
import { featurePose, frameName } from './frames'
import { defaultTcpOffset, tcpOffset } from './installation'

const share = (offset: readonly number[]) =>
  dispatch('data/robotModelCurIns', {
    currentFeature: frameName.value,
    currentFeaturePose: featurePose.value,
    currentTcpOffset: [...offset],
  })

/** Other screens find the frame and the tool chosen here, but never the tool of a single request. */
export function useShownFrame() {
  useScope().own(() => {
    const stop = watch([frameName, featurePose, tcpOffset], () => share(tcpOffset.value), {
      immediate: true,
    })
    return () => {
      stop()
      share(defaultTcpOffset.value)
    }
  })
}
