import { shallowRef, watch } from 'vue'
import { writeLog } from '@/host/log'
import { useScope } from '@/kit/scope'
import { arraysAlmostEqual } from '@/shared/formats/numbers'
import { Handled } from '@/shared/waiting/handled'
import { ended, pause } from '@/shared/waiting/pause'
import type { Joints } from '@/shared/wire/robot'
import { state } from '@/store'
import { isSafetyNormal } from '@/store/getters'
import { beforeLeaving } from '../connection/before-leaving'
import { currentArm, unlessAborted } from '../connection/connection'
import { whileHeard } from '../sdk/heard'
import { getRobotProxy } from '../sdk/sdk'
import { canArmMove, takeOverFromProgram } from './may-move'
import { moveNow, type MoveOrder } from './move-orders'
import { stopForSure } from './stop-moving'

const IGNORED = 13 // the controller's answer when there is nothing to move
const LOOK_EVERY = 50 // ms
const IDLE_LOOKS = 12 // at an arm that stands elsewhere: a move takes a moment to begin

/** In rad/s² and rad/s. */
export interface JointPace {
  acceleration: number
  speed: number
}

export interface Run {
  /** Ends with the run: give it to each pause. */
  readonly signal: AbortSignal
  /** Until the joints have settled there. False: they stood there already. */
  goTo(joints: Joints, pace: JointPace): Promise<boolean>
}

/**
 * `notReady`: it never began. `stopped`: by the operator. `left`: its screen has gone or is hidden. `robot`: a lock, the
 * arm's state or `mayGoOn`. `link`: one was lost, or silent before the first move. `move`: one was refused, or ended elsewhere.
 */
export type Interruption = 'notReady' | 'stopped' | 'left' | 'robot' | 'link' | 'move'

export type RunOutcome<Result> = { end: 'done'; result: Result } | { end: Interruption }

interface RunConditions {
  /** The page's lock. */
  isLocked(): boolean
  /** What else must hold from start to end. */
  mayGoOn?(): boolean
}

const areLinksUp = () => state.ipConnect.backendWsRes && state.ipConnect.controlWsRes
/** In any other safety mode, such as Recovery, only a held button may move the arm. */
const canMoveAlone = () => canArmMove() && isSafetyNormal.value

/** Of the one run that is under way. Gives whether the arm stands. */
let interruptRun: ((why: Interruption) => Promise<boolean>) | undefined
beforeLeaving(() => interruptRun?.('left'))

/**
 * Lets the arm move with no finger on a button. However a run ends, the stop leaves at once and no move follows it.
 * Call it in `setup`.
 */
export function useUnattendedRun({ isLocked, mayGoOn = () => true }: RunConditions) {
  const isRunning = shallowRef(false)
  const end = (why: Interruption) => void (isRunning.value && interruptRun?.(why))

  function obstacle(): Interruption | undefined {
    if (!areLinksUp()) return 'link'
    return isLocked() || !canMoveAlone() || !mayGoOn() ? 'robot' : undefined
  }

  let isShown = false
  useScope().own(() => {
    const shown = new AbortController()
    const leave = () => end('left')
    isShown = true
    globalThis.addEventListener?.('pagehide', leave, shown)
    globalThis.document?.addEventListener('visibilitychange', leave, shown)
    return () => {
      isShown = false
      leave()
      shown.abort()
    }
  })

  /** What `work` throws is passed on, once the arm was stopped. */
  async function start<Result>(work: (run: Run) => Promise<Result>): Promise<RunOutcome<Result>> {
    if (interruptRun || !isShown || obstacle()) return { end: 'notReady' }
    const { run, interrupt, outcome } = beginRun()
    const watching = [
      watch(obstacle, (why) => why && interrupt(why), { flush: 'sync' }),
      watch(
        () => state.data.runStatusNow,
        (now) => now === 'Running' && interrupt('robot'),
        { flush: 'sync' },
      ),
    ]
    interruptRun = interrupt
    isRunning.value = true
    try {
      if (!(await takeOverFromProgram('A measuring run begins.'))) void interrupt('notReady')
      run.signal.throwIfAborted()
      return { end: 'done', result: await unlessAborted(run, work(run)) }
    } catch (error) {
      if (run.signal.aborted) return await outcome()
      await interrupt('move')
      throw error
    } finally {
      for (const stop of watching) stop()
      interruptRun = undefined
      isRunning.value = false
    }
  }

  return {
    /** Whether the run goes on, or its arm is still being stopped. */
    get isRunning() {
      return isRunning.value
    },
    start,
    stop: () => end('stopped'),
  }
}

function beginRun() {
  const [life, stay] = [new AbortController(), new AbortController()]
  const { signal } = life
  const connection = currentArm()
  let underWay: MoveOrder | undefined
  let ending: { why: Interruption; stands: Promise<boolean> } | undefined

  function interrupt(why: Interruption) {
    ending ??= { why, stands: underWay ? stopForSure(underWay, connection) : Promise.resolve(true) }
    life.abort(new Handled(`The run has ended: ${ending.why}`))
    return ending.stands
  }
  // Or the arm would begin to move long after the tap. A later gap must not spoil the measurement.
  const isOver = ended(AbortSignal.any([signal, stay.signal]))
  void whileHeard(isOver, Infinity).then((isSo) => isSo || interrupt('link'))

  async function move(joints: Joints, { acceleration, speed }: JointPace) {
    if (await isAt(joints)) return false
    signal.throwIfAborted()
    underWay = { command: 'moveJoint', args: [joints, acceleration, speed, 0, 0] }
    stay.abort()
    const code = await moveNow(underWay)
    writeLog(`rpc_moveJoint(${underWay.args.join(', ')}) => ${code}`)
    if (code && Math.abs(code) !== IGNORED) throw new Error(`Refused with ${code}`)
    await untilSettled(joints, signal)
    underWay = undefined
    return true
  }

  async function goTo(joints: Joints, pace: JointPace) {
    const hasMoved = await move(joints, pace).catch((error) => {
      if (!signal.aborted) writeLog(`rpc_moveJoint failed. error: ${error}`, { level: 'ERROR' })
      void interrupt('move')
      return false
    })
    signal.throwIfAborted()
    return hasMoved
  }

  /** Once the arm stands, or can't be told to. */
  async function outcome() {
    await ending!.stands
    return { end: ending!.why }
  }
  return { run: { signal, goTo }, interrupt, outcome }
}

const isAt = async (joints: Joints) =>
  arraysAlmostEqual(await getRobotProxy().getRobotState().getJointPositions(), joints)

const stands = async () =>
  (await getRobotProxy().getMotionControl().getExecId()) === -1 &&
  getRobotProxy().getRobotState().isSteady()

/** A motion ends at a protective stop too: only where it has ended tells an arrival. */
async function untilSettled(joints: Joints, signal: AbortSignal) {
  for (let idle = 0; idle < IDLE_LOOKS;) {
    await pause(LOOK_EVERY, signal)
    if (!(await stands())) idle = 0
    else if (await isAt(joints)) return
    else idle++
  }
  throw new Error('The arm stands elsewhere')
}
