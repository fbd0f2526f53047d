// How long the page waits for an answer of the control box, and before it asks again. It is made for a radio whose
// answers take up to a second or so, and which is away for some seconds now and then. All is in ms.
// Elsewhere stands what one place knows: how long the box works on something, how often a screen looks, and how a lost
// link is opened again (`connection/supervisor.ts`).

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
  tap: 4 * ROUND_TRIP + 300,
  /** The start of a program, which the box may have to write and check first. The operator sees that, and can stop it. */
  start: 20_000,
  /** Until a program that was taken is reported as running. */
  begin: TWO_TRIPS,
  /** Any other call, after which its link is looked at. */
  call: 5 * ROUND_TRIP,
  /** Any request to the backend, which may have to work for it. */
  request: 30_000,
  /** What a control box tells of itself before the page relies on it. */
  introduction: 10_000,
  /** One question to a box that may still be starting. */
  starting: 2500,
  /** What must end, or be put back, before the page leaves an arm. A controller that doesn't answer keeps nobody. */
  leaving: TWO_TRIPS,
  /** A start that is under way by then. The stop after it needs the rest of that time. */
  lastStart: TWO_TRIPS - 500,
  /** A new connection, and a first answer on it. */
  opening: TWO_TRIPS,
  /** All that it takes until the controller's link can be used. */
  link: 20_000,
  /** What has passed before, judged anew by the box. Save and Play wait no longer for that. */
  verdicts: 2000,
  /** Before the box is asked again what it has not told yet. */
  again: 500,
  /** A stop that has not arrived goes out until then. Whoever stood there with the tablet may have left since. */
  stop: 60_000,
  /** Before a stop without an answer is sent again. */
  resendStop: 250,
  /** Before a request that has failed is sent again. */
  resend: 1000,
  /** The same for the arm, which the backend connects to anew. */
  resendArm: 1500,
  /** The same for what gives the box more to do, such as opening a program. */
  resendWork: 2000,
  /** The same for what screens show, each time that it fails. The last one goes on. */
  rereads: [1000, 1000, 2000, 5000],
  /** For as long a change is sent again: one request may take 30 s of it, and a dead link may be missed for 17 s. */
  insisting: 40_000,
  /** An order without an answer may still be carried out until then. */
  forgotten: 60_000,
} as const
