import type { RobotModeType } from '@/shared/robot/constants'
import { toast } from '@/kit/toast'
import { isHandled } from '@/shared/waiting/handled'
import { pause } from '@/shared/waiting/pause'
import type { Code } from '@/shared/wire/robot'
import { state } from '@/store'
import { t } from '@/texts'
import { resultText } from '@/texts/sdk-errors'
import type { Action } from '../actions'
import { currentArm, type BoxTarget } from '../connection/connection'
import { endForSure } from '../motion/until-confirmed'
import { getRobotProxy } from '../sdk/sdk'

// The arm's power. It works from every screen, whichever of them exist.

const LOOKS = 20
const LOOK_EVERY = 500 // ms
const ABSENT: RobotModeType[] = ['NoController', 'Disconnected']

/** What the arm carries: in kg, m and kg·m². */
export interface Payload {
  mass: number
  cog?: number[]
  inertiaMatrix?: number[]
}

/**
 * An arm that does not know what it carries gets no power, nor one that was stopped meanwhile, even if that STOP was
 * released again. `stored`: the control box takes the payload as well, beside the controller; without that there is no
 * power either. Gives the code of what was refused.
 */
export async function powerOn(
  { signal, done }: Action,
  payload: Payload,
  stored?: () => Promise<unknown>,
) {
  signal.throwIfAborted() // the arm may carry another payload by now, in a program
  const [code] = await Promise.all([setPayload(payload), stored?.()])
  if (code) return code
  signal.throwIfAborted()
  done()
  return manage().poweron()
}

async function setPayload({ mass, cog, inertiaMatrix }: Payload): Promise<Code> {
  // The controller takes no payload while the emergency stop is pressed.
  if (state.data.safetyModeTypeNow === 'RobotEmergencyStop') return 0
  const inertia = inertiaMatrix?.length ? inertiaMatrix : [0, 0, 0, 0, 0, 0]
  const config = getRobotProxy().getRobotConfig()
  return config.setPayload(mass, cog ?? [0, 0, 0], [0, 0, 0], inertia)
}

/** For an order whose outcome nobody waits for: the operator reads why it was refused, or that no answer came. */
export async function tellIfRefused(order: Promise<Code>) {
  const failure = await order.then(
    (code) => code && resultText(code),
    (error) =>
      !isHandled(error) && t('Unexpected error in robot data access, please try again later'),
  )
  if (failure) toast(failure, 'error', 5000)
}

const manage = () => getRobotProxy().getRobotManage()
export const releaseBrakes = () => tellIfRefused(manage().startup())
export const unlockProtectiveStop = () => tellIfRefused(manage().setUnlockProtectiveStop())
export const restartInterfaceBoard = () => tellIfRefused(manage().restartInterfaceBoard())

/** The order goes out until it is answered; a refusal is told. */
export const turnOff = (
  tellRefusal: () => void = () => toast(t('PowerOff failure!'), 'error'),
  connection?: BoxTarget,
) =>
  endForSure(async () => !(await manage().poweroff()), tellRefusal, { connection, name: 'power' })

/** Turns the chosen arm off, and ends what it was doing. */
export function powerOff(tellRefusal?: () => void) {
  const { robotStatusNow, runStatusNow } = state.data
  if (ABSENT.includes(robotStatusNow)) return
  void turnOff(tellRefusal)
  if (runStatusNow !== 'Stopped') void getRobotProxy().getRuntimeMachine().abort()
}

let waiting: Promise<boolean> | undefined

/** Whether the arm is off at last. Whoever asks meanwhile shares the wait. */
export function powerOffAndWait() {
  waiting ??= untilOff().finally(() => (waiting = undefined))
  return waiting
}

async function untilOff() {
  const { signal } = currentArm() // another arm that is off says nothing of this one
  powerOff(() => {}) // its mode tells what came of it, and who waits for that tells the operator
  for (let look = 1; look <= LOOKS; look++) {
    await pause(LOOK_EVERY, signal)
    if (state.data.robotStatusNow === 'PowerOff') return true
  }
  return false
}
