import { Refusal } from '../doors/refusal'

const LAST_MOMENT = Date.UTC(9999, 0)

/** The box's own wall clock. It can be set, and a test can put it wrong. */
export class Clock {
  private ahead = 0

  /** ms ahead of this machine's clock. */
  get offset() {
    return this.ahead
  }

  set offset(offset: number) {
    const time = Date.now() + offset
    if (!(time >= 0 && time < LAST_MOMENT)) throw new Refusal(400, 'That is no time', '时间无效')
    this.ahead = offset
  }

  now() {
    return Date.now() + this.ahead
  }
}
