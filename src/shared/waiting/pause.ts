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
