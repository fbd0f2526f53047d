import { writeLog } from '@/host/log'
import { hasJustTapped } from '@/kit/taps'
import { toast } from '@/kit/toast'
import type { RobotModeType } from '@/shared/robot/constants'
import { pause } from '@/shared/waiting/pause'
import { MoveTypeEnum } from '@/shared/wire/socket'
import { dispatch, state } from '@/store'
import { isArmPowered } from '@/store/getters'
import { t } from '@/texts'
import { currentConnection, type BoxTarget } from '../connection/connection'
import { checkConnect } from '../connection/supervisor'
import { stopByBackend } from '../motion/stop-by-kind'
import { endProgramAgain } from '../motion/stop-program'
import { isStopping, resendStops, untilConfirmed } from '../motion/until-confirmed'
import { getRobotProxy } from '../sdk/sdk'

// The STOP of the status bar turns every arm of the control box off. It is sent until the controller confirms it.

const log = (line: string) => writeLog(line, { level: 'ERROR', module: 'SDK' })

const OFF: RobotModeType[] = ['PowerOff', 'PowerOffing', 'Disconnected']
const isOff = () => OFF.includes(state.data.robotStatusNow)
/** An arm with a fault, or none at all, is neither on nor off: STOP must not stay pressed for it. */
const isOn = () => isArmPowered.value || state.data.robotStatusNow === 'Booting'

/** Some stop has yet to reach that controller: this one, or that of a program or of an order without an answer. */
export const isStopUnconfirmed = (address = currentConnection().address) =>
  isStopping(address) ||
  (state.data.isStopUnderWay && state.data.stoppedAddress === address) ||
  (!!address && state.data.endingProgramAt === address)

/** It is being sent, by this page: after a reload of it that begins anew. */
let isOnItsWay = false

const FRIGHT = 1000 // ms within which nobody means to release it

const REFUSAL_SHOWN = 10_000 // ms
/** Takes away the message that an arm has refused it. Until then a tap means that arm. */
let closeRefusal: (() => void) | undefined

/** A tap on STOP. It releases one that has arrived, unless something else has turned the arm on again since. */
export function tapStop() {
  const { isStopPressed, isStopUnderWay } = state.data
  const { controlWsRes } = state.ipConnect
  if (isStopPressed && !isStopUnderWay && controlWsRes && !isOn() && !closeRefusal) {
    if (!hasJustTapped(FRIGHT)) releaseStop()
    return
  }
  const connection = currentConnection()
  dispatch('data/isStopPressed', true)
  dispatch('data/stoppedAddress', connection.address)
  if (isOnItsWay) resendStops()
  else deliver(connection)
  writeLog('Soft Emergency stop by user，send poweroff request to vuro_control.')
  if (controlWsRes) return
  stopByBackend(MoveTypeEnum.MOVE_JOINT) // it can end a move, if not turn an arm off
  checkConnect()
}

/** Lets the arms be turned on again, unless the STOP has yet to arrive. */
export function releaseStop() {
  if (!state.data.isStopUnderWay) dispatch('data/isStopPressed', false)
}

/** The first orders on a link that has come up. Another control box has nothing to do with the STOP of this one. */
export function repeatStop(connection: BoxTarget = currentConnection()) {
  resendStops(connection)
  endProgramAgain(connection)
  if (!state.data.isStopPressed) return
  if (state.data.stoppedAddress === connection.address) {
    if (!isOnItsWay) deliver(connection)
    return
  }
  dispatch('data/isStopUnderWay', false)
  releaseStop()
}

function deliver(connection: BoxTarget) {
  dispatch('data/isStopUnderWay', true)
  isOnItsWay = true
  const warning = t(
    'The robot may still be moving. Press the emergency stop button at the robot! STOP is sent again until the controller confirms it.',
  )
  untilConfirmed(stopArms, connection, warning)
    .then(
      () => {
        dispatch('data/isStopUnderWay', false)
        dispatch('data/freeDriveMode', false)
      },
      () => {}, // another control box was chosen
    )
    .finally(() => (isOnItsWay = false))
}

/** Whether the controller has confirmed it. */
async function stopArms() {
  const { robotArmNameList: names, selectRobotArmIndex: chosen } = state.ipConnect
  closeRefusal?.()
  closeRefusal = undefined
  const answers = names.map((name, arm) =>
    arm === chosen ? stopArm(name) : stopArm(name).catch(() => false),
  )
  void getRobotProxy().getRuntimeMachine().abort() // what the page knows of the program may be old
  const isTaken = await Promise.all(answers)
  if (!isTaken[chosen] && !isOff()) return false

  // Nothing is known of the other arms: one that is absent must not keep STOP pressed for ever.
  const refusing = names.filter((_, arm) => arm !== chosen && !isTaken[arm])
  if (refusing.length) tellRefusal(refusing)
  return true
}

function tellRefusal(names: string[]) {
  const { robotInfoList: arms } = state.ipConnect
  const shown = names.map((name) => arms.find((arm) => arm.name === name)?.aliasName ?? name)
  const text = `${t('PowerOff failure!')} ${shown.join(', ')}`
  const close = toast(text, 'error', REFUSAL_SHOWN)
  closeRefusal = close
  void pause(REFUSAL_SHOWN).then(() => closeRefusal === close && (closeRefusal = undefined))
}

async function stopArm(name: string) {
  const arm = () => getRobotProxy().getRobotInterface(name).getRobotManage()
  if (state.data.freeDriveMode) void arm().freedrive(false)
  const code = await arm().poweroff()
  if (code) log(`STOP: ${name} refuses with ${code}`)
  return !code
}
