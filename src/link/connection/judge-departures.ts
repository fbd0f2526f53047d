import { pause, poll } from '@/shared/waiting/pause'
import { dispatch, state } from '@/store'
import { isHostLinked } from '@/store/web-config'
import {
  areDeparturesInDoubt,
  departuresBefore,
  endDepartures,
  trustDepartures,
} from '../api/departures'
import { backendWs } from '../socket/backend-socket'
import { WAITS } from '../waits'
import { doServicesAnswer } from './backend'
import { unlessAborted, type Connection } from './connection'
import { checkConnect } from './supervisor'

/**
 * The controller is heard again. What had cut its link may have killed the backend's connections too: then the services
 * answer on a new one, but the socket of before stays silent. A backend that does neither is busy.
 */
export async function judgeDepartures(connection: Connection) {
  if (isHostLinked()) return judgeByHost(connection)
  const isUndecided = () => areDeparturesInDoubt() && state.ipConnect.bothWsRes
  while (isUndecided()) {
    const [isAlive] = await Promise.all([
      backendWs.hasConnected(WAITS.answer),
      pause(WAITS.answer, connection.signal), // an answer may have been held up
    ])
    if (!isAlive && !(await doServicesAnswer(connection))) continue
    if (isAlive || (await backendWs.hasConnected())) return trustDepartures()
    connection.signal.throwIfAborted()
    if (!isUndecided()) return
    endDepartures()
    dispatch('ipConnect/backendWsRes', false) // what has left since isn't in doubt
    void backendWs.close()
    checkConnect()
  }
}

/** A host may have opened its own link to the backend anew unseen, which then has another id. */
async function judgeByHost(connection: Connection) {
  const lost = departuresBefore()
  await poll(backendWs.hasConnected, WAITS.again, Boolean, connection.signal)
  await pause(WAITS.answer, connection.signal) // an answer may have been held up
  const id = await unlessAborted(connection, backendWs.getClientId())
  if (id === state.ipConnect.curWsId) return trustDepartures()
  dispatch('ipConnect/curWsId', id)
  endDepartures(lost)
}
