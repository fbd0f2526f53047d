import type { SdkAnswer, SdkCall } from '@/shared/wire/sdk'
import type { BackendWsMessage } from '@/shared/wire/socket'
import type { TopicRequest } from '@/shared/wire/topics'
import { isHostLinked } from '@/store/web-config'
import { hostBackend, hostSdk } from './host'
import { ownBackend } from './own-backend'
import { ownSdk } from './own-sdk'

/** The link to the controller. */
export interface SdkCarrier {
  connect(ip: string): Promise<boolean>
  disconnect(): Promise<boolean>
  /** Known without asking. A host's links are known only by its reports. */
  isClosed(): boolean
  /** Asks something that costs the controller nothing. Rejects without an answer within `ms`. */
  ping(ms: number): Promise<unknown>
  /** `ms`: how long its answer may take. */
  call(chain: SdkCall[], ms: number): Promise<SdkAnswer>
  stream(request: TopicRequest): Promise<void>
}

/** The link to the backend. */
export interface BackendCarrier {
  /** True when it is open, else the code with which the backend closed it, 0 when it gave none. */
  connect(ip: string): Promise<true | number>
  close(): Promise<void>
  isClosed(): boolean
  /** Our last socket there ended without a word from the backend, which may not have noticed yet. */
  mayHoldUs(ip: string): boolean
  send(message: BackendWsMessage): void
  hasConnected(ms?: number): Promise<boolean>
  getClientId(ms?: number): Promise<string>
  getServerId(ms?: number): Promise<string>
}

/** The page holds the links itself, or the host does. */
export const sdkCarrier = () => (isHostLinked() ? hostSdk : ownSdk)
export const backendCarrier = () => (isHostLinked() ? hostBackend : ownBackend)
