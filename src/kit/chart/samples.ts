const KEPT = 600 // s
const DROPPED_AT_ONCE = 100

/** Values that come at a fixed period, for a chart. They are too many, and come too fast, for Vue's reactivity. */
export class Samples {
  /** Since the last `clear`, also those that are no longer kept. */
  count = 0
  /** The largest amount among them. */
  peak = 0
  private rows: (number | null)[][] = []
  private listeners = new Set<() => void>()

  /** `period` in s. */
  constructor(readonly period: number) {}

  /** Of the last one; the first has 0. */
  get time() {
    return Math.max(0, this.count - 1) * this.period
  }

  get latest() {
    return this.rows.at(-1)
  }

  /** A row has a value for each line; null leaves a gap. */
  add(row: (number | null)[]) {
    this.rows.push(row)
    this.count++
    this.peak = Math.max(this.peak, ...row.map((value) => Math.abs(value ?? 0)))
    if (this.rows.length > KEPT / this.period + DROPPED_AT_ONCE)
      this.rows.splice(0, DROPPED_AT_ONCE)
    this.tell()
  }

  clear() {
    this.rows = []
    this.count = this.peak = 0
    this.tell()
  }

  /** The one that is nearest to a time. */
  at(time: number): (number | null)[] | undefined {
    return this.rows[Math.round(time / this.period) - this.dropped]
  }

  /** The samples that a chart from one time to another needs, with their times. */
  between(from: number, to: number) {
    const first = Math.max(this.dropped, Math.floor(from / this.period))
    const end = Math.max(first, Math.ceil(to / this.period) + 1)
    const rows = this.rows.slice(first - this.dropped, end - this.dropped)
    return { rows, times: rows.map((_, place) => (first + place) * this.period) }
  }

  /** Gives the way to stop. */
  listen(listener: () => void) {
    this.listeners.add(listener)
    return () => void this.listeners.delete(listener)
  }

  private get dropped() {
    return this.count - this.rows.length
  }

  private tell() {
    for (const listener of this.listeners) listener()
  }
}
