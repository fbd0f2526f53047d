import { shallowRef } from 'vue'

/** Where the rows of a feed come from. Every answer is in order, the oldest first. */
export interface FeedSource<Row> {
  keyOf(row: Row): string | number
  /** Below 0 when `a` is the older one. */
  compare(a: Row, b: Row): number
  /** The newest rows. Where there is no `next`, all there are. */
  recent(limit: number, signal: AbortSignal): Promise<Row[]>
  next?(after: Row, limit: number, signal: AbortSignal): Promise<Row[]>
  past?(before: Row, limit: number, signal: AbortSignal): Promise<Row[]>
  /** Asked for what follows it, the source begins with that row again. Needed to `sift`. */
  justBefore?(row: Row): Row
}

const CATCH_UP = 3000

/** Rows that grow at both ends, with one request at a time: each answer moves the place where the next begins. */
export class Feed<Row> {
  readonly rows = shallowRef<readonly Row[]>([])
  /** Older rows can be had. */
  readonly hasPast = shallowRef(false)

  private oldest?: Row
  private newest?: Row
  private isBehind = false
  private life = new AbortController()
  private turn: Promise<unknown> = Promise.resolve()
  private reachingBack?: Promise<void>

  constructor(
    readonly source: FeedSource<Row>,
    /** Rows a request, and those that stay when the newest are in view. */
    private size = { page: 30, most: 1000 },
  ) {}

  /** Loads what has come since, or the newest rows at first. */
  advance() {
    return this.ask(async (signal) => {
      const { next } = this.source
      if (!next || !this.newest) return this.begin(this.size.page, signal)
      const limit = this.isBehind ? CATCH_UP : this.size.page
      const rows = await next(this.newest, limit, signal)
      signal.throwIfAborted()
      if (rows.length === CATCH_UP) return this.begin(this.size.page, signal) // a pull brings the rest
      this.isBehind = rows.length === limit
      this.newest = rows.at(-1) ?? this.newest
      this.merge(rows)
    })
  }

  /** Loads older rows. While that lasts, asking again changes nothing. */
  reachBack() {
    this.reachingBack ??= this.ask(async (signal) => {
      if (!this.hasPast.value || !this.oldest) return
      const rows = await this.source.past!(this.oldest, this.size.page, signal)
      signal.throwIfAborted()
      this.hasPast.value = rows.length === this.size.page
      this.oldest = rows[0] ?? this.oldest
      this.merge(rows)
    }).finally(() => (this.reachingBack = undefined))
    return this.reachingBack
  }

  /** Only the newest rows stay. */
  restart(limit: number) {
    this.dropAnswers()
    return this.ask((signal) => this.begin(limit, signal))
  }

  /** The source gives other rows from now on: what still belongs here stays, and the gaps are filled. */
  sift(belongs: (row: Row) => boolean) {
    this.dropAnswers()
    this.rows.value = this.rows.value.filter(belongs)
    this.hasPast.value = !!this.source.past
    this.newest = this.oldest && this.source.justBefore?.(this.oldest)
    this.isBehind = true
    return this.advance()
  }

  /** Keeps the memory flat, for a view that shows the newest rows. What goes can be loaded again. */
  trim() {
    if (!this.source.past || this.rows.value.length <= this.size.most) return
    this.rows.value = this.rows.value.slice(-this.size.most)
    this.oldest = this.rows.value[0]
    this.hasPast.value = true
  }

  private async begin(limit: number, signal: AbortSignal) {
    const rows = await this.source.recent(limit, signal)
    signal.throwIfAborted()
    this.rows.value = rows
    this.hasPast.value = !!this.source.past && rows.length === limit
    this.oldest = rows[0]
    this.newest = rows.at(-1)
    this.isBehind = false
  }

  private merge(more: Row[]) {
    if (!more.length) return
    const { keyOf, compare } = this.source
    const all = new Map([...more, ...this.rows.value].map((row) => [keyOf(row), row]))
    this.rows.value = [...all.values()].sort(compare)
  }

  private ask(work: (signal: AbortSignal) => Promise<void>) {
    const { signal } = this.life
    const turn = this.turn.then(() => {
      signal.throwIfAborted()
      return work(signal)
    })
    this.turn = turn.catch(() => {})
    return turn
  }

  private dropAnswers() {
    this.life.abort()
    this.life = new AbortController()
  }
}
