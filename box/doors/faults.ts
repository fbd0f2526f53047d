import type { ApiReply } from '@/shared/wire/api'

export interface Trouble {
  /** ms that the answer takes longer. */
  delay?: number
  /** Answered in place of the real reply. */
  refuse?: ApiReply
  /** No answer at all: the connection breaks. */
  drop?: boolean
}

/** What a test, or a developer who wants to see a screen in trouble, lets go wrong. */
export class Faults {
  /** By the path of a service: `box.faults.calls['/api/file/load'] = { delay: 2000 }`. */
  readonly calls: Record<string, Trouble | undefined> = {}
}
