/** The box's own wall clock. It can be set, and a test can put it wrong. */
export class Clock {
  /** ms ahead of this machine's clock. */
  offset = 0

  now() {
    return Date.now() + this.offset
  }
}
