import { shallowRef, watch } from 'vue'
import { writeLog } from '@/host/log'
import { currentConnection } from '@/link/connection/connection'
import { getRobotProxy } from '@/link/sdk/sdk'
import { resumeProgram, startScript, stepProgram } from '@/link/motion/run-program'
import { solved } from '@/link/motion/solve'
import { pauseProgram, stopProgram } from '@/link/motion/stop-program'
import { program } from '@/program/session'
import { reportStatus } from '@/program/status'
import type { RuntimeState } from '@/shared/robot/constants'
import { arraysAlmostEqual, DEGREE } from '@/shared/formats/numbers'
import { Handled } from '@/shared/waiting/handled'
import { dispatch, state } from '@/store'
import { emit, on } from '@/store/bus'
import { has } from '@/store/has'
import { commandFor, type RunCommand } from './checks'
import { driveTo } from './drive-to'
import { mayGo } from './may-go'
import { isComplete, isSafe, mayCommand } from './may-run'

declare global {
  interface BusEvents {
    // What other screens ask for. The Move screen does when the arm stands where it must.
    runProgram: undefined
    runStartUpScript: undefined
    resumeProgram: undefined
    stopProgram: undefined
  }
}

const BEGINS_WITHIN = 3000 // ms

let stops = new AbortController()

/** Ends when Stop is next pressed. A start that is still being prepared holds it. */
export const nextStop = () => stops.signal

const untilCalledOff = () => AbortSignal.any([currentConnection().signal, nextStop()])
/** Somebody else may have started the program meanwhile: it isn't begun anew. */
const mayStart = async (calledOff: AbortSignal) =>
  !calledOff.aborted &&
  (await mayGo()) &&
  !calledOff.aborted &&
  !!commandFor(state.data.runStatusNow, 'Play')

/** The script has gone out, and the controller has yet to report that it runs. It may have refused it. */
let sent: { at: number; stop: AbortSignal } | undefined
const noteSent = () => (sent = { at: performance.now(), stop: nextStop() })
const isOnItsWay = () => !!sent && performance.now() - sent.at < BEGINS_WITHIN

/** Runs the program from its beginning, once the arm stands where it starts. */
export async function playFromBeginning(calledOff = untilCalledOff()) {
  if (calledOff.aborted || !mayCommand()) return
  emit('InsRecordRunstop')
  dispatch('data/isPlayFromSelection', false)
  const point = await program().startPoint()
  if (calledOff.aborted) return
  if (point) await driveTo({ ...point, targetTCPOffset: [], purpose: 'runProgram' })
  else await run()
}

let isPreparing = false

/** A second Play while the box prepares the run would start it twice. */
async function run() {
  if (isPreparing) return
  isPreparing = true
  const signal = untilCalledOff()
  const lastWord = async () => {
    if (!(await mayStart(signal))) return false
    noteSent()
    return true
  }
  try {
    if (await mayStart(signal)) await program().run(lastWord)
  } finally {
    isPreparing = false
  }
}

/** A run was asked for, and is not reported yet. */
export const isRunBeginning = () => isPreparing || isOnItsWay()

/** The control box has told what to run first. */
async function runStartUpScript() {
  if (!(await mayStart(untilCalledOff()))) return
  noteSent()
  dispatch('data/isTempProgram', false)
  reportStatus('stop-to-run')
  void startScript(state.data.startUpScript)
}

export const pause = () => void pauseProgram()

/** From where the program was paused: an arm that was moved away is driven back first. */
export async function resume() {
  if (!mayCommand()) return
  const calledOff = untilCalledOff()
  emit('InsRecordRunstop')
  const motion = getRobotProxy().getMotionControl()
  const pausedAt = await solved('getPauseJointPositions', () => motion.getPauseJointPositions())
  if (!pausedAt || calledOff.aborted) return // it stays paused
  if (arraysAlmostEqual(pausedAt, state.data.CURRENT_JOINT_POSITIONS, DEGREE))
    return resumeInPlace()
  await driveTo({ targetPose: [], targetJointPositions: pausedAt, purpose: 'resumeProgram' })
}

/** The arm stands where the program was paused. */
export async function resumeInPlace() {
  if (state.data.runStatusNow !== 'Paused' || !(await mayGo())) return
  void resumeProgram()
}

/** Up to the next node. */
export async function step() {
  if (!has.programStep || !isSafe() || state.data.runStatusNow !== 'Paused') return
  if (await mayGo()) void stepProgram()
}

export function stop() {
  const { runStatusNow } = state.data
  void stopProgram('Stop was pressed.', { mayHaveBegun: !!sent }) // first of all
  stops.abort(new Handled('Stop was pressed'))
  stops = new AbortController()
  reportStatus(runStatusNow === 'Paused' ? 'pause-to-stop' : 'run-to-stop')
}

const commands: Record<RunCommand, () => unknown> = {
  async Play() {
    const calledOff = untilCalledOff()
    if (await isComplete()) await playFromBeginning(calledOff)
  },
  Pause: pause,
  Resume: resume,
}

/** An order by name, as a host gives it. */
export function runCommandByName(name?: string) {
  if (name === 'Stop') return stop()
  if (name === 'Step') return step()
  const command = commandFor(state.data.runStatusNow, name)
  if (command) void commands[command]()
}

const mains: Partial<Record<RuntimeState, RunCommand>> = {
  Running: 'Pause',
  Paused: 'Resume',
  Stopping: 'Play',
  Stopped: 'Play',
}

/** The main button's order. It stays what it was while the program is between two states. */
export const mainCommand = shallowRef<RunCommand>('Play')

function followRun(now: RuntimeState, before?: RuntimeState) {
  writeLog(`Program: ${before} -> ${now}`, { module: 'SIDEBAR' })
  if (now === 'Running' && isOnItsWay() && sent!.stop.aborted)
    void stopProgram('Stop has overtaken the start.') // they go by different links
  if (now !== 'Stopped' && now !== 'Stopping') sent = undefined // else the run before has ended
  mainCommand.value = mains[now] ?? mainCommand.value
  if (now === 'Running') dispatch('data/cacheRunNodes', state.data.cacheNodes)
  if (now !== 'Stopped' && now !== 'Aborting') return
  dispatch('data/runLineNumberListObj', {})
  dispatch('data/explLineNumberListObj', {})
}

export function serveRuns() {
  watch(() => state.data.runStatusNow, followRun, { immediate: true })
  on('runProgram', run)
  on('runStartUpScript', runStartUpScript)
  on('resumeProgram', resumeInPlace)
  on('stopProgram', stop)
}
