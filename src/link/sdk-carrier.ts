/*
 * Describes the link to the controller and picks who carries it, so that callers need not know
 * which one it is.
 */
import type { PORTS } from '../shared/wire/ports'
import type { SdkAnswer, SdkCall } from '../shared/wire/sdk'
import type { TopicRequest } from '../shared/wire/topics'
import { webConfig } from '../store/web-config'
import { hostSdk } from './sdk-host'
import { ownSdk } from './sdk-socket'

/** Who holds the link to the controller: this page or the host. */
export interface SdkCarrier {
  connect(ip: string, ports?: Record<keyof typeof PORTS, number>): Promise<boolean>
  disconnect(): Promise<boolean>
  isAlive(ms: number): Promise<boolean>
  call(chain: SdkCall[], ms?: number): Promise<SdkAnswer>
  stream(request: TopicRequest): Promise<void>
}

/**
 * The setting is read at every call; anything but `nativeSdk` means the page's own sockets.
 */
export const carrier = () => (webConfig().sdkType === 'nativeSdk' ? hostSdk : ownSdk)
