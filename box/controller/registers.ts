import { EventEmitter, once } from 'node:events'

/** Named values by which pages, scripts and the controller's services talk to each other. */
export class Registers {
  private values = new Map<string, unknown>()
  private services = new Map<string, () => unknown>()
  private written = new EventEmitter()

  /** Like the controller, it answers the fallback for a name that has no value of that type. */
  get<Value>(name: string, fallback: Value) {
    const value = this.services.has(name) ? this.services.get(name)!() : this.values.get(name)
    return typeof value === typeof fallback ? (value as Value) : fallback
  }

  set(name: string, value: unknown) {
    this.values.set(name, value)
    this.written.emit(eventOf(name), value)
    return 0
  }

  /** A value that a service keeps true. No write changes it. */
  provide(name: string, read: () => unknown) {
    this.services.set(name, read)
  }

  onWrite(name: string, act: (value: unknown) => void) {
    this.written.on(eventOf(name), act)
  }

  /** The value that is written next. */
  async next(name: string, signal: AbortSignal) {
    const [value] = await once(this.written, eventOf(name), { signal })
    return value as unknown
  }
}

/** Any name may be written, also "error", which means something to an emitter. */
const eventOf = (name: string) => `written ${name}`
