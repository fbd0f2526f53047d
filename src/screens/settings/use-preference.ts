import { getCurrentInstance, shallowRef } from 'vue'
import { useLoaded } from '@/kit/loaded'
import { useScope } from '@/kit/scope'
import { onLinkBack } from '@/link/connection/link-back'
import { WAITS } from '@/link/waits'
import { Handled } from '@/shared/waiting/handled'
import { inTime } from '@/shared/waiting/pause'
import { queue } from '@/shared/waiting/queue'

/** For settings that the box tells in one reply: reads that begin together are one request. Call it in `setup`. */
export function useSharedRead<Value>(ask: (signal: AbortSignal) => Promise<Value>) {
  const { signal } = useScope()
  let underWay: Promise<Value> | undefined
  return () => (underWay ??= ask(signal).finally(() => (underWay = undefined)))
}

/** What each panel has sent and the box hasn't taken yet, also when the panel is closed by now. */
const underWay = new WeakMap<object, Promise<unknown>>()

/**
 * A setting that the box keeps. It is read when the panel opens, and nothing is sent before that. `write` rejects or
 * gives false when the box has not taken the value.
 */
export function usePreference<Value>(
  read: (signal: AbortSignal) => Promise<Value>,
  write: (value: Value) => Promise<unknown>,
) {
  const panel = getCurrentInstance()!.type
  const sentBefore = underWay.get(panel)
  const loaded = useLoaded(async (signal) => {
    if (sentBefore) await inTime(WAITS.answer, sentBefore.then(Boolean))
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
    const all = Promise.allSettled([underWay.get(panel), storing])
    underWay.set(panel, all)
    void all.then(() => underWay.get(panel) === all && underWay.delete(panel))
    return storing
  }

  const reload = () =>
    inTurn(async () => {
      if ((await loaded.reload()) !== undefined) written.value = undefined
    })
  onLinkBack(reload)

  // The box may take long over it. What it has until then is shown, but an older value must not be sent with the next tap.
  const isOld = shallowRef(!!sentBefore)
  if (sentBefore) {
    void inTurn(() => sentBefore)
    void reload().finally(() => (isOld.value = false))
  }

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
      return isApplying.value || isOld.value
    },
    get isOld() {
      return isOld.value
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
