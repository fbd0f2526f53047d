import { writeLog } from '@/host/log'
import { sdkCarrier } from '../carriers'
import { robotBy } from './chains'
import { noteHeard } from './heard'
import { giveOrder } from './orders'
import { forgetTopics } from './topics'

/** Opens the link to the controller anew. Topics flow from `listenToArm` on. */
export async function connectSdk(ip: string) {
  forgetTopics()
  const isOpen = await orFalse(sdkCarrier().connect(ip), 'connectSdk')
  if (isOpen) noteHeard()
  return isOpen
}

export async function disconnectSdk() {
  forgetTopics()
  return orFalse(sdkCarrier().disconnect(), 'disconnectSdk')
}

export const isSdkClosed = () => sdkCarrier().isClosed()

async function orFalse(outcome: Promise<boolean>, caller: string) {
  try {
    return await outcome
  } catch (error) {
    writeLog((error as Error).message, { level: 'WARN', module: 'SDK', caller })
    return false
  }
}

/**
 * The way to the robot: `getRobotProxy().getMotionControl().setSpeedFraction(1)`.
 * Awaited or not, chains leave in the order in which they were written: nothing overtakes a stop.
 */
export const getRobotProxy = () => robotBy(giveOrder)
