/*
 * Runs the three-pose measurement behind a force wizard, from the guide through the readings to a
 * result to confirm. By hand, `setPose` fills one slot at a time and `start` calculates; by
 * itself, the arm visits all three poses and calculates at the end. Both ways store readings
 * through `record` and share the slots. The wizard's own calculation and texts come from `task`,
 * and errors thrown in an action end in one alert.
 */
import { shallowRef, watch } from 'vue'
import { writeLog } from '@/host/log'
import { ask, tell } from '@/kit/ask'
import { whileBusy } from '@/kit/dialogs/busy'
import { useScope } from '@/kit/scope'
import { toast } from '@/kit/toast'
import { unlessAborted } from '@/link/connection/connection'
import { useUnattendedRun, type Interruption, type Run } from '@/link/motion/unattended'
import { getRobotProxy } from '@/link/sdk/sdk'
import { NO_OFFSET } from '@/shared/geometry/kinematics'
import type { Joints, Pose } from '@/shared/wire/robot'
import type { Wrench } from '@/shared/wire/tool-io'
import { mayOpenMove } from '@/shell/navigation/move'
import { state } from '@/store'
import { t } from '@/texts'
import type { Page } from '../../frame/use-page'
import { Failure, type FailureKind } from './failure'
import { logged } from './logged'
import {
  activeTool,
  findTargets,
  flangeAt,
  forcesAndPoses,
  isNearReference,
  POSES,
  type ForcePoseEntry,
} from './poses'
import { isWorking, type SensorKind } from './sensors'
import { stableReading } from './stable-reading'

/** What a wizard makes of three readings. Its texts are translated. */
export interface ThreePoseTask<Result> {
  sensor: SensorKind
  texts: { failedTitle: string; interrupted: string; sensorTitle: string }
  /** A rejection is an interruption, unless it is a `Failure`. */
  calculate(forces: Wrench[], poses: Pose[]): Promise<Result>
  /** Gives whether the wizard is done. It has told the operator either way. */
  apply(result: Result): Promise<boolean>
}

const NONE_TAUGHT: readonly (ForcePoseEntry | undefined)[] = POSES.map(() => undefined)
/**
 * Position 2, then 3, then 1. The first two share a posture, so little more than the last joint
 * moves between them.
 */
const RUN_ORDER = [1, 2, 0]
const PACE = { acceleration: 1.5, speed: 0.2 }
/**
 * An ending that is not listed here raises no alert.
 */
const ALERT_AFTER: Partial<Record<Interruption, FailureKind>> = {
  notReady: 'robot',
  robot: 'robot',
  link: 'interrupted',
  move: 'interrupted',
}

/** Measures in three poses, taught by hand or reached by the arm itself. Call it in `setup`. */
export function useThreePoses<Result>(page: Page<unknown>, task: () => ThreePoseTask<Result>) {
  const scope = useScope()
  const step = shallowRef<'guide' | 'measure' | 'confirm'>('guide')
  const isAuto = shallowRef(false)
  // A shallow ref notices only replacement, so the array must be swapped and not changed in place.
  const slots = shallowRef(NONE_TAUGHT)
  const result = shallowRef<Result>()

  // Asked again before each reading and during a run, so a robot that stops or a sensor that drops
  // out ends the measurement.
  const isAllowed = () =>
    state.data.robotStatusNow === 'Running' &&
    state.data.safetyModeTypeNow === 'Normal' &&
    isWorking(task().sensor)
  const run = useUnattendedRun({ isLocked: () => page.isLocked, mayGoOn: isAllowed })

  function alert(kind: FailureKind) {
    writeLog(`showErrorAlert called. errorCode: ${kind}`)
    const { failedTitle, interrupted, sensorTitle } = task().texts
    const [title, text] = {
      interrupted: [failedTitle, interrupted],
      robot: [
        t('Measurement Interrupted'),
        t('Robot operation abnormal. Restore normal state and retry.'),
      ],
      pose: [
        t('Pose fails measurement specs'),
        t('Robot pose fails measurement specs. Refer to "Guide" to adjust and retry.'),
      ],
      sensor: [
        sensorTitle,
        t('Force sensor communication error. Please check sensor status and retry.'),
      ],
    }[kind]
    void tell(text, { title, button: t('Confirm') })
  }

  /** What a button does needs the sensor, and whatever fails in it ends in an alert. */
  const action =
    <Args extends unknown[]>(act: (...args: Args) => unknown) =>
    async (...args: Args) => {
      try {
        if (!isWorking(task().sensor)) throw new Failure('sensor')
        await act(...args)
      } catch (error) {
        writeLog(`Measurement ended: ${error}`, { level: 'WARN' })
        // With the link still up, an aborted scope means the wizard was closed, and an alert would
        // come after the operator has left. If the link is down, the alert is still shown.
        const wasClosed = scope.signal.aborted && state.ipConnect.bothWsRes // not by a lost link
        // Errors that are not a `Failure`, such as a rejected call, are reported as an
        // interruption.
        if (!wasClosed) alert(error instanceof Failure ? error.kind : 'interrupted')
      }
    }

  function demandAllowed() {
    if (!isAllowed()) throw new Failure('robot')
  }

  /** Behind the busy box, which a lost link or the wizard's end takes away. */
  async function whileRecording<Answer>(work: (signal: AbortSignal) => Promise<Answer>) {
    const life = new AbortController()
    const giveUp = scope.own(() => {
      // Any change of the link state aborts the work, since a reading across a break can't be
      // relied on.
      const stop = watch(
        () => state.ipConnect.bothWsRes,
        () => life.abort(),
      )
      return () => [stop(), life.abort()]
    })
    // `giveUp` runs however the work ends, so the watcher does not outlive it.
    return whileBusy(unlessAborted(life, work(life.signal)), {
      title: t('Recording Data'),
      text: t('Do not touch robot or tool payload to avoid affecting accuracy.'),
    }).finally(giveUp)
  }

  function begin(byItself: boolean) {
    isAuto.value = byItself
    result.value = undefined
    step.value = 'measure'
  }

  async function record(index: number, flange: Pose, signal: AbortSignal) {
    const force = await stableReading(POSES[index].axis, isAllowed, signal)
    // The last reading may arrive after the abort. Without this check it would still fill the
    // slot.
    signal.throwIfAborted()
    slots.value = slots.value.with(index, { flange, force })
  }

  async function calculate() {
    // Filtering keeps the order of `POSES`, whatever order the slots were filled in.
    const entries = slots.value.filter((entry) => !!entry)
    if (entries.length < POSES.length) throw new Failure('interrupted')
    return task().calculate(...(await forcesAndPoses(entries)))
  }

  function showResult(found: Result) {
    result.value = found
    step.value = 'confirm'
  }

  async function setPose(index: number) {
    if (!mayOpenMove()) return
    demandAllowed()
    const taught = await page.teach({ targetTCPOffset: NO_OFFSET })
    if (!taught?.changePose?.length) return
    // The operator may have taught with another tool, so its offset is taken off again. Slots hold
    // the flange, and the active tool is added only when calculating.
    const flange = flangeAt(taught.changePose, taught.changeTcpOffset)
    if (!isNearReference(flange, POSES[index])) throw new Failure('pose')
    await whileRecording((signal) => record(index, flange, signal))
  }

  async function measureAll(targets: Joints[], { goTo, signal }: Run) {
    for (const index of RUN_ORDER) {
      await goTo(targets[index], PACE)
      // Read once the arm has arrived. The pose and the tool come back in the order `flangeAt`
      // takes them.
      const asking = logged('getTcpPose', getRobotProxy().getRobotState().getTcpPose())
      await record(index, flangeAt(...(await Promise.all([asking, activeTool()]))), signal)
    }
    return calculate()
  }

  async function measureByItself() {
    demandAllowed()
    // All targets are solved before the operator is asked, so an unreachable pose ends it before
    // the arm moves.
    const targets = await findTargets()
    if (!targets) throw new Failure('interrupted')
    if (!(await confirmWorkspace(scope.signal))) return
    // Readings taught by hand are set aside, to be put back if the run brings no result.
    const taught = slots.value
    slots.value = NONE_TAUGHT
    begin(true)
    try {
      const outcome = await run.start((under) => measureAll(targets, under))
      // `showResult` sets the result before `finally` looks at it, so a finished run keeps its new
      // readings.
      if (outcome.end === 'done') return showResult(outcome.result)
      const kind = ALERT_AFTER[outcome.end]
      if (kind) alert(kind)
    } finally {
      // `begin` has cleared the result, so an empty one here means the run was stopped or failed.
      // The wizard then returns to the guide.
      if (!result.value) {
        slots.value = taught
        step.value = 'guide'
        toast(t('Auto calibration stopped'), 'warning')
      }
    }
  }

  return {
    step,
    isAuto,
    slots,
    result,
    run,
    measureByHand: action(() => begin(false)),
    measureByItself: action(measureByItself),
    setPose: action(setPose),
    start: action(async () => {
      demandAllowed()
      showResult(await whileRecording(calculate))
    }),
  }
}

/**
 * Only the confirm button gives true; any other answer leaves the arm where it is.
 */
const confirmWorkspace = async (signal: AbortSignal) =>
  (await ask({
    type: 'warning',
    title: t('Auto measurement'),
    text: t(
      "Please confirm if the robot's workspace meets auto measurement requirements. Measurement will start after confirmation.",
    ),
    buttons: { cancel: t('Cancel'), confirm: t('Confirm') },
    canClose: false,
    signal,
  })) === 'confirm'
