import { writeLog } from '@/host/log'
import { emit } from '@/store/bus'
import { WAITS } from '../waits'

/** A socket of text frames, from its opening to its end. */
export class SocketClient {
  private readonly socket: WebSocket
  readonly opened: Promise<void>

  /** `lost` hears the close code of an end that nobody here asked for. Of a link to the box, its supervisor hears too. */
  constructor(
    url: string,
    take: (frame: string) => void,
    lost: (code: number) => void,
    { isLink = true } = {},
  ) {
    this.socket = new WebSocket(url)
    this.socket.onmessage = ({ data }) => {
      try {
        take(data)
      } catch (error) {
        log(`${(error as Error).message}: ${String(data).slice(0, 200)}`) // the next frame may be a good one
      }
    }
    this.socket.onclose = ({ code }) => {
      lost(code)
      if (isLink) emit('linkLost')
    }

    this.opened = new Promise((resolve, reject) => {
      const timer = setTimeout(() => {
        reject(new Error('WS connect timeout than 3s.'))
        void this.close()
      }, WAITS.opening)
      this.socket.onopen = () => {
        clearTimeout(timer)
        resolve()
      }
      this.socket.addEventListener('close', () => {
        clearTimeout(timer)
        reject(new Error(`No connection to ${url}`))
      })
    })
  }

  get isOpen() {
    return this.socket.readyState === WebSocket.OPEN
  }

  /** Only an open socket takes it. */
  send(frame: string) {
    this.socket.send(frame)
  }

  /** Nothing more arrives from now on. Whether the other side has closed as well, rather than fallen silent. */
  async close() {
    this.socket.onmessage = this.socket.onclose = null
    if (this.socket.readyState === WebSocket.CLOSED) return false
    return new Promise<boolean>((resolve) => {
      const timer = setTimeout(() => {
        log('WS close timeout than 3s.')
        resolve(false)
      }, WAITS.opening)
      this.socket.addEventListener('close', ({ wasClean }) => {
        clearTimeout(timer)
        resolve(wasClean)
      })
      this.socket.close()
    })
  }
}

const log = (line: string) =>
  writeLog(line, { level: 'WARN', module: 'CONNECT', caller: 'SocketClient' })
