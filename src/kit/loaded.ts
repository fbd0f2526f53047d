import { shallowReactive, watch } from 'vue'
import { writeLog } from '@/host/log'
import { isHandled } from '@/shared/waiting/handled'
import { state } from '@/store'
import { armIsReady } from '@/store/getters'
import { useScope } from './scope'

export interface Loaded<Value, Args extends unknown[] = []> {
  /** The last good answer. Not set: it isn't known. */
  readonly value: Value | undefined
  readonly loading: boolean
  /** The last read failed; `value` is still that of the one before. */
  readonly failed: boolean
  /** Gives the answer, or nothing when the read failed or was overtaken. It never rejects. */
  reload(...args: Args): Promise<Value | undefined>
  /** Gives up the read that is under way. */
  cancel(): void
  /** Forgets the value as well. */
  drop(): void
}

/** What a page needs before it can be used. */
export interface Read extends Pick<Loaded<unknown>, 'value' | 'loading' | 'failed' | 'reload'> {
  /** What is shown is being stored: another choice would be taken for the stored one. */
  readonly isApplying?: boolean
  /** The box is still at work on an earlier change, and what is shown is from before that. */
  readonly isOld?: boolean
}

/** Something that is read again and again, where the latest answer wins. Components take `useLoaded`. */
export function loadable<Value, Args extends unknown[] = []>(
  read: (signal: AbortSignal, ...args: Args) => Promise<Value>,
): Loaded<Value, Args> {
  let latest = new AbortController()
  const loaded = shallowReactive({
    value: undefined as Value | undefined,
    loading: false,
    failed: false,

    async reload(...args: Args) {
      latest.abort()
      const { signal } = (latest = new AbortController())
      loaded.loading = true
      try {
        const value = await read(signal, ...args)
        if (signal.aborted) return undefined
        Object.assign(loaded, { value, failed: false, loading: false })
        return value
      } catch (error) {
        if (signal.aborted) return undefined
        if (!isHandled(error)) writeLog(`Not loaded: ${error}`, { level: 'WARN' })
        Object.assign(loaded, { failed: true, loading: false })
      }
    },

    cancel() {
      latest.abort()
      loaded.loading = false
    },

    drop() {
      loaded.cancel()
      Object.assign(loaded, { value: undefined, failed: false })
    },
  })
  return loaded
}

const isLinked = () => state.ipConnect.backendWsRes && armIsReady.value

/**
 * Reads whenever the component is shown, and rests while it is hidden. `subject` gives what the value is about, such
 * as a name: when that changes, the value is dropped at once and read anew. A read that failed is repeated when the
 * link is back; show a `<retry-note>` for any other failure.
 */
export function useLoaded<Value>(
  read: (signal: AbortSignal) => Promise<Value>,
  subject: () => unknown = () => undefined,
): Loaded<Value> {
  const loaded = loadable(read)
  const { reload } = loaded
  let isShown = false
  let shownSubject = subject()
  let reading: ReturnType<typeof reload> | undefined
  loaded.reload = async () => (isShown ? (reading = reload()) : undefined)

  /** What was on its way when the link was lost fails only after that is back. */
  async function repeatFailed() {
    await reading
    if (loaded.failed && !loaded.loading) await loaded.reload()
  }

  useScope().own(() => {
    isShown = true
    const stop = watch(
      subject,
      (now) => {
        if (now !== shownSubject) loaded.drop()
        shownSubject = now
        void loaded.reload()
      },
      { immediate: true },
    )
    const stopRepeating = watch(isLinked, (isBack) => isBack && void repeatFailed())
    return () => {
      isShown = false
      stop()
      stopRepeating()
      loaded.cancel()
    }
  })
  return loaded
}
