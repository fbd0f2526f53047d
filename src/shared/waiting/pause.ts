/** Waits, or rejects with the signal's reason as soon as that ends the wait. */
export function pause(ms: number, signal?: AbortSignal) {
  return new Promise<void>((resolve, reject) => {
    if (signal?.aborted) return reject(signal.reason)
    const end = () => {
      clearTimeout(timer)
      reject(signal!.reason)
    }
    const timer = setTimeout(() => {
      signal?.removeEventListener('abort', end)
      resolve()
    }, ms)
    signal?.addEventListener('abort', end, { once: true })
  })
}

/** True as soon as the signal ends. */
export const ended = (signal: AbortSignal) =>
  new Promise<true>((tell) =>
    signal.aborted ? tell(true) : signal.addEventListener('abort', () => tell(true)),
  )

const STEP = 100 // ms

/** Whatever an answer may be: `undefined` would look as if none had come. */
export type Told = object | string | number | boolean | null

/**
 * An answer that comes within `ms`. In short steps: what came while the page was busy is heard before the time is up.
 * `goesOn` is asked after each step, which takes so many ms, whether to wait for the next.
 */
export async function inTime<Answer extends Told>(
  ms: number,
  answer: Promise<Answer>,
  goesOn: (step: number) => boolean = () => true,
) {
  for (let left = ms; left > 0; left -= STEP) {
    const outcome = await Promise.race([answer, pause(STEP)])
    if (outcome !== undefined) return outcome
    if (!goesOn(STEP)) break
  }
  return undefined
}

/**
 * Asks again and again until the answer will do, each time after the answer before. An ask that fails is
 * made again as well; the signal ends it all.
 */
export async function poll<Answer>(
  ask: () => Promise<Answer>,
  every: number,
  isEnough: (answer: Answer) => boolean,
  signal?: AbortSignal,
): Promise<Answer> {
  for (;;) {
    const outcome = await ask().then(
      (answer) => ({ answer }),
      () => undefined,
    )
    signal?.throwIfAborted()
    if (outcome && isEnough(outcome.answer)) return outcome.answer
    await pause(every, signal)
  }
}
