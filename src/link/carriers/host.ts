/*
 * Carries both links over the host's bridge. Calls travel as chains of names and arguments through
 * `callVuroSdk`, and the local `call` wraps a single step whose outcome is yes or no.
 * Subscriptions go through `callVuroSdkRtde`, frames for the backend through `JsBridge`. No link
 * state is kept here: connecting only asks the host how its links stand.
 */
import type { BackendCarrier, SdkCarrier } from '.'
import { JsBridge } from '@/host/bridge'
import { JsBridgeMethods } from '@/host/methods'
import { WAITS } from '../waits'

const {
  callVuroSdk,
  callVuroSdkRtde,
  closeBackendSocket,
  getConnectState,
  getServerIdAndClientId,
} = JsBridgeMethods

async function call(name: string, ...args: unknown[]) {
  const answer = await hostSdk.call([{ name, args }], WAITS.call)
  // Both must hold: a successful answer with params 7 gives true, one with 0 or none gives false.
  return answer.success && !!answer.params
}

export const hostSdk: SdkCarrier = {
  connect: async () => !!(await getConnectState()).sdkConnectState,
  disconnect: () => call('disConnectFromServer'),
  isClosed: () => false,
  /** What a host says of its link is no word of the controller, which answers only where the page has logged in. */
  async ping(ms) {
    const { success } = await hostSdk.call([{ name: 'getRobotNames', args: [] }], ms)
    if (!success) throw new Error('The controller refuses')
  },
  call: (data, ms) => callVuroSdk({ target: 'RobotProxy', data }, ms),

  async stream(request) {
    if (request.type === 'unsubscribe') {
      await call('deleteRtdeTopicCallbacks', request.robotIndex, request.topics)
    } else if (request.type === 'subscribe') {
      const { robotIndex, topics: topicName, interval: frequency } = request
      const type = 'batchAddRtdeTopicCallbacks'
      await callVuroSdkRtde({ type, robotIndex, topicName, frequency })
    } else {
      // Asked one after the other: if the first rejects, the second is not sent.
      await callVuroSdkRtde({ type: 'registerVariableChangeEvent' })
      await callVuroSdkRtde({ type: 'registerScriptError' })
    }
  },
}

export const hostBackend: BackendCarrier = {
  async connect() {
    const { backendConnectState, closeCode } = await getConnectState()
    return backendConnectState || (closeCode ?? 0)
  },
  close: () => closeBackendSocket(),
  isClosed: () => false,
  mayHoldUs: () => false, // the host knows
  send: (message) => JsBridge.sendMessageToBackend(message),
  async hasConnected() {
    const { backendConnectState, sdkConnectState } = await getConnectState()
    // An open backend link alone isn't enough: with the controller's link down the result is false
    // too.
    return !!backendConnectState && !!sdkConnectState
  },
  getClientId: async () => (await getServerIdAndClientId()).clientId,
  getServerId: async () => (await getServerIdAndClientId()).serverId,
}
