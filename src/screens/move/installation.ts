import { computed } from 'vue'
import { useScope } from '@/kit/scope'
import { $service } from '@/link/api/service'
import {
  activateTcp,
  activeTcp,
  guardTool,
  isSameTool,
  toolOfProgram,
} from '@/link/installation/active-tool'
import { jointLimits, limitsOf } from '@/link/installation/joint-limits'
import { features, tcps } from '@/link/installation/lists'
import { sharedValue } from '@/link/installation/shared-value'
import { DEGREE } from '@/shared/formats/numbers'
import { installationHomeApi } from '@/shared/paths'
import type { Joints } from '@/shared/wire/robot'
import { openRequest } from '@/shell/navigation/move'
import { state } from '@/store'

const homePosition = sharedValue((options) =>
  $service(installationHomeApi.getHome, 'get', undefined, options),
)

/** What the installation says of the arm is read at each visit. */
export function useInstallation() {
  for (const shared of [tcps, features, jointLimits, homePosition]) shared.use()
}

const USUAL_HOME = [0, -15, 100, 25, 90].map((angle) => angle * DEGREE)

/** The home position. Not set until it is known, nor when it is one for another kind of arm. */
export const home = computed<Joints | undefined>(() => {
  if (!homePosition.value || homePosition.loading) return undefined
  const { homeJoints } = homePosition.value
  const { robotDof } = state.data
  if (!homeJoints?.length)
    return Array.from({ length: robotDof }, (_, joint) => USUAL_HOME[joint] ?? 0)
  return homeJoints.length === robotDof ? homeJoints : undefined
})

/** Each visit begins with the default tool, and a request can bring one of its own. */
export function useTool() {
  useScope().own(() => {
    activateTcp()
    return guardTool(() => {
      const own = openRequest.value?.targetTCPOffset
      return own?.length ? own : undefined
    })
  })
}

/** The name of the arm's tool. A paused program may have one that the installation doesn't know. */
export const tcpName = computed(() => {
  const own = toolOfProgram()
  if (own) return tcps.value?.find(({ offset }) => isSameTool(offset, own))?.name ?? '--'
  return openRequest.value?.curTcpName || activeTcp.value?.name || 'TCP'
})

const USUAL_LIMIT = 175 * DEGREE

/** How far each joint may go now, and how far it could. */
export const jointRanges = computed(() => {
  const limits = jointLimits.value
  const now = limits && limitsOf(limits, state.data.safetyModeTypeNow === 'ReducedMode')
  return Array.from({ length: state.data.robotDof }, (_, joint) => ({
    range: {
      min: now?.min[joint] ?? -USUAL_LIMIT,
      max: now?.max[joint] ?? USUAL_LIMIT,
    },
    reach: {
      min: limits?.jointMinPositions[joint] ?? -USUAL_LIMIT,
      max: limits?.jointMaxPositions[joint] ?? USUAL_LIMIT,
    },
  }))
})
