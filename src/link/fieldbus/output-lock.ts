import { computed } from 'vue'
import type { IoChannel, IoKind } from '@/shared/wire/io'
import { state } from '@/store'
import { isModeUnknown, isProgramRunning } from '@/store/getters'

export interface Situation {
  notManualMode: boolean
  /** No output at all may be set. */
  outputDisabled: boolean
}

export const notManualMode = computed(() => {
  const { isAuto, isLinkMode, isLocalMode } = state.data
  return isAuto || isLinkMode || isLocalMode || isModeUnknown.value
})

export const outputDisabled = computed(
  () => !!state.data.uniqueFunction.runningDisableIoTrigger && isProgramRunning.value,
)

const now = (): Situation => ({
  notManualMode: notManualMode.value,
  outputDisabled: outputDisabled.value,
})

/** What holds for every output, on a pin or on a bus. */
export const isOutputLocked = (
  { enableStatus = 0 }: { enableStatus?: number },
  situation = now(),
) =>
  enableStatus >= 2 || (enableStatus === 1 && situation.notManualMode) || situation.outputDisabled

/** A configurable output that has a function belongs to it. */
export const isChannelLocked = (kind: IoKind, channel: IoChannel, situation = now()) =>
  isOutputLocked(channel, situation) ||
  (kind === 'safetyOutput' && !!(channel.safety_action || channel.action))
