import { computed, shallowReactive, shallowRef, watch } from 'vue'
import { writeLog } from '@/host/log'
import { arraysAlmostEqual } from '@/shared/formats/numbers'
import { NO_OFFSET } from '@/shared/geometry/kinematics'
import { pause, poll } from '@/shared/waiting/pause'
import type { TcpEntry } from '@/shared/wire/installation'
import type { Pose } from '@/shared/wire/robot'
import { state } from '@/store'
import { isProgramRunning } from '@/store/getters'
import { resultText } from '@/texts/sdk-errors'
import { getRobotProxy } from '../sdk/sdk'
import { currentInstallation, onOtherInstallation } from './current'
import { tcps } from './lists'

const ROUNDING = 1e-6 // m and rad
const LOOK_EVERY = 1000 // ms
const REPORTED_WITHIN = 200 // ms, by a pose of the new tool
const NEXT_RUN = 500 // ms in which a program that an input starts over and over is heard to run again

export const isSameTool = (a: Readonly<Pose>, b: Readonly<Pose>) =>
  arraysAlmostEqual(a, b, ROUNDING)

/** The first of these that is there. */
const chosen = shallowRef<(string | undefined)[]>([])
const guard = shallowRef<() => Readonly<Pose> | undefined>()

/** A new name leaves it the same; older boxes give no id. */
const keyOf = ({ id, name }: TcpEntry) => id || name

/**
 * Makes a tool centre point of the installation the active one; without one, the default. Whoever teaches poses keeps
 * his: what asks for another one then is a late answer. One that gets a `newName` may be listed by either.
 */
export function activateTcp(tcp?: TcpEntry, newName?: string) {
  if (!guard.value) chosen.value = tcp ? [keyOf(tcp), newName] : []
}

/** A TCP that is gone leaves its place to the default. */
export const activeTcp = computed(
  () =>
    chosen.value.map((key) => tcps.value?.find((tcp) => keyOf(tcp) === key)).find(Boolean) ??
    tcps.value?.find(({ isDefault }) => isDefault),
)

/** What the arm has whenever no program runs. Not set while that isn't known: then the controller keeps its own. */
export const wantedTool = computed<Readonly<Pose> | undefined>(
  () => guard.value?.() ?? (tcps.value && (activeTcp.value?.offset ?? NO_OFFSET)),
)

/**
 * Who teaches poses must be sure of the tool at any time. One of his own, which `own` gives, comes before the active
 * one. The result ends it.
 */
export function guardTool(own: () => Readonly<Pose> | undefined) {
  guard.value = own
  return () => void (guard.value = undefined)
}

const seen = shallowReactive({ tool: '', refusal: '', ofProgram: undefined as Pose | undefined })

/** The controller works with the wanted tool. `guardTool` keeps this true. */
export const isToolTaken = computed(
  () => !!wantedTool.value && seen.tool === String(wantedTool.value),
)

/** What the arm has instead while a program keeps its own. */
export const toolOfProgram = () => seen.ofProgram

/** Why the controller doesn't take it. Empty also while a program keeps its own. */
export const toolRefusal = () => seen.refusal

/** Gives whether the controller has the tool now. A program keeps its own, also while it is paused. */
async function handOver(tool: Readonly<Pose>, signal: AbortSignal) {
  const config = () => getRobotProxy().getRobotConfig()
  const inForce = await config().getTcpOffset()
  const isActive = isSameTool(tool, inForce)
  signal.throwIfAborted()
  seen.ofProgram = isActive || !isProgramRunning.value ? undefined : inForce
  if (isActive || isProgramRunning.value) return isActive
  const code = await config().setTcpOffset([...tool])
  if (code) throw new Error(resultText(code, 'setTcpOffset'))
  await pause(REPORTED_WITHIN, signal)
  return true
}

async function look(tool: Readonly<Pose>, signal: AbortSignal) {
  const [isTaken, refusal] = await handOver(tool, signal).then(
    (isTaken) => [isTaken, ''] as const,
    (error: Error) => [false, error.message] as const,
  )
  signal.throwIfAborted()
  if (refusal && refusal !== seen.refusal) writeLog(`TCP offset: ${refusal}`, { level: 'WARN' })
  Object.assign(seen, { tool: isTaken ? String(tool) : '', refusal })
  return isTaken
}

/** Hands the wanted tool over when it changes, when the link is back, and when a program has ended. */
export function followActiveTool() {
  tcps.follow()
  onOtherInstallation(() => activateTcp())
  // Its old name may become that of another one.
  watch(activeTcp, (tcp) => {
    if (tcp && keyOf(tcp) === chosen.value[1]) chosen.value = [keyOf(tcp)]
  })
  const box = () => state.ipConnect.backendIP
  watch(box, () => activateTcp()) // each connection begins with the default
  watch(
    [
      () => String(wantedTool.value ?? ''),
      () => state.ipConnect.bothWsRes && currentInstallation.value,
      isProgramRunning,
      guard,
    ],
    ([, isLinked, isRunning, isGuarded], [, , wasRunning], whenOver) => {
      const tool = wantedTool.value
      Object.assign(seen, { tool: '', refusal: '', ofProgram: undefined })
      if (!tool || !isLinked) return
      const turn = new AbortController()
      whenOver(() => turn.abort())
      const isSettled = (isTaken: boolean) => (isTaken || isRunning) && !isGuarded
      pause(wasRunning && !isRunning ? NEXT_RUN : 0, turn.signal)
        .then(() => poll(() => look(tool, turn.signal), LOOK_EVERY, isSettled, turn.signal))
        .catch(() => {})
    },
    { immediate: true },
  )
}
