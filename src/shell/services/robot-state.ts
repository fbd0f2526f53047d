/*
 * Watches the robot mode, the readiness of the arm and the safety mode in the store, and turns
 * their changes into log lines, notices, sensor flags, a checksum and a bus event. All the
 * watchers also run at once on start, so a state that is already there is handled like a change,
 * with `undefined` as the one before. The checksum is read in the background and kept until the
 * arm loses power or readiness.
 */
import { watch } from 'vue'
import { writeLog } from '@/host/log'
import { inBackground } from '@/link/connection/connection'
import { noteSensor } from '@/link/connection/sensors'
import { getRobotProxy } from '@/link/sdk/sdk'
import type { RobotModeType } from '@/shared/robot/constants'
import { dispatch, state } from '@/store'
import { emit } from '@/store/bus'
import { armIsReady, htmlSource } from '@/store/getters'
import { has } from '@/store/has'

declare global {
  interface BusEvents {
    /** The arm has power and waits: it is asked who it is. */
    checkStartActivateFun: undefined
  }
}

const log = (line: string) => writeLog(line, { module: 'SIDEBAR' })

const POWERED: RobotModeType[] = ['PowerOn', 'Booting', 'Idle', 'BrakeReleasing', 'Running']

const hasPower = () => armIsReady.value && POWERED.includes(state.data.robotStatusNow)

/** Of the safety settings, which are read when the arm gets power. Each arm has its own. */
async function readChecksum() {
  // Clearing the text is also what allows the next read, because a stored checksum ends this
  // function early.
  if (!hasPower()) return dispatch('data/checkSum', '')
  if (state.data.checkSum) return
  const sum = await getRobotProxy().getRobotConfig().getSafetyParametersCheckSum()
  // Power or readiness may have gone during the call; without this second look, a late answer
  // would fill the text that was just cleared.
  if (hasPower()) dispatch('data/checkSum', checksumText(sum))
}

/**
 * Pads to four digits but never cuts: 0x2a gives '2A' and then '002A', while a five-digit sum
 * keeps its five digits.
 */
const checksumText = (sum: number) => sum.toString(16).toUpperCase().padStart(4, '0')

function enterMode(mode: RobotModeType, before?: RobotModeType) {
  log(`Robot mode: ${before} -> ${mode}`)
  if (mode === 'Running') dispatch('data/cantMoveToast', false)
  if (has.sensorConnection && mode === 'Idle') noteSensor(true)
  if (has.sensorConnection && mode === 'PowerOff') noteSensor(false)

  // An arm that drops from 'Running' to 'Idle' is not asked again, but one found in 'Idle' at the
  // start is, since `before` is then undefined.
  const isReady = mode === 'Idle' && before !== 'Running'
  if (isReady && htmlSource.value !== 'steering') emit('checkStartActivateFun')
}

export function serveRobotState() {
  watch(() => state.data.robotStatusNow, enterMode, { immediate: true })
  // Readiness is watched too, since it can change while the mode stays the same, as when another
  // arm is selected.
  watch([() => state.data.robotStatusNow, armIsReady], () => inBackground(readChecksum()), {
    immediate: true,
  })
  watch(
    () => state.data.safetyModeTypeNow,
    (mode, before) => {
      log(`Safety mode: ${before} -> ${mode}`)
      const isStopped = mode === 'RobotEmergencyStop'
      dispatch('data/emergencyStopToast', isStopped)
      if (!isStopped) dispatch('data/isHandleEmergencyStop', false)
    },
    { immediate: true },
  )
}
