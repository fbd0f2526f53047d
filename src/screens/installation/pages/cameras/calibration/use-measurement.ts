import { shallowRef } from 'vue'
import { ask } from '@/kit/ask'
import { useScope } from '@/kit/scope'
import { toast } from '@/kit/toast'
import { Unanswered } from '@/link/api/ask-backend'
import { $service } from '@/link/api/service'
import { currentConnection, type BoxTarget } from '@/link/connection/connection'
import { cameraApi as api } from '@/shared/paths'
import { CalibrationStatus as Status } from '@/shared/robot/cameras'
import { pause, poll } from '@/shared/waiting/pause'
import { t } from '@/texts'

const ASK_EVERY = 1000 // ms
const STOP_ATTEMPTS = 10
const STOP_AGAIN_AFTER = 300 // ms

const isOver = (status: number) => status !== Status.measuring && status !== Status.computing

const isStopTaken = () =>
  $service(api.stopCalib, 'post', {}, { silent: true }).then(Boolean, () => false)

const tellNotStopped = () =>
  toast(t('The measurement could not be stopped. The robot may still be moving.'), 'error', 10_000)
const tellStopped = () => toast(t('Auto calibration stopped'), 'warning')

/** For a run whose stop button is gone. A box that was left stops by itself, and the next one isn't meant. */
async function insistOnStop({ signal }: BoxTarget) {
  for (let attempt = 0; attempt < STOP_ATTEMPTS; attempt++) {
    if (signal.aborted) return
    if (await isStopTaken()) return tellStopped()
    await pause(STOP_AGAIN_AFTER)
  }
  tellNotStopped()
}

/** The run in which the box moves the arm. It never goes on while its stop button is out of sight. Call it in `setup`. */
export function useMeasurement(whenFinished: () => void) {
  const scope = useScope()
  const underWay = shallowRef<{ connection: BoxTarget }>()
  let following = new AbortController()
  let isShown = false

  function end() {
    following.abort()
    underWay.value = undefined
  }

  function abandon() {
    if (underWay.value) void insistOnStop(underWay.value.connection)
    end()
  }

  scope.own(() => {
    isShown = true
    document.addEventListener('visibilitychange', abandon)
    return () => {
      isShown = false
      document.removeEventListener('visibilitychange', abandon)
      abandon()
    }
  })

  async function start(type: number) {
    const connection = currentConnection()
    const isStarted = await $service(api.startAutoCalib, 'post', { type }).catch((error) => {
      if (error instanceof Unanswered) void insistOnStop(connection) // it may have begun all the same
      throw error
    })
    if (!isStarted) return toast(t('Auto calibration failed'), 'warning')
    underWay.value = { connection }
    if (isShown && !document.hidden) void follow()
    else abandon()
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

  async function stop() {
    const run = underWay.value
    following.abort() // or the stop would be told as an interruption
    const isTaken = await isStopTaken()
    if (underWay.value !== run) return
    if (isTaken) {
      end()
      tellStopped()
    } else {
      tellNotStopped()
      void follow()
    }
  }

  return {
    get isRunning() {
      return !!underWay.value
    },
    get isShown() {
      return isShown
    },
    start,
    stop,
  }
}
