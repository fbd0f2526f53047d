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

  /** No call is troubled any more. */
  mendCalls() {
    for (const call of Object.keys(this.calls)) delete this.calls[call]
  }
}
