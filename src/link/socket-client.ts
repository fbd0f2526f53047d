import { writeLog } from '../host/log'

const LIMIT = 3000 // ms, for opening and for closing

/** One socket of text frames at a time. A frame that can't be read leaves the others alone. */
export class SocketClient {
  private socket?: WebSocket

  /** `lost` hears of every end that nobody here asked for, with its close code. */
  constructor(
    private readonly take: (frame: string) => void,
    private readonly lost: (code: number) => void = () => {},
  ) {}

  get isOpen() {
    return this.socket?.readyState === WebSocket.OPEN
  }

  /** Resolves once the socket is open; `close` ends a try that is under way. */
  async open(url: string) {
    void this.close()
    const socket = (this.socket = new WebSocket(url))
    socket.onmessage = ({ data }) => this.read(data)
    socket.onclose = ({ code }) => {
      this.socket = undefined
      this.lost(code)
    }

    await new Promise<void>((resolve, reject) => {
      const timer = setTimeout(() => {
        reject(new Error('WS connect timeout than 3s.'))
        void this.close()
      }, LIMIT)
      socket.onopen = () => {
        clearTimeout(timer)
        resolve()
      }
      socket.addEventListener('close', () => {
        clearTimeout(timer)
        reject(new Error(`No connection to ${url}`))
      })
    })
  }

  send(frame: string) {
    if (!this.isOpen) throw new Error('can not send msg to serve, current client status not ready')
    this.socket!.send(frame)
  }

  /** From now on nothing more arrives; resolves when the other side has closed as well. */
  async close() {
    const socket = this.socket
    this.socket = undefined
    if (!socket) return
    socket.onmessage = socket.onclose = null
    await new Promise<void>((resolve) => {
      const timer = setTimeout(() => {
        writeLog('WS close timeout than 3s.', { module: 'CONNECT', caller: 'close' })
        resolve()
      }, LIMIT)
      socket.addEventListener('close', () => {
        clearTimeout(timer)
        resolve()
      })
      socket.close()
    })
  }

  private read(frame: string) {
    try {
      this.take(frame)
    } catch (error) {
      const line = `${(error as Error).message}: ${frame.slice(0, 200)}`
      writeLog(line, { level: 'WARN', module: 'CONNECT', caller: 'read' })
    }
  }
}
