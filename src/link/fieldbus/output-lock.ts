import { computed } from 'vue'
import type { IoChannel, IoKind } from '@/shared/wire/io'
import type { IoViewEntry } from '@/shared/wire/pickers'
import { state } from '@/store'
import { isModeUnknown, isProgramRunning } from '@/store/getters'
import { signals } from '../installation/lists'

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

/**
 * Whether the operator may set the output that `isMeant`, by what the I/O setup says of it. None may, while that isn't
 * known; one that the setup doesn't list is free. Call it in `setup`.
 */
export function useOutputLocks() {
  signals.use()
  return (isMeant: (output: IoViewEntry) => boolean) =>
    isOutputLocked({}) ||
    !signals.value ||
    signals.value.output.some((output) => isMeant(output) && isOutputLocked(output))
}

/** A configurable output that has a function belongs to it. */
export const isChannelLocked = (kind: IoKind, channel: IoChannel, situation = now()) =>
  isOutputLocked(channel, situation) ||
  (kind === 'safetyOutput' && !!(channel.safety_action || channel.action))
