import { pause } from '@/shared/waiting/pause'
import type { ApiReply } from '@/shared/wire/api'

export interface Trouble {
  /** ms that pass before the call is made. */
  delay?: number
  /** Answered in place of the real reply. An SDK call gives a number as its code, and fails with a reply's message. */
  refuse?: ApiReply | number
  /** The call isn't made and gets no answer. An HTTP connection breaks, a socket stays. */
  drop?: boolean
}

/** What a test, or a developer who wants to see a screen in trouble, lets go wrong. */
export class Faults {
  /** By the path of a service or the name of an SDK call: `box.faults.calls.poweroff = { delay: 2000 }`. */
  readonly calls: Record<string, Trouble | undefined> = {}

  private readonly holds = new Map<string, (() => void)[]>()

  /** Keeps a call waiting until the function that it gives is called: no test has to be quicker than a `delay`. */
  hold(call: string) {
    if (!this.holds.has(call)) this.holds.set(call, [])
    return () => this.release(call)
  }

  /** What a call has to wait for, if anything: all others are made in the order of their coming. */
  waitOf(call: string) {
    const held = this.holds.get(call)
    if (held) return new Promise<void>((goOn) => held.push(goOn))
    const delay = this.calls[call]?.delay
    return delay ? pause(delay) : undefined
  }

  /** No call is troubled or held any more. */
  mendCalls() {
    for (const call of Object.keys(this.calls)) delete this.calls[call]
    for (const call of this.holds.keys()) this.release(call)
  }

  private release(call: string) {
    for (const goOn of this.holds.get(call) ?? []) goOn()
    this.holds.delete(call)
  }
}
