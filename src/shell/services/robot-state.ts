import { watch } from 'vue'
import { writeLog } from '@/host/log'
import { inBackground } from '@/link/connection/connection'
import { getRobotProxy } from '@/link/sdk/sdk'
import type { RobotModeType } from '@/shared/robot/constants'
import { dispatch, state } from '@/store'
import { emit } from '@/store/bus'
import { htmlSource } from '@/store/getters'
import { has } from '@/store/has'
import { noteSensor } from './sensor'

declare global {
  interface BusEvents {
    /** The arm has power and waits: it is asked who it is. */
    checkStartActivateFun: undefined
    /** The arm can move: the program that starts by itself may do so. */
    checkStartProgram: undefined
  }
}

const log = (line: string) => writeLog(line, { module: 'SIDEBAR' })

const POWERED: RobotModeType[] = ['PowerOn', 'Booting', 'Idle', 'BrakeReleasing', 'Running']

/** Of the safety settings, which are read when the arm gets power. */
async function readChecksum(mode: RobotModeType) {
  if (!POWERED.includes(mode)) return dispatch('data/checkSum', '')
  if (state.data.checkSum) return
  const sum = await getRobotProxy().getRobotConfig().getSafetyParametersCheckSum()
  if (POWERED.includes(state.data.robotStatusNow)) dispatch('data/checkSum', checksumText(sum))
}

export const checksumText = (sum: number) => sum.toString(16).toUpperCase().padStart(4, '0')

/** Older backends start a program only when the arm runs. */
function startByItself() {
  if (has.startOnIdle || !state.data.isSetStart || state.data.robotStatusNow !== 'Running') return
  log('The program starts by itself')
  dispatch('data/isSetStart', false)
  emit('checkStartProgram')
}

function enterMode(mode: RobotModeType, before?: RobotModeType) {
  log(`Robot mode: ${before} -> ${mode}`)
  inBackground(readChecksum(mode))
  if (has.sensorConnection && mode === 'Idle') noteSensor(true)
  if (has.sensorConnection && mode === 'PowerOff') noteSensor(false)

  const isReady = mode === 'Idle' && before !== 'Running'
  const mayAsk = has.startOnIdle || !state.data.isSetStart
  if (isReady && mayAsk && htmlSource.value !== 'steering') emit('checkStartActivateFun')
}

export function serveRobotState() {
  watch(() => state.data.robotStatusNow, enterMode, { immediate: true })
  watch(() => [state.data.isSetStart, state.data.robotStatusNow], startByItself)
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
