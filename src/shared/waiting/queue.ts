/** Work that is done piece by piece: each begins when the one before has ended, however it did. */
export function queue() {
  let last: Promise<unknown> = Promise.resolve()
  return <T>(work: () => T | Promise<T>) => {
    const result = last.then(work)
    last = result.catch(() => {})
    return result
  }
}
