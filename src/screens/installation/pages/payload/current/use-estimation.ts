/*
 * Measures a payload by driving the arm through taught points as an unattended run, and gives what
 * `identify` computes, or nothing once the operator has been told. `start` leads through the
 * phases checking, moving and computing. `phase` also keeps a second start out and tells how far
 * an interrupted run had come. `life` lasts for one start, so the polling and an open stop
 * question end with it.
 */
import { shallowRef } from 'vue'
import { writeLog } from '@/host/log'
import { ask, tell } from '@/kit/ask'
import { useUnattendedRun, type Interruption, type Run } from '@/link/motion/unattended'
import { getRobotProxy } from '@/link/sdk/sdk'
import { poll } from '@/shared/waiting/pause'
import type { Joints } from '@/shared/wire/robot'
import { dispatch } from '@/store'
import { has } from '@/store/has'
import { t } from '@/texts'
import { arePointsFit, identify, recordTrajectory } from './identify'

/** A variable of the controller: whoever sets it ends the measurement. */
const INTERRUPT = 'payload_estimation_interrupt'
const registers = () => getRobotProxy().getRegisterControl()

const alert = (title: string, text: string) =>
  void tell(text, { title, button: t('Confirm'), type: 'error' })

const tellFailure = () =>
  alert(t('Estimation failed'), t("Please adjust the robot's position and try again."))

/** The measuring run of the wizard. Call it in `setup`. */
export function useEstimation(isLocked: () => boolean) {
  const run = useUnattendedRun({ isLocked })
  const phase = shallowRef<'checking' | 'moving' | 'computing'>()
  let life = new AbortController()

  // Gives undefined for points that fail the check, which `start` reports as a pose problem rather
  // than an interruption.
  async function measure(points: Joints[], within: Run) {
    const signal = AbortSignal.any([within.signal, life.signal])
    if (has.payloadPointCheck && !(await arePointsFit(points, signal))) return undefined
    signal.throwIfAborted()
    phase.value = 'moving'
    // Cleared before the polling begins: `askToStop` leaves it true, and that would stop the next
    // run at once.
    await registers().setBool(INTERRUPT, false)
    poll(() => registers().getBool(INTERRUPT, false), 1000, Boolean, signal).then(
      run.stop,
      () => {}, // the run has ended
    )
    const fileName = await recordTrajectory(points, within)
    // Checked before the phase changes, so that a stop during the movement isn't logged as one
    // during computing.
    signal.throwIfAborted()
    phase.value = 'computing'
    return identify(fileName, signal)
  }

  // Leaving while the points are still being checked is silent. A stop while moving writes two log
  // lines, since the checks don't exclude each other.
  function tellInterruption(why: Interruption) {
    if (why === 'notReady') return dispatch('data/cantMoveToast', true)
    if (why === 'stopped') writeLog(phase.value === 'computing' ? '电流负载中止1' : '电流负载中止2')
    if (why === 'move') writeLog('电流负载Motion fail!')
    if (phase.value === 'moving') writeLog('电流负载Run trajectory failed.')
    if (why !== 'left' || phase.value !== 'checking') tellFailure()
  }

  /** Nothing: the operator was told why. */
  async function start(points: Joints[]) {
    // Set before the first await, so a second call during a run gets undefined and changes
    // nothing.
    if (phase.value) return undefined
    phase.value = 'checking'
    life = new AbortController()
    try {
      const outcome = await run.start((within) => measure(points, within))
      if (outcome.end !== 'done') tellInterruption(outcome.end)
      else if (outcome.result) return outcome.result
      else
        alert(
          t('Pose fails measurement specs'),
          t('Robot pose fails measurement specs. Refer to "Guide" to adjust and retry.'),
        )
    } catch (error) {
      writeLog(`Payload estimation: ${error}`, { level: 'WARN' })
      tellFailure()
    } finally {
      life.abort()
      phase.value = undefined
    }
  }

  async function askToStop() {
    const answer = await ask({
      title: `${t('Stop measuring')}?`,
      type: 'warning',
      buttons: { cancel: t('Cancel'), stop: t('Stop') },
      signal: life.signal,
    })
    if (answer !== 'stop') return
    run.stop()
    void registers().setBool(INTERRUPT, true)
  }

  return { phase, start, askToStop }
}
