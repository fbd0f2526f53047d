/*
 * Reads the signals of EtherNet/IP and offers what can be done to them. The page holds the data
 * that was read, the named list works on top of it, and the ticks are kept beside both as ids. A
 * changed signal goes to the box as a whole through `store`.
 */
import { computed, shallowRef } from 'vue'
import { validateName } from '@/kit/nameValidator'
import { useWorks } from '@/kit/works'
import { $service } from '@/link/api/service'
import { readEipSignals } from '@/link/fieldbus/ethernet-ip'
import { ethernetIpApi as api } from '@/shared/paths'
import type { EipSignal } from '@/shared/wire/ethernet-ip'
import type { Identifier } from '@/shared/wire/identifier'
import { demandYes } from '../../frame/demand-yes'
import { useNamedList } from '../../frame/named-list'
import { tellProgram } from '../../frame/tell-program'
import { usePage } from '../../frame/use-page'

/**
 * Sends the complete signal under the names the service uses: `type`, for one, goes as `ioType`. A
 * caller that changes one field must therefore pass the others along.
 */
async function store(signal: EipSignal) {
  const reply = await $service(api.updateSignal, 'post', {
    id: signal.id,
    name: signal.name,
    signalType: signal.signal_type,
    byteOffset: signal.byte_offset,
    bitOffset: signal.bit_offset,
    ioType: signal.type,
    valueFormat: signal.value_format,
  })
  demandYes(reply?.res)
}

/** The signals as the box has them, those that are ticked, and their changes. */
export function useSignals() {
  const page = usePage(readEipSignals)
  const list = useNamedList<EipSignal, EipSignal[]>(page, {
    thing: 'signal',
    idOf: ({ id }) => String(id),
    choosesFirst: false,
    add: () => $service(api.addSignal, 'post'),
    rename: (signal, name) => store({ ...signal, name }),
    remove: (signals) => $service(api.delSignals, 'post', { ids: signals.map(({ id }) => id) }),
  })

  // Ids outlast a reload that brings new objects. An id whose signal is gone from the list drops
  // out of `ticked`.
  const tickedIds = shallowRef<Identifier[]>([])
  const ticked = computed(() => list.items.filter(({ id }) => tickedIds.value.includes(id)))
  function tick(signals: readonly EipSignal[], isTicked: boolean) {
    // Compares objects, so pass signals from the current list. Taking them out first avoids
    // doubles: with 1 and 2 ticked, ticking 2 and 3 gives 1, 2, 3.
    const others = ticked.value.filter((one) => !signals.includes(one))
    tickedIds.value = [...others, ...(isTicked ? signals : [])].map(({ id }) => id)
  }

  async function removeTicked() {
    // The ticks stay when the removal didn't happen.
    if (await list.remove(ticked.value)) tickedIds.value = []
  }
  /** With another direction or kind it may no longer be what a node needs. */
  async function update(signal: EipSignal, changed: Partial<EipSignal>) {
    // Merges into the signal that `change` hands over, not into the one the caller holds.
    if (await list.change((now) => store({ ...now, ...changed }), signal))
      await tellProgram('signal')
  }

  const works = useWorks()
  return {
    isLoading: computed(() => !page.data || works.isBusy),
    list,
    ticked,
    tick,
    add: () => works.unlessBusy(() => list.add()),
    removeTicked: () => works.unlessBusy(removeTicked),
    // The renaming has already begun when `busyWith` gets its promise, unlike `add`, which hands
    // over a function.
    rename: (signal: EipSignal, name: string) => works.busyWith(list.rename(name, signal)),
    update: (signal: EipSignal, changed: Partial<EipSignal>) =>
      works.busyWith(update(signal, changed)),
    checkName: (signal: EipSignal, name: string) =>
      validateName(name, {
        checkLength: true,
        maxLength: 24,
        checkDuplicate: true,
        variableOptions: list.items,
        isMe: name === signal.name,
        checkFormat: true,
      }).errorText,
  }
}
