import type { BackendWsMessage } from '../shared/wire/socket'
import { webConfig } from '../store/web-config'
import { hostBackend } from './backend-host'
import { ownBackend } from './backend-own'

/** Who holds the backend's socket: this page or the host. */
export interface BackendCarrier {
  /** True when it is open, else the code with which the backend closed it, 0 when it gave none. */
  connect(ip: string, port?: number): Promise<true | number>
  close(): Promise<void>
  send(message: BackendWsMessage): void
  hasConnected(ms?: number): Promise<boolean>
  getClientId(ms?: number): Promise<string>
  getServerId(ms?: number): Promise<string>
}

export const carrier = () => (webConfig().sdkType === 'nativeSdk' ? hostBackend : ownBackend)
