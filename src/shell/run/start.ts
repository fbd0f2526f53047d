import { shallowReactive, shallowRef } from 'vue'
import { toast } from '@/kit/toast'
import { endAction } from '@/link/actions'
import { isSettled } from '@/link/api/ask-backend'
import { beforeLeaving } from '@/link/connection/before-leaving'
import { currentArm } from '@/link/connection/connection'
import { stopProgram } from '@/link/motion/stop-program'
import { whileHeard } from '@/link/sdk/heard'
import { WAITS } from '@/link/waits'
import type { RuntimeState } from '@/shared/robot/constants'
import { inTime, pause } from '@/shared/waiting/pause'
import { t } from '@/texts'

// A program was told to run, and the controller hasn't reported it yet.

interface Start {
  /** Of the control box. */
  address: string
  /** It is stopped if it takes effect all the same. */
  isCalledOff: boolean
  /** Whether it can't take effect any more, unless it was reported by then. */
  isOver: Promise<boolean>
}

const started = shallowRef<Start>()

/** What another control box was told is no reason to stop a program here. */
const startHere = () =>
  started.value?.address === currentArm().address ? started.value : undefined

/** Whether a start is under way that nobody has called off. */
export const isStarting = () => startHere()?.isCalledOff === false

const tellLate = () =>
  toast(
    t('The control box has not answered. The robot may move until the program is stopped.'),
    'warning',
    10_000,
  )

/** Whether another start may be given. One that was called off may still take effect, and is stopped then. */
export function isStartOver() {
  const before = startHere()
  if (before?.isCalledOff) tellLate()
  return !before
}

/** Lets a program run, and gives what came of the order. */
export async function giveStart(order: () => Promise<unknown>) {
  const { address } = currentArm()
  const answer = order()
  const isOver = answer.then(() => true, isSettled)
  const start: Start = shallowReactive({ address, isCalledOff: false, isOver })
  started.value = start
  void follow(start, answer)
  await answer
}

/** A start that is late is called off. It is forgotten once it can't take effect any more. */
async function follow(start: Start, answer: Promise<unknown>) {
  const outcome = answer.then(
    () => 'done',
    () => 'failed',
  )
  // An order to the controller is called off by itself, in the same moment.
  const isAnswered = (await whileHeard(outcome, WAITS.start)) ?? (await inTime(200, outcome))
  if (!isAnswered && started.value === start && !start.isCalledOff) {
    void callOff('The control box has not answered to the start.')
    tellLate()
  }
  const hasFailed = (await outcome) === 'failed'
  if (!hasFailed || start.isCalledOff)
    await pause((await start.isOver) ? WAITS.begin : WAITS.forgotten)
  if (started.value === start) started.value = undefined
}

/** Whatever runs ends, and so does what was only asked for. */
export function callOff(reason: string) {
  const start = startHere()
  const stopping = stopProgram(reason, { mayHaveBegun: !!start }) // first of all
  if (start) start.isCalledOff = true
  endAction()
  return stopping
}

/** At "Stopped" the run before has ended, and this one may still come: start and stop go by different links. */
export function noteRunState(now: RuntimeState) {
  const start = startHere()
  if (!start || now === 'Stopped' || now === 'Stopping') return
  started.value = undefined
  if (start.isCalledOff) void stopProgram('The start was called off.', { mayHaveBegun: true })
}

// Nobody would be there to stop it. The first stop may overtake the start; once that is answered none can.
beforeLeaving(() => {
  const start = startHere()
  if (!start) return undefined
  const stopStart = () => callOff('The control box is left before it has begun.')
  return Promise.all([inTime(WAITS.lastStart, start.isOver), stopStart()]).then(([isOver]) => {
    if (isOver) return stopStart()
    toast(
      t("The program may still start, and can't be stopped from here. Keep away from the robot."),
      'error',
      10_000,
    )
    return false
  })
})
