import { EventEmitter, once } from 'node:events'

/** Named values by which pages and scripts talk to each other. */
export class Registers {
  private written = new EventEmitter()

  set(name: string, value: unknown) {
    this.written.emit(name, value)
    return 0
  }

  /** The value that is written next. */
  async next(name: string, signal: AbortSignal) {
    const [value] = await once(this.written, name, { signal })
    return value as unknown
  }
}
