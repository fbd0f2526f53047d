import { watch } from 'vue'
import { loadable } from '@/kit/loaded'
import { useScope } from '@/kit/scope'
import { Handled } from '@/shared/waiting/handled'
import { currentInstallation, installationWrites } from './current'

const REPEAT_AFTER = [1000, 1000, 2000, 5000] // ms; the last one goes on

/**
 * Something of the installation in force that all screens share. It is dropped at once when another installation or
 * box comes. While somebody uses it, it is read anew then, and a failed read is shown once and repeated.
 */
export function sharedValue<Value>(
  read: (options: { signal: AbortSignal; silent: boolean }) => Promise<Value>,
) {
  let users = 0
  let screens = 0
  let failures = 0
  let repeat: ReturnType<typeof setTimeout> | undefined
  const loaded = loadable((signal) => read({ signal, silent: failures > 0 }))

  async function attempt() {
    clearTimeout(repeat)
    if (!currentInstallation.value) return
    await loaded.reload()
    if (loaded.loading || !loaded.failed || !users) return
    clearTimeout(repeat)
    repeat = setTimeout(attempt, REPEAT_AFTER[failures++] ?? REPEAT_AFTER.at(-1))
  }

  function reload() {
    failures = 0
    return attempt()
  }

  watch(
    currentInstallation,
    () => {
      loaded.drop()
      if (users) void reload()
    },
    { flush: 'sync' },
  )

  watch(installationWrites, () => screens && void reload())

  /** Reads it and keeps it true; gives the way to stop. Who changes it says `reload`. */
  function follow() {
    users++
    if (!loaded.loading) void reload()
    return () => void (--users || clearTimeout(repeat))
  }

  /** The same for a screen, which may open before a change on a page that was just left is taken. Components take `use`. */
  function show() {
    screens++
    const stop = follow()
    return () => {
      screens--
      stop()
    }
  }

  const value = () => (loaded.failed ? undefined : loaded.value)

  /** Waits for as long as `isPending` says; what is known then is the answer. */
  async function waitWhile(isPending: () => boolean, signal?: AbortSignal) {
    while (isPending()) {
      await new Promise((wake) => watch(isPending, wake, { once: true, flush: 'sync' }))
      signal?.throwIfAborted()
    }
    const known = value()
    if (known === undefined) throw new Handled('The installation could not be read')
    return known
  }

  return {
    /** Not set while it isn't known, which is not the same as empty. */
    get value() {
      return value()
    },
    get loading() {
      return loaded.loading
    },
    get failed() {
      return loaded.failed
    },
    /** Who has changed it in the box calls this. */
    reload,
    follow,
    show,
    /** Keeps it true while the component is shown. Call it in `setup`. */
    use: () => void useScope().own(show),
    /** Asks once, for a flow that needs it as it is now. A failure was shown, and rejects. */
    read() {
      void reload()
      return waitWhile(() => loaded.loading)
    },
    /** As it was last read, or is being read; it is asked for only while unknown. A failure rejects. */
    latest() {
      if (!loaded.loading && value() === undefined) void reload()
      return waitWhile(() => loaded.loading)
    },
    /** For who uses it: waits until a read has succeeded. */
    whenKnown: (signal: AbortSignal) =>
      waitWhile(() => loaded.loading || value() === undefined, signal),
  }
}
