import { host } from '@/host/environment'
import { writeLog } from '@/host/log'
import { JsBridgeMethods } from '@/host/methods'
import { tell } from '@/kit/ask'
import { dispatch, state } from '@/store'
import { on } from '@/store/bus'
import { isHostLinked } from '@/store/web-config'
import { t } from '@/texts'
import { backendWs } from '../socket/backend-socket'
import { isStopping } from '../motion/until-confirmed'
import { disconnectSdk } from '../sdk/sdk'
import { putArmBack } from './before-leaving'
import { finishLastStop } from './bring-stops'
import { chosenConnection, endConnection, type Connection } from './connection'
import { forgetConnection } from './forget-connection'
import { backToChoice, ReasonToLeave, unreachableError } from './leaving'
import { forgetSoleUse } from './sole-use'

let closing: Promise<unknown> | undefined

/** Leaves the control box. */
export async function bothDisConnect() {
  const puttingBack = putArmBack()
  if (puttingBack) await puttingBack
  const left = chosenConnection()
  dispatch('ipConnect/cacheConnect', false)
  const isLeft = closeLinks()
  // Also a stop of the control box before, if this one was never reached. A host's link leads only to this one.
  if (!isHostLinked() || isStopping(left?.address)) finishLastStop()
  await isLeft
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
  forgetSoleUse() // another tablet may be the reason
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
