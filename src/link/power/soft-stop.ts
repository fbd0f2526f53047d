import { writeLog } from '@/host/log'
import { hasJustTapped } from '@/kit/taps'
import { toast } from '@/kit/toast'
import type { RobotModeType } from '@/shared/robot/constants'
import { pause } from '@/shared/waiting/pause'
import { MoveTypeEnum } from '@/shared/wire/socket'
import { dispatch, state } from '@/store'
import type { UnconfirmedStop } from '@/store/data/mode'
import { isArmPowered } from '@/store/getters'
import { t } from '@/texts'
import { currentArm, type BoxTarget } from '../connection/connection'
import { checkConnect } from '../connection/supervisor'
import { stopByBackend } from '../motion/stop-by-kind'
import { endGuiding } from '../motion/hand-guide'
import { forgetLostStop } from '../motion/late-stop'
import { stopMoveForSure } from '../motion/stop-moving'
import { endProgram, pauseProgram } from '../motion/stop-program'
import {
  resendStops,
  stopsUnderWay,
  untilConfirmed,
  type StopName,
} from '../motion/until-confirmed'
import { getRobotProxy } from '../sdk/sdk'
import { turnOff } from './power'

// The STOP of the status bar turns every arm of the control box off. It is sent until the controller confirms it, for a
// minute at most.

const log = (line: string) => writeLog(line, { level: 'ERROR', module: 'SDK' })

const OFF: RobotModeType[] = ['PowerOff', 'PowerOffing', 'Disconnected']
const isOff = () => OFF.includes(state.data.robotStatusNow)
/** An arm with a fault, or none at all, is neither on nor off: STOP must not stay pressed for it. */
const isOn = () => isArmPowered.value || state.data.robotStatusNow === 'Booting'

const isUnderWay = () => stopsUnderWay().some(({ name }) => name === 'STOP')

const FRIGHT = 1000 // ms within which nobody means to release it

const REFUSAL_SHOWN = 10_000 // ms
/** Takes away the message that an arm has refused it. Until then a tap means that arm. */
let closeRefusal: (() => void) | undefined

/** A tap on STOP. It releases one that has arrived, unless something else has turned the arm on again since. */
export function tapStop() {
  const { controlWsRes } = state.ipConnect
  if (state.data.isStopPressed && !isUnderWay() && controlWsRes && !isOn() && !closeRefusal) {
    if (!hasJustTapped(FRIGHT)) releaseStop()
    return
  }
  const connection = currentArm()
  dispatch('data/isStopPressed', true)
  dispatch('data/stoppedAddress', connection.address)
  dispatch('data/stoppedAt', Date.now())
  forgetLostStop(connection.address)
  repeatStop(connection)
  if (!isUnderWay()) deliver(connection)
  writeLog('Soft Emergency stop by user，send poweroff request to vuro_control.')
  if (controlWsRes) return
  stopByBackend(MoveTypeEnum.MOVE_JOINT) // it can end a move, if not turn an arm off
  checkConnect()
}

/** Lets the arms be turned on again, unless the STOP has yet to arrive. */
export function releaseStop() {
  if (!isUnderWay()) dispatch('data/isStopPressed', false)
}

/** Those that a page which is loaded anew begins again. */
const BEGIN: Record<StopName, (connection: BoxTarget, stop: UnconfirmedStop) => unknown> = {
  STOP: deliver,
  power: (connection) => turnOff(undefined, connection),
  program: (connection) => endProgram(connection),
  pause: (connection) => pauseProgram(connection),
  guiding: (connection) => endGuiding(undefined, connection),
  move: (connection, { move }) => stopMoveForSure(move!, connection),
}

/** The first orders on a link that has come up. Another control box has nothing to do with the STOP of this one. */
export function repeatStop(connection: BoxTarget = currentArm()) {
  const { stoppedAt, stoppedAddress } = state.data
  for (const stop of resendStops(connection)) BEGIN[stop.name](connection, stop)
  dispatch('data/stoppedAt', stoppedAt) // nobody has tapped again
  if (stoppedAddress !== connection.address) releaseStop()
}

function deliver(connection: BoxTarget) {
  untilConfirmed(stopArms, connection, { name: 'STOP' }).then(
    () => dispatch('data/freeDriveMode', false),
    releaseStop, // it was given up: the arms were not turned off
  )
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
