/*
 * Carries the SDK link over the bridge to the host: calls go out as chains, topics through a
 * channel of their own.
 */
import { JsBridgeMethods } from '../host/methods'
import type { SdkCarrier } from './sdk-carrier'

const { callVuroSdk, callVuroSdkRtde, getConnectState } = JsBridgeMethods

const call = async (name: string, ...args: unknown[]) => {
  const answer = await hostSdk.call([{ name, args }])
  // True needs both a call that succeeded and a truthy result.
  return answer.success && !!answer.params
}

/** The host holds the links to the controller. */
export const hostSdk: SdkCarrier = {
  // This only asks whether the host is connected: `ip` and `ports` are not used.
  connect: async () => !!(await getConnectState()).sdkConnectState,
  disconnect: () => call('disConnectFromServer'),
  isAlive: (ms) => call('hasConnect', ms),
  call: (data) => callVuroSdk({ target: 'RobotProxy', data }),

  async stream(request) {
    if (request.type === 'unsubscribe') {
      await call('deleteRtdeTopicCallbacks', request.robotIndex, request.topics)
    } else if (request.type === 'subscribe') {
      // The bridge has other names for these: `topics` goes as `topicName`, `interval` as
      // `frequency`.
      const { robotIndex, topics: topicName, interval: frequency } = request
      const type = 'batchAddRtdeTopicCallbacks'
      await callVuroSdkRtde({ type, robotIndex, topicName, frequency })
    } else {
      await callVuroSdkRtde({ type: 'registerVariableChangeEvent' })
      await callVuroSdkRtde({ type: 'registerScriptError' })
    }
  },
}
