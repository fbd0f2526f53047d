/*
 * Carries out what is pressed at a welding cell. commandTaker returns one function that looks up
 * the action for a command: edits and starts take turns in one queue, while StopProgram and
 * ClearError act at once. A press loses its claim after EXPECTED_FOR, and a waiting start is also
 * called off by a stop, a reset or the end of the link. Teaching is answered with 1 or -1, a start
 * only with -1 when it is refused.
 */
import { $service } from '@/link/api/service'
import { inBackground } from '@/link/connection/connection'
import { askPlace, type Place } from '@/link/motion/place'
import { holdDocument } from '@/program/document/held'
import { tellEditingIsLocked } from '@/program/may-edit'
import { weldingReferencePointApi as api } from '@/shared/paths/welding'
import { Handled } from '@/shared/waiting/handled'
import { pause, poll } from '@/shared/waiting/pause'
import { queue } from '@/shared/waiting/queue'
import type { WeldingIoCommand } from '@/shared/wire/welding-cell'
import { goTo, isAt } from '@/shell/navigation/go'
import { isComplete, mayCommand } from '@/shell/run/may-run'
import { isRunBeginning, nextStop } from '@/shell/run/run-control'
import { state } from '@/store'
import { emit } from '@/store/bus'
import { isProgramRunning, programActionDisabled } from '@/store/getters'
import { clearSeams, programming } from '../job/current'
import { isWelderOn, openedJob, switchWelder } from '../job/job'
import { logWelding } from '../job/log'
import { addNode, beginJobWith } from '../job/nodes'
import { cancelProgramming, confirmSeam } from '../job/programming'
import type { SeamNodeKind } from '../seams/kinds'

const AFTER_CONFIRM = 1000 // ms until the run begins
const STOP_WITHIN = 10_000
const EXPECTED_FOR = 5000 // ms in which people at the cell still expect what they have pressed

/**
 * Includes the gap between the order to run and the first report of it, in which the status alone
 * would still allow edits.
 */
const isBusy = () => isProgramRunning.value || isRunBeginning()

type IsExpected = () => boolean

/**
 * A running program refuses without a notice, a locked editor with one. An open job gets the node;
 * otherwise a new job is begun with it.
 */
async function teach(kind: SeamNodeKind, at: Place, isExpected: IsExpected) {
  if (isBusy()) return false
  if (programActionDisabled.value) return tellEditingIsLocked()
  if (programming.value) return (await addNode(kind, at)) === 'added'
  return beginJobWith(kind, at, isExpected)
}

/** Before an edit. Nobody at the buttons could answer whether the program may be stopped for it. */
async function endRun() {
  if (!isBusy() || programActionDisabled.value) return // a forbidden edit is refused
  emit('stopProgram')
  const hasEnded = async () => !isProgramRunning.value
  await poll(hasEnded, 50, Boolean, AbortSignal.timeout(STOP_WITHIN))
}

/** Gives the function that takes the cell's commands. What still waits when the signal ends is not done. */
export function commandTaker(life: AbortSignal) {
  const turns = queue()
  let resets = new AbortController()
  let waitingStarts = 0

  /** A slow box may keep a turn waiting until nobody expects it any more. */
  function inTurn(work: (isExpected: IsExpected) => Promise<unknown>) {
    let isExpected = true
    setTimeout(() => (isExpected = false), EXPECTED_FOR)
    return turns(async () => {
      await holdDocument()
      life.throwIfAborted()
      await work(() => isExpected)
    })
  }

  const answer = ({ uuid, timestamp, type }: WeldingIoCommand, isDone: boolean) =>
    $service(
      api.setErrorCode,
      'post',
      { uuid, timestamp, type, error_code: isDone ? 1 : -1 },
      { signal: life },
    )

  function teaching(kind: SeamNodeKind) {
    return (command: WeldingIoCommand) => {
      const isTooLate = waitingStarts > 0 // it would clear the job that is about to run
      // Asked at the press and not in the turn, since the arm may have moved on by then. Without a
      // place the answer is -1.
      const asked = askPlace().catch(() => undefined) // which was told
      return inTurn(async (isExpected) => {
        const at = await asked
        return answer(command, !!at && !isTooLate && (await teach(kind, at, isExpected)))
      })
    }
  }

  async function start(command: WeldingIoCommand, calledOff: AbortSignal, isExpected: IsExpected) {
    // Remembered so that a job opened during the confirmation or the pause is not started in place
    // of this one.
    const job = openedJob.value
    const isOff = () => calledOff.aborted || job !== openedJob.value || isBusy()
    if (isBusy()) return
    if (!isExpected()) return answer(command, false)
    if (programming.value?.seam.nodes.length) {
      if (!(await confirmSeam())) return answer(command, false)
      // Only a seam confirmed just now brings the pause. It counts towards the 5 seconds of the
      // press, so about 4 remain for the rest.
      await pause(AFTER_CONFIRM, calledOff)
    }
    if (isOff()) return
    if (state.data.isLinkMode) return answer(command, false) // another machine starts this arm
    // isExpected is asked again after isComplete, which may take long; for the same reason isOff
    // is checked once more before the run.
    if (!mayCommand() || !(await isComplete()) || !isExpected()) return answer(command, false)
    if (!isOff()) emit('runProgram')
  }

  const actions: Record<WeldingIoCommand['type'], (command: WeldingIoCommand) => Promise<unknown>> =
    {
      AirLine: teaching('avoid'),
      Line: teaching('line'),
      Arc: teaching('arc'),

      StartProgram(command) {
        // Put together at the press, so a stop or reset that comes while the start is still queued
        // counts as well.
        const calledOff = AbortSignal.any([life, nextStop(), resets.signal])
        // Counts from the press until the turn ends, even by failure; meanwhile teaching presses
        // are refused.
        waitingStarts++
        return inTurn((isExpected) => start(command, calledOff, isExpected)).finally(
          () => waitingStarts--,
        )
      },
      // Stays out of the queue, where it would wait behind the very work it is to stop.
      StopProgram: async () => emit('stopProgram'),
      ResetProgram() {
        // Done before queueing, so a start that is ahead in the queue is called off at once. The
        // new controller is for later starts, which would otherwise begin aborted.
        resets.abort(new Handled('The job was reset'))
        resets = new AbortController()
        return inTurn(async (isExpected) => {
          if (!isExpected()) return
          await endRun()
          // The open seam is given up only if the job was really cleared.
          if (await clearSeams()) cancelProgramming()
        })
      },
      ArcSwitch: () =>
        inTurn(async (isExpected) => {
          if (!isExpected()) return
          await endRun()
          await switchWelder(!isWelderOn.value)
        }),
      async ClearError() {
        emit('closeRtdePopup', 'close')
        emit('closeSidebarAllDialog')
      },
    }

  return (command: WeldingIoCommand) => {
    // A type without an action is ignored and gets no answer. hasOwn keeps inherited names such as
    // toString from counting as commands.
    if (!Object.hasOwn(actions, command.type)) return
    // Started before the change of page, so the place is asked for while the arm is where the
    // button was pressed.
    inBackground(actions[command.type](command))
    logWelding(`处理io添加路点指令 ${JSON.stringify(command)}`)
    if (command.type !== 'ClearError' && !isAt('Program')) inBackground(goTo('Program'))
  }
}
