import { shallowRef } from 'vue'
import { useLoaded } from '@/kit/loaded'
import { useScope } from '@/kit/scope'
import { onLinkBack } from '@/link/connection/link-back'
import { Handled } from '@/shared/waiting/handled'
import { queue } from '@/shared/waiting/queue'

/** For settings that the box tells in one reply: reads that begin together are one request. Call it in `setup`. */
export function useSharedRead<Value>(ask: (signal: AbortSignal) => Promise<Value>) {
  const { signal } = useScope()
  let underWay: Promise<Value> | undefined
  return () => (underWay ??= ask(signal).finally(() => (underWay = undefined)))
}

/** What panels have sent so far, also those that are closed by now. */
let sent: Promise<unknown> = Promise.resolve()

/**
 * A setting that the box keeps. It is read when the panel opens, and nothing is sent before that. `write` rejects or
 * gives false when the box has not taken the value.
 */
export function usePreference<Value>(
  read: (signal: AbortSignal) => Promise<Value>,
  write: (value: Value) => Promise<unknown>,
) {
  const sentBefore = sent // read earlier, an older value would be shown, and sent with the next tap
  const loaded = useLoaded(async (signal) => {
    await sentBefore
    return read(signal)
  })
  const written = shallowRef<Value>()
  const chosen = shallowRef<Value>()
  const isApplying = shallowRef(false)
  const shown = () => chosen.value ?? written.value ?? loaded.value
  /** For reads and writes: no read overtakes a write, and the last value stays. */
  const inTurn = queue()

  function store(value: Value | undefined) {
    const storing = inTurn(async () => {
      if (value === undefined || loaded.value === undefined) throw new Handled('Not read yet')
      if ((await write(value)) === false) throw new Handled('Not taken')
      written.value = value
    })
    sent = Promise.allSettled([sent, storing])
    return storing
  }

  const reload = () =>
    inTurn(async () => {
      if ((await loaded.reload()) !== undefined) written.value = undefined
    })
  onLinkBack(reload)

  return {
    /** What the operator has chosen, or else what is stored. Not set while that is unknown. */
    get value() {
      return shown()
    },
    set value(value) {
      chosen.value = value
    },
    get loading() {
      return loaded.loading
    },
    get failed() {
      return loaded.failed
    },

    reload,

    /** Sends what is shown. After a refusal it rejects, and the choice stays for another try. */
    apply() {
      isApplying.value = true
      return store(shown()).finally(() => (isApplying.value = false))
    },
    get isApplying() {
      return isApplying.value
    },

    /** Sends a value at once. After a refusal it rejects, and the stored one is shown again. */
    async send(value: Value | undefined) {
      chosen.value = value
      await store(value).finally(() => {
        if (chosen.value === value) chosen.value = undefined
      })
    },
  }
}
