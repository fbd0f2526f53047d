/*
 * Puts each question about the backend's socket to the host over its bridge and keeps no state
 * here, so the address, port and `ms` that callers pass have no effect.
 */
import { JsBridge } from '../host/bridge'
import { JsBridgeMethods } from '../host/methods'
import type { BackendCarrier } from './backend-carrier'

const { closeBackendSocket, getConnectState, getServerIdAndClientId } = JsBridgeMethods

/** The host holds the backend's socket. */
export const hostBackend: BackendCarrier = {
  async connect() {
    const { backendConnectState, closeCode } = await getConnectState()
    // The close code counts only while the link is down; without one the result is 0.
    return backendConnectState || (closeCode ?? 0)
  },
  close: () => closeBackendSocket(),
  send: (message) => JsBridge.sendMessageToBackend(message),
  async hasConnected() {
    const { backendConnectState, sdkConnectState } = await getConnectState()
    return !!backendConnectState && !!sdkConnectState
  },
  getClientId: async () => (await getServerIdAndClientId()).clientId,
  getServerId: async () => (await getServerIdAndClientId()).serverId,
}
