import { onScopeDispose, shallowReactive, watch } from 'vue'
import { currentArm, inBackground } from '@/link/connection/connection'
import { $service } from '@/link/api/service'
import { awaited } from '@/program/turns'
import { weldingReferencePointApi as api } from '@/shared/paths/welding'
import { queue } from '@/shared/waiting/queue'
import { state } from '@/store'
import { on } from '@/store/bus'
import { isProgramRunning } from '@/store/getters'
import { seams } from '../job/job'
import { logWelding } from '../job/log'
import type { WeldSeamNode } from '../seams/stored'

// After a stop within a seam, the next run can begin a little before the place where the arc went out.

const FIRST_DISTANCE = 0.0001 // m
const ZEROS = [0, 0, 0, 0, 0, 0]

/** Switch and distance are what the box has taken. Only a stop within a seam unlocks them. */
export const retract = shallowReactive({ isLocked: true, isOn: false, distance: FIRST_DISTANCE })

let stoppedAt = { tcp_pose: ZEROS, q: ZEROS }
let lines = { line_number: 0, previous_line_number: 0 }
/** Ends with the connection on which all this was heard. */
let heardOn: AbortSignal | undefined

const inTurn = queue()

/** Play waits for it: a run must begin where the switch says. */
function send(rebound: boolean, distance: number) {
  const body = { ...lines, ...stoppedAt, rebound, rebound_distance: distance }
  const connection = currentArm()
  const work = inTurn(async () => {
    if (await $service(api.sendStopParameters, 'post', body, connection))
      Object.assign(retract, { isOn: rebound, distance })
  })
  inBackground(awaited(work))
}

export const resetRetract = () => send(false, FIRST_DISTANCE)

export function retractBy(distance: number) {
  if (!retract.isLocked) send(true, distance) // its keypad may have been open when the lock came
}

export function switchRetract(isOn: boolean) {
  logWelding(`启用/暂停回退: ${isOn}`)
  if (isOn) retractBy(retract.distance)
  else resetRetract()
}

function startOver(isLocked = true) {
  retract.isLocked = isLocked
  resetRetract()
}

/** "{pose}|{joints}" */
function noteStop([, place]: string[]) {
  if (!place) return
  const [tcp_pose, q = ZEROS] = place
    .split('|')
    .map((list) => list.replace(/[{}]/g, '').split(',').map(Number))
  stoppedAt = { tcp_pose, q }
}

/** Below 0 no line runs: after a stop the last ones still count. */
function noteLine(line: number) {
  if (line >= 0 && line !== lines.line_number)
    lines = { line_number: line, previous_line_number: lines.line_number }
}

const passesOf = ({ multi_channel }: WeldSeamNode) => multi_channel?.layers_parameter

/** The craft of a pass counts as well. */
const usesCraft = (node: WeldSeamNode, name: string) =>
  [node, ...(passesOf(node)?.channel_parameter ?? [])].some(
    ({ craft_param }) => craft_param?.name === name,
  )

function lockIfAny(isConcerned: (node: WeldSeamNode) => boolean) {
  if (seams.value.some(({ nodes }) => nodes.some(isConcerned))) startOver()
}

export function serveRetract() {
  watch(() => state.data.runLineNumberNow, noteLine, { immediate: true })
  watch(
    () => state.data.refreshTree, // another job would begin at this one's stop
    () => startOver(),
    { flush: 'sync' },
  )
  // The run has used it up.
  watch(isProgramRunning, (runs) => !runs && retract.isLocked && retract.isOn && resetRetract())
  const listeners = [
    on('welding_updatePose', noteStop),
    on('welding_updateRebound', ([, isLocked]) => isLocked && startOver(isLocked !== 'false')),
    on('welding_runningSeam', () => (retract.isLocked = true)),
    on('welding_disableRollback', () => startOver()),
    on('welding_editWeldParam', (name) => lockIfAny((node) => usesCraft(node, name))),
    on('welding_editMpParam', (name) => lockIfAny((node) => passesOf(node)?.name === name)),
  ]
  for (const stop of listeners) onScopeDispose(stop)

  // The box may still hold what an earlier page has set. A link that was lost for a moment costs nothing.
  if (heardOn && !heardOn.aborted) return
  heardOn = currentArm().signal
  retract.isOn = false
  startOver()
}
