import { clamp } from '@/shared/formats/numbers'

/** Somewhat more than the 100 ms between two deliveries, so that a late one doesn't stop the arm. */
const REACH = 130

/** Leads numbers evenly from one delivery to the next. */
export class Glide {
  private from: readonly number[] = []
  private to: readonly number[] = []
  private start = 0

  constructor(private show: (now: number[]) => void) {}

  /** The first numbers, and as many others as before, are shown at once. */
  aim(to: readonly number[], now = performance.now()) {
    this.from = this.to.length === to.length ? this.at(now) : to
    this.to = to
    this.start = now
  }

  /** Shows them as they are now, and tells whether they are still on their way. */
  step(now = performance.now()) {
    if (this.to.length) this.show(this.at(now))
    return now < this.start + REACH
  }

  private at(now: number) {
    const share = clamp((now - this.start) / REACH, 0, 1)
    return this.to.map((value, i) => this.from[i] + (value - this.from[i]) * share)
  }
}
