import { writeLog } from '@/host/log'
import { JsBridgeMethods } from '@/host/methods'
import type { ControllerInfo } from '@/shared/robot/machine'
import { pause, poll } from '@/shared/waiting/pause'
import { dispatch, state } from '@/store'
import { isHostLinked } from '@/store/web-config'
import { armBeingStopped, isStopping, stopsUnderWay } from '../motion/until-confirmed'
import { repeatStop } from '../power/soft-stop'
import { willBeHeard } from '../sdk/heard'
import { disconnectSdk, getRobotProxy } from '../sdk/sdk'
import { WAITS } from '../waits'
import { beginConnection, endConnection, inBackground, type Connection } from './connection'
import { openForStop } from './controller'
import { forgetConnection } from './forget-connection'

// How a stop reaches a control box that the page isn't linked to: because the link is lost, isn't open yet after a
// reload, or was left.

const RETRY_AFTER = 200 // ms
const LOOK_EVERY = 500 // ms

/**
 * Brings stops to their controller while the page isn't linked to it, beside all else: that needs neither a place at the
 * backend nor its answer. Ends with the connection.
 */
export async function bringStops(connection: Connection) {
  const { address, signal } = connection
  const log = (error: Error) => writeLog(`STOP: ${error}`, { level: 'WARN', module: 'SDK' })
  for (;;) {
    await pause(RETRY_AFTER, signal)
    const { controlWsRes, robotArmNameList } = state.ipConnect
    if (controlWsRes || !isStopping(address)) continue
    const isOpen = robotArmNameList.length && (await willBeHeard(WAITS.answer))
    if (!isOpen) await openForStop(connection).catch(log)
  }
}

/** The page may have been loaded anew: it warns as before, and a host may still have the link. */
export function goOnStopping(connection: Connection) {
  if (isStopping(connection.address)) {
    void getRobotProxy().selectRobot(connection.arm)
    repeatStop(connection)
  }
  inBackground(bringStops(connection))
}

/** Where something is being stopped. */
type Place = Pick<Connection, 'address' | 'arm'>

/** For a page that isn't to connect again: it was loaded anew, or has left its control box. */
export function finishLastStop() {
  const [stop] = stopsUnderWay()
  if (stop) inBackground(finishStop(stop))
}

/** In a host, a page that was loaded anew may not find its control box for a while: what it was stopping can't wait. */
export function forgetLastVisit(address: string) {
  const arm = armBeingStopped(address)
  forgetConnection()
  if (arm !== undefined) keepStopping({ address, arm })
}

/** Only the next connection ends this. */
function keepStopping({ address, arm }: Place) {
  const connection = beginConnection({ ip: address } as ControllerInfo, arm) // a stop needs to know no more
  dispatch('ipConnect/selectRobotArmIndex', arm)
  if (isHostLinked()) inBackground(endWithHost(connection))
  goOnStopping(connection)
  return connection
}

/** Who leaves doesn't take back a stop. */
async function finishStop(place: Place) {
  const connection = keepStopping(place)
  const isDelivered = async () => !isStopping(connection.address)
  await poll(isDelivered, LOOK_EVERY, Boolean, connection.signal)
  void disconnectSdk()
  endConnection()
  forgetConnection()
}

/** A host may go on to another control box, where nobody has given that stop. One that names none has not. */
async function endWithHost({ address, signal }: Connection) {
  const isElsewhere = ({ ip }: { ip: string }) => !!ip && ip !== address
  await poll(JsBridgeMethods.currentConnectedDevice, LOOK_EVERY, isElsewhere, signal)
  endConnection()
}
