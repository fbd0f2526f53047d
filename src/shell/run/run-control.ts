import { shallowRef, watch } from 'vue'
import { writeLog } from '@/host/log'
import { useJustCome } from '@/kit/just-come'
import { beginAction, type Action } from '@/link/actions'
import { getRobotProxy } from '@/link/sdk/sdk'
import { resumeProgram, startScript, stepProgram } from '@/link/motion/run-program'
import { askPlace } from '@/link/motion/place'
import { solved } from '@/link/motion/solve'
import { pauseProgram } from '@/link/motion/stop-program'
import { program } from '@/program/session'
import { reportStatus } from '@/program/status'
import type { RuntimeState } from '@/shared/robot/constants'
import type { MovePageRequest } from '@/shared/robot/move-request'
import { arraysAlmostEqual, DEGREE } from '@/shared/formats/numbers'
import { Handled } from '@/shared/waiting/handled'
import { dispatch, state } from '@/store'
import { emit, on } from '@/store/bus'
import { has } from '@/store/has'
import { commandFor, type RunCommand } from './checks'
import { driveTo } from './drive-to'
import { isComplete, isSafe, mayCommand, mayGo } from './may-run'
import { callOff, giveStart, isStarting, isStartOver, noteRunState } from './start'

declare global {
  interface BusEvents {
    // What other screens ask for. The Move screen does when the arm stands where it must.
    runProgram: undefined
    runStartUpScript: undefined
    resumeProgram: undefined
    stopProgram: undefined
  }
}

let stops = new AbortController()

/** Ends when Stop is next pressed. */
export const nextStop = () => stops.signal

/** What the operator has tapped to let a program run, while it is prepared. */
const asked = shallowRef<Action>()

/** A run was asked for, and is not reported yet. */
export const isRunBeginning = () => !!asked.value || isStarting()

const beginRun = <Result>(work: (action: Action) => Promise<Result>) =>
  beginAction((action) => {
    const forget = () => void (asked.value === action && (asked.value = undefined))
    asked.value = action
    action.signal.addEventListener('abort', forget)
    return work(action).finally(forget)
  })

/** Runs the program from its beginning, once the arm stands where it starts. */
async function playFromBeginning(action: Action) {
  if (!mayCommand()) return
  emit('InsRecordRunstop')
  dispatch('data/isPlayFromSelection', false)
  const point = await program().startPoint()
  if (point) await driveTo(action, { ...point, targetTCPOffset: [], purpose: 'runProgram' })
  else await run(action)
}

/** Somebody else may have started a program meanwhile: it isn't begun anew. */
async function mayStart({ signal }: Action) {
  if (signal.aborted || !isStartOver()) return false
  return (await mayGo()) && !signal.aborted && !!commandFor(state.data.runStatusNow, 'Play')
}

async function run(action: Action) {
  if (await mayStart(action)) await program().run((order) => letRun(action, order))
}

/** The last word before a program runs. */
async function letRun(action: Action, order: () => Promise<unknown>) {
  if (!(await mayStart(action))) return
  action.done()
  asked.value = undefined // else a start that was called off would look as if it went on
  await giveStart(order)
}

/** The control box has told what to run first. */
const runStartUpScript = (action: Action) =>
  letRun(action, async () => {
    dispatch('data/isTempProgram', false)
    reportStatus('stop-to-run')
    await startScript(state.data.startUpScript)
  })

export const play = () => beginRun(playFromBeginning)

/** Goes on with the paused program, if its arm stands where it was paused; otherwise that is driven back first. */
const goOn = (order: () => Promise<boolean>, purpose?: MovePageRequest['purpose']) =>
  beginRun(async (action) => {
    if (state.data.runStatusNow !== 'Paused' || !mayCommand()) return
    emit('InsRecordRunstop')
    const motion = getRobotProxy().getMotionControl()
    const [pausedAt, { joints }] = await Promise.all([
      solved('getPauseJointPositions', () => motion.getPauseJointPositions()),
      askPlace(),
    ])
    if (!pausedAt) return // it stays paused
    if (arraysAlmostEqual(pausedAt, joints, DEGREE)) return goOnHere(action, order)
    await driveTo(action, { targetPose: [], targetJointPositions: pausedAt, purpose })
  })

/** Gives whether it goes on. */
async function goOnHere({ signal, done }: Action, order: () => Promise<boolean>) {
  const isPaused = () => !signal.aborted && state.data.runStatusNow === 'Paused'
  if (!isPaused() || !(await mayGo()) || !isPaused()) return false
  done()
  return order()
}

export const resume = () => goOn(resumeProgram, 'resumeProgram')

/** The arm stands where the program was paused. */
export const resumeInPlace = () => beginRun((action) => goOnHere(action, resumeProgram))

/** Up to the next node. */
export const step = async () => has.programStep && isSafe() && goOn(stepProgram)

export function stop() {
  const { runStatusNow } = state.data
  void callOff('Stop was pressed.')
  stops.abort(new Handled('Stop was pressed'))
  stops = new AbortController()
  reportStatus(runStatusNow === 'Paused' ? 'pause-to-stop' : 'run-to-stop')
}

const commands: Record<RunCommand, () => unknown> = {
  Play: () => beginRun(async (action) => (await isComplete()) && playFromBeginning(action)),
  Pause: () => pauseProgram(),
  Resume: resume,
}

/** An order by name, as a host gives it. */
export function runCommandByName(name?: string) {
  if (name === 'Stop') return stop()
  if (name === 'Step') return step()
  const command = commandFor(state.data.runStatusNow, name)
  const { onRefused } = justPaused.value
  if (onRefused && command === 'Resume' && name !== command) return onRefused() // it may have meant "Pause"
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

/** Who wants to pause must not set it off again, as it has paused by itself or late, nor by tapping on and on. */
export const justPaused = useJustCome(() => mainCommand.value === 'Resume', 1000, {
  untilRest: true,
})

function followRun(now: RuntimeState, before?: RuntimeState) {
  writeLog(`Program: ${before} -> ${now}`, { module: 'SIDEBAR' })
  noteRunState(now)
  mainCommand.value = mains[now] ?? mainCommand.value
  if (now !== 'Stopped' && now !== 'Aborting') return
  dispatch('data/runLineNumberListObj', {})
  dispatch('data/explLineNumberListObj', {})
}

export function serveRuns() {
  watch(() => state.data.runStatusNow, followRun, { immediate: true })
  on('runProgram', () => beginRun(run))
  on('runStartUpScript', () => beginRun(runStartUpScript))
  on('resumeProgram', resumeInPlace)
  on('stopProgram', stop)
}
