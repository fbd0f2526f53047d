import type { RobotModeType } from '@/shared/robot/constants'
import { pause } from '@/shared/waiting/pause'
import { dispatch, state } from '@/store'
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
 * An arm that does not know what it carries gets no power, nor one that was stopped meanwhile. Gives the code of
 * what was refused.
 */
export async function powerOn({ mass, cog, inertiaMatrix }: Payload) {
  // It takes no payload while the emergency stop is pressed.
  if (state.data.safetyModeTypeNow !== 'RobotEmergencyStop') {
    const inertia = inertiaMatrix?.length ? inertiaMatrix : [0, 0, 0, 0, 0, 0]
    const config = getRobotProxy().getRobotConfig()
    const code = await config.setPayload(mass, cog ?? [0, 0, 0], [0, 0, 0], inertia)
    if (code) return code
  }
  if (state.data.isStopPressed) throw new Error('STOP was pressed')
  return getRobotProxy().getRobotManage().poweron()
}

export const releaseBrakes = () => getRobotProxy().getRobotManage().startup()

/** Turns the chosen arm off, or all of them while STOP is pressed, and ends what they were doing. */
export function powerOff() {
  const { isStopPressed, robotStatusNow, runStatusNow } = state.data
  if (isStopPressed) state.ipConnect.robotArmNameList.forEach(stopArm)
  else if (ABSENT.includes(robotStatusNow)) return
  else void getRobotProxy().getRobotManage().poweroff()
  if (runStatusNow !== 'Stopped') void getRobotProxy().getRuntimeMachine().abort()
}

function stopArm(name: string) {
  const arm = () => getRobotProxy().getRobotInterface(name).getRobotManage()
  if (state.data.freeDriveMode) void arm().freedrive(false)
  void arm().poweroff()
  dispatch('data/freeDriveMode', false)
}

let waiting: Promise<boolean> | undefined

/** Whether the arm is off at last. Whoever asks meanwhile shares the wait. */
export function powerOffAndWait() {
  waiting ??= untilOff().finally(() => (waiting = undefined))
  return waiting
}

async function untilOff() {
  powerOff()
  for (let look = 1; look <= LOOKS; look++) {
    await pause(LOOK_EVERY)
    if (state.data.robotStatusNow === 'PowerOff') return true
  }
  return false
}
