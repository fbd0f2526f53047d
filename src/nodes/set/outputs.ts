import { computed, shallowRef } from 'vue'
import { useLoaded } from '@/kit/loaded'
import { $service } from '@/link/api/service'
import { installationIoSetupApi } from '@/shared/paths'
import { IoType } from '@/shared/robot/constants'
import { InterfaceType } from '@/shared/wire/io-setup'
import type { IoViewEntry } from '@/shared/wire/pickers'
import { useNames } from '../common/names'
import type { SetValues } from './actions'

// The outputs that an expression can be written to.

export type IoKind = SetValues['output_io_type']

const BUSES: Record<number, IoKind | undefined> = {
  [InterfaceType.modbus]: 'MODBUS',
  [InterfaceType.profinet]: 'PROFINET',
  [InterfaceType.ethernetIp]: 'EIP',
}
const SIGNAL_TYPES: Partial<Record<IoKind, string>> = {
  ALL: 'All',
  DIGITAL: 'Digital',
  ANALOG: 'Analog',
}

export const isModbus = (output?: IoViewEntry) => output?.interfaceType === InterfaceType.modbus

/** The range of an analog output, in its unit. */
export const rangeOf = (output?: IoViewEntry) => ({ min: output?.min ?? 0, max: output?.max || 20 })

/** What a Set node has with another output: only a Modbus one has a time-out, and the value stays in the range. */
export function valuesWith(
  io: string,
  output: IoViewEntry | undefined,
  v: SetValues,
): Partial<SetValues> {
  const { min, max } = rangeOf(output)
  return {
    io,
    ...(output?.type === IoType.ANALOG && { aoValue: Math.min(Math.max(v.aoValue, min), max) }),
    ...((!io || (output && !isModbus(output))) && { use_modbus_timeout: false }),
  }
}

function kindOf(output?: IoViewEntry): IoKind {
  if (!output) return 'ALL'
  const plain = output.type === IoType.ANALOG ? 'ANALOG' : 'ALL'
  return BUSES[output.interfaceType] ?? (output.type === IoType.DIGITAL ? 'DIGITAL' : plain)
}

async function outputsOf(kind: IoKind, signal: AbortSignal) {
  const query = { signalType: SIGNAL_TYPES[kind] ?? kind }
  return (await $service(installationIoSetupApi.ioListForKeyboard, 'get', query, { signal })).output
}

/** A tree offers those of one kind. Where the node doesn't store the kind, it is that of its output. */
export function useTreeOutputs(values: SetValues, hasKind: () => boolean) {
  const all = useLoaded((signal) => outputsOf('ALL', signal))
  const picked = shallowRef<IoKind>()
  const kind = computed(() => {
    if (hasKind()) return values.output_io_type
    const output = values.type === 'EXPRESSION_OUTPUT' ? values.io : ''
    return picked.value ?? kindOf(all.value?.find(({ name }) => name === output))
  })
  const ofKind = useLoaded(
    async (signal) => (kind.value === 'ALL' ? undefined : outputsOf(kind.value, signal)),
    () => kind.value,
  )
  return {
    kind,
    pick: (other?: IoKind) => void (picked.value = other),
    all: computed(() => all.value),
    offered: computed(() => (kind.value === 'ALL' ? all.value : ofKind.value)),
    retry: () => [all, ofKind].forEach((list) => list.failed && void list.reload()),
  }
}

/** Nothing to retry: the shared lists repeat a failed read by themselves. */
export function useDocumentOutputs() {
  const lists = [useNames.analogOutput(), useNames.digitalOutput(), useNames.registerOutput()]
  const all = computed(() =>
    lists.every(({ value }) => value) ? lists.flatMap(({ value }) => value!) : undefined,
  )
  return { kind: undefined, pick() {}, all, offered: all, retry() {} }
}
