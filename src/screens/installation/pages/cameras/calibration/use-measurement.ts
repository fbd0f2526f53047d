import { shallowRef, watch } from 'vue'
import { ask } from '@/kit/ask'
import { useScope } from '@/kit/scope'
import { toast } from '@/kit/toast'
import { $service, Refusal } from '@/link/api/service'
import { beforeLeaving } from '@/link/connection/before-leaving'
import { currentArm, type BoxTarget } from '@/link/connection/connection'
import { currentInstallation } from '@/link/installation/current'
import { cameraApi as api } from '@/shared/paths'
import { CalibrationStatus as Status } from '@/shared/robot/cameras'
import { pause, poll } from '@/shared/waiting/pause'
import { t } from '@/texts'

const ASK_EVERY = 1000 // ms
const WARN_AFTER = 2000 // ms without a confirmed stop
const STOP_AGAIN_AFTER = 300 // ms

/** The button can be tapped again. Where it is out of sight, the page insists. */
const ONCE = { attempts: 1, timeout: 30_000 }
const INSISTING = { attempts: 10, timeout: 3000 }

interface Run {
  connection: BoxTarget
  /** While the order to start has no answer. */
  starting?: Promise<unknown>
  closeWarning?(): void
}

const isOver = (status: number) => status !== Status.measuring && status !== Status.computing

/** Whether the box has confirmed the stop. Another box than the run's is never asked. */
async function sendStop({ connection, starting }: Run, { attempts, timeout }: typeof ONCE) {
  const isTaken = () =>
    $service(api.stopCalib, 'post', {}, { silent: true, timeout }).then(Boolean, () => false)

  if (starting) await Promise.all([isTaken(), starting]) // this stop may overtake the start
  for (let attempt = 1; !connection.signal.aborted; attempt++) {
    if (await isTaken()) return true
    if (attempt === attempts) break
    await pause(STOP_AGAIN_AFTER)
  }
  return false
}

function warnOf(run: Run) {
  const text = t('The robot may still be moving. Press the emergency stop button at the robot!')
  run.closeWarning = toast(text, 'error', 10_000)
}
const tellStopped = () => toast(t('Auto calibration stopped'), 'warning')

let stopUnderWay: (() => Promise<boolean>) | undefined
beforeLeaving(() => stopUnderWay?.())

/**
 * The run in which the box moves the arm. It counts as running from the order to start until the box has told its
 * end, and is stopped when its stop button goes out of sight or the link is lost. Call it in `setup`.
 */
export function useMeasurement(whenFinished: () => void) {
  const scope = useScope()
  const underWay = shallowRef<Run>()
  let following = new AbortController()
  let isShown = false
  const stopOnce = () => stop(ONCE)

  scope.own(() => {
    const abandon = () => void stop(INSISTING)
    isShown = true
    document.addEventListener('visibilitychange', abandon)
    const stopWatching = watch(currentInstallation, abandon)
    abandon() // one that could not be stopped when it was hidden
    return () => {
      isShown = false
      stopWatching()
      document.removeEventListener('visibilitychange', abandon)
      abandon()
    }
  })

  function end() {
    following.abort()
    underWay.value?.closeWarning?.()
    underWay.value = undefined
    if (stopUnderWay === stopOnce) stopUnderWay = undefined
  }

  async function start(type: number) {
    const order = $service(api.startAutoCalib, 'post', { type })
    const run: Run = { connection: currentArm(), starting: order.catch(() => {}) }
    const { signal } = (following = new AbortController())
    underWay.value = run
    stopUnderWay = stopOnce

    try {
      const isStarted = await order.finally(() => (run.starting = undefined))
      if (isStarted) return void (signal.aborted || follow())
      end()
      toast(t('Auto calibration failed'), 'warning')
    } catch (error) {
      if (error instanceof Refusal) end()
      else if (!signal.aborted) void stop(INSISTING) // it may have begun all the same
      throw error
    }
  }

  /** With a status that it doesn't know it only stops asking: the stop button is the way out. */
  async function follow() {
    following.abort()
    const { signal } = (following = new AbortController())
    let hasFailed = false // told once, not each second
    const askStatus = () =>
      $service(api.queryCalibStatus, 'get', undefined, { signal, silent: hasFailed }).catch(
        (error) => {
          hasFailed = true
          throw error
        },
      )

    const status = await poll(askStatus, ASK_EVERY, isOver, signal).catch(() => undefined)
    if (status === Status.finished) {
      end()
      whenFinished()
    } else if (status === Status.interrupted || status === Status.failed) {
      underWay.value?.closeWarning?.()
      await ask({
        type: 'error',
        title: t('Estimation interrupted'),
        text: t('The robot can re-estimate after the abnormal state is resolved.'),
        buttons: { ok: t('Confirm') },
        signal,
      })
      if (signal.aborted) return
      end()
      tellStopped()
    }
  }

  /** False: the arm may still be moving, and the operator was told. */
  async function stop(manner: typeof ONCE) {
    const run = underWay.value
    if (!run) return true
    following.abort() // or the stop would be told as an interruption
    const late = setTimeout(() => underWay.value === run && warnOf(run), WARN_AFTER)
    const isTaken = await sendStop(run, manner)
    clearTimeout(late)

    if (underWay.value !== run) return true
    if (isTaken) {
      end()
      tellStopped()
      return true
    }
    if (isShown && !run.connection.signal.aborted) void follow()
    else if (scope.signal.aborted || run.connection.signal.aborted) end()
    warnOf(run)
    return false
  }

  return {
    get isRunning() {
      return !!underWay.value
    },
    /** Whether the stop button of a measurement would be seen. */
    get isShown() {
      return isShown && !document.hidden
    },
    start,
    stop: stopOnce,
  }
}
