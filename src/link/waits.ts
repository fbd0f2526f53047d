// How long the page waits for the other end. It is made for a radio whose answers take up to a second or so, and which
// is away for some seconds now and then. All is in ms.

/** From a question to its answer, at worst. */
const ROUND_TRIP = 1200
const TWO_TRIPS = 2 * ROUND_TRIP + 600

export const WAITS = {
  /** Live values come every 100: until then the controller counts as heard without a gap. */
  heard: 300,
  /**
   * A silence after which nobody who stands at the arm expects an order any more. One that is under way is called off, and
   * the start of a move that is held arrives within it or not at all.
   */
  silence: 1000,
  /** A silence after which the link itself is looked at. */
  doubt: 2000,
  /** One question, or what the controller reports by itself after an order. */
  answer: ROUND_TRIP + 300,
  /** An order, which the controller answers when it has begun. */
  order: ROUND_TRIP + 800,
  /** What a tap has begun: a few questions, one after the other. */
  tap: 4 * ROUND_TRIP,
  /** The start of a program, which the box may have to write and check first. The operator sees that, and can stop it. */
  start: 20_000,
  /** Until a program that was taken is reported as running. */
  begin: TWO_TRIPS,
  /** Any other call, after which its link is looked at. */
  call: 5 * ROUND_TRIP,
  /** What must end, or be put back, before the page leaves an arm. A controller that doesn't answer keeps nobody. */
  leaving: TWO_TRIPS,
  /** A new connection, and a first answer on it. */
  opening: TWO_TRIPS,
  /** What has passed before, judged anew by the box. Save and Play wait no longer for that. */
  verdicts: 2000,
  /** Before the box is asked again what it has not told yet. */
  again: 500,
  /** An order without an answer may still be carried out until then. */
  forgotten: 60_000,
} as const
