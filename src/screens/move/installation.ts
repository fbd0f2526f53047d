import { computed, shallowReactive } from 'vue'
import { $service } from '@/link/api/service'
import { installationHomeApi, installationTcpApi, safetyJointLimitsApi } from '@/shared/paths'
import type { TcpEntry } from '@/shared/wire/installation'
import type { Joints, Pose } from '@/shared/wire/robot'
import type { JointLimitSet } from '@/shared/wire/safety'
import { openRequest } from '@/shell/navigation/move'
import { state } from '@/store'

/** What the installation says of the arm, read at each visit. */
const installed = shallowReactive({
  tcp: undefined as TcpEntry | undefined,
  limits: undefined as JointLimitSet | undefined,
  home: undefined as Joints | undefined,
})

export async function readTcp() {
  const all = await $service(installationTcpApi.tcpAll, 'get')
  installed.tcp = all.find(({ isDefault }) => isDefault)
}

export async function readLimits() {
  installed.limits = await $service(safetyJointLimitsApi.getJointLimits, 'get')
  return installed.limits
}

const DEGREE = Math.PI / 180
const USUAL_HOME = [0, -15, 100, 25, 90].map((angle) => angle * DEGREE)

export async function readHome() {
  installed.home = undefined
  const { homeJoints } = await $service(installationHomeApi.getHome, 'get')
  const { robotDof } = state.data
  const usual = Array.from({ length: robotDof }, (_, joint) => USUAL_HOME[joint] ?? 0)
  installed.home = homeJoints?.length === robotDof ? homeJoints : usual
}

/** Not set until it is known. */
export const home = computed(() => installed.home)

/** A request can bring a tool centre point of its own. */
export const tcpName = computed(() => openRequest.value?.curTcpName || installed.tcp?.name || 'TCP')
export const tcpOffset = computed<Pose>(() => {
  const own = openRequest.value?.targetTCPOffset
  return own?.length ? own : (installed.tcp?.offset ?? [])
})
export const defaultTcpOffset = computed<Pose>(() => installed.tcp?.offset ?? [0, 0, 0, 0, 0, 0])

const USUAL_LIMIT = 175 * DEGREE

/** How far each joint may go in a safety mode, and how far it could. */
export const limitsOf = (limits: JointLimitSet, isReduced: boolean) =>
  isReduced
    ? { min: limits.reducedMin, max: limits.reducedMax }
    : { min: limits.normalMin, max: limits.normalMax }

export const jointRanges = computed(() => {
  const { limits } = installed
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
