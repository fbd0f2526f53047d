import { WebSocket } from 'ws'

/** A socket for pages tested in Node. As in a browser, a failure is an event that nobody has to hear. */
export class BrowserSocket extends WebSocket {
  constructor(url: string) {
    super(url)
    this.on('error', () => {})
  }
}
