import { host } from '@/host/environment'
import { writeLog } from '@/host/log'
import { JsBridgeMethods } from '@/host/methods'
import { tell } from '@/kit/ask'
import type { ControllerInfo } from '@/shared/robot/machine'
import { poll } from '@/shared/waiting/pause'
import { dispatch, state } from '@/store'
import { on } from '@/store/bus'
import { backendSupportProgramTree } from '@/store/getters'
import { isHostLinked } from '@/store/web-config'
import { t } from '@/texts'
import { backendWs } from '../socket/backend-socket'
import { armBeingStopped, isStopping, stopsUnderWay } from '../motion/until-confirmed'
import { disconnectSdk } from '../sdk/sdk'
import { putArmBack } from './before-leaving'
import {
  beginConnection,
  chosenConnection,
  endConnection,
  inBackground,
  type Connection,
} from './connection'
import { goOnStopping } from './controller'
import { backToChoice, ReasonToLeave, unreachableError } from './leaving'
import { forgetLiveValues } from './live-values'

const LOOK_EVERY = 500 // ms

let closing: Promise<unknown> | undefined

/** Leaves the control box. */
export async function bothDisConnect() {
  const puttingBack = putArmBack()
  if (puttingBack) await puttingBack
  const left = chosenConnection()
  dispatch('ipConnect/cacheConnect', false)
  const isLeft = closeLinks()
  if (left && isStopping(left.address)) inBackground(finishStop(left))
  await isLeft
}

/** Where something is being stopped. */
type Place = Pick<Connection, 'address' | 'arm'>

/** For a page that was loaded anew, and isn't to connect again. */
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

/** Ends the connection at once. */
export async function closeLinks() {
  endConnection()
  // A host opens a link again only if it wasn't told to close it.
  const isNeeded = isHostLinked() && isStopping(chosenConnection()?.address)
  closing ??= Promise.allSettled([isNeeded || disconnectSdk(), backendWs.close()]).finally(
    () => (closing = undefined),
  )
  forgetConnection()
  await closing
}

/** What a connection, or the page's last visit, has left in the store is no longer true. */
export function forgetConnection() {
  // A tree stays in the backend; a document is the page's own, and so is what was not saved of it.
  if (backendSupportProgramTree.value) dispatch('data/isTempProgram', false)
  forgetLiveValues('box')
}

/** A part of a connection's work. It ends with the connection, and ends it when it can't go on. */
export async function runOrDisconnect(connection: Connection, task: () => Promise<unknown>) {
  try {
    await task()
    return true
  } catch (error) {
    if (connection.signal.aborted) return false
    writeLog(String(error), { level: 'ERROR', module: 'CONNECT' })
    void leave(error instanceof ReasonToLeave ? error : unreachableError(connection))
    return false
  }
}

async function leave({ message, manner }: ReasonToLeave) {
  const { title = t('Error'), type = 'error', next = backToChoice } = manner
  const isLeft = bothDisConnect()
  void host()?.closeSplash()
  void JsBridgeMethods.steeringJumpVistrel({ isErrorSource: true }) // where others are in front of the page
  if (message) await tell(message, { title, type, button: t('Confirm'), owner: 'page' })
  await isLeft
  if (!state.ipConnect.cacheConnect) next()
}

on('connectionTaken', ({ deviceName, appIp }) => {
  const by = `${deviceName}(${appIp})`
  const text = t(
    'Your connection has been taken over by %1 using an administrator code for control',
    by,
  )
  void leave(new ReasonToLeave(text, { title: t('Connection has been taken over'), type: 'info' }))
})
