import { watch } from 'vue'
import { SocketClient } from '@/link/carriers/socket-client'
import { unlessAborted, type BoxTarget } from '@/link/connection/connection'
import { pause } from '@/shared/waiting/pause'
import { APP_STORE_CHANNEL, type AppStoreMessage } from '@/shared/wire/app-store'
import { PORTS } from '@/shared/wire/ports'
import { state } from '@/store'
import { readMessage } from './shapes'

const RECONNECT_DELAY = 5000 // ms
const HEARTBEAT_INTERVAL = 10_000 // ms

interface Listener {
  /** Called each time the channel opens: what was pushed while it was closed is lost. */
  opened(): void
  hear(message: AppStoreMessage): void
}

/** What the store pushes. The channel opens again and again, until its connection ends. */
export class AppStoreWebSocket {
  isOpen = false

  constructor(
    private connection: BoxTarget,
    private listener: Listener,
  ) {
    void this.keepOpen()
  }

  private async keepOpen() {
    const { signal } = this.connection
    while (!signal.aborted) {
      await this.listen().catch(() => {}) // the store's requests tell that it is away
      await pause(RECONNECT_DELAY, signal).catch(() => {})
    }
  }

  /** Listens for as long as one socket lasts. */
  private async listen() {
    let heartbeat: ReturnType<typeof setInterval> | undefined
    const resetHeartbeat = () => {
      clearInterval(heartbeat)
      heartbeat = setInterval(() => socket.send('ping'), HEARTBEAT_INTERVAL)
    }
    const take = (frame: string) => {
      if (frame === 'pong') return resetHeartbeat()
      const message = readMessage(frame)
      if (message) this.listener.hear(message)
    }

    let end = () => {}
    const ended = new Promise<void>((resolve) => (end = resolve))
    const url = `ws://${this.connection.address}:${PORTS.appStore}${APP_STORE_CHANNEL}`
    const socket = new SocketClient(url, take, end, { isLink: false })
    // What has cut the backend's link may have killed this one without a word.
    const stopWatching = watch(() => state.ipConnect.backendWsRes, end, { flush: 'sync' })
    try {
      await unlessAborted(this.connection, socket.opened)
      this.isOpen = true
      resetHeartbeat()
      this.listener.opened()
      await unlessAborted(this.connection, ended)
    } finally {
      stopWatching()
      this.isOpen = false
      clearInterval(heartbeat)
      void socket.close()
    }
  }
}
