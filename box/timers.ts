/** The timers of one boot: all end with it. One that fails is reported, and ends nothing else. */
export class Timers {
  private over = new AbortController()
  private running = new Set<NodeJS.Timeout>()

  /** For `pause(ms, signal)`. */
  readonly signal = this.over.signal

  /** `every` and `after` give what ends them sooner. */
  every(ms: number, action: () => unknown) {
    return this.own(setInterval(() => attempt(action), ms))
  }

  after(ms: number, action: () => unknown) {
    const end = this.own(
      setTimeout(() => {
        end()
        void attempt(action)
      }, ms),
    )
    return end
  }

  end() {
    this.over.abort()
    this.running.forEach(clearTimeout)
  }

  private own(timer: NodeJS.Timeout) {
    if (this.signal.aborted) clearTimeout(timer)
    else this.running.add(timer)
    return () => {
      clearTimeout(timer)
      this.running.delete(timer)
    }
  }
}

export async function attempt(action: () => unknown) {
  try {
    await action()
  } catch (error) {
    reportFailure(error)
  }
}

/** Of work that nobody waits for. What ended with its boot hasn't failed. */
export function reportFailure(error: unknown) {
  if ((error as Error | undefined)?.name !== 'AbortError')
    console.warn('The box went on after', error)
}
