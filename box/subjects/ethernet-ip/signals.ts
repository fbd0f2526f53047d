/*
 * Stores the EtherNet/IP signals, turns them into sources for the common table of signals, and
 * serves the routes that edit them. A signal is split in two: its direction, kind and offsets lie
 * in eipSignals, its name in the settings of the signal table, joined by the pin name made from
 * the id. Offsets count bytes and registers count 16-bit words, so the register is worked out from
 * the offset whenever it is needed. Deleting has to clear both halves.
 */
import { IoType } from '@/shared/robot/constants'
import {
  EIP_OFFSETS,
  EIP_TOPICS,
  EipSignalDirection as Direction,
  EipSignalKind as Kind,
  type EipSignal,
  type EipSignalUpdate,
} from '@/shared/wire/ethernet-ip'
import type { Identifier } from '@/shared/wire/identifier'
import { InterfaceType } from '@/shared/wire/io-setup'
import type { Box } from '../../box'
import { Refusal } from '../../doors/refusal'
import type { Routes } from '../../subject'
import { bitOfRegister, numberRegister } from '../signals/registers'
import type { SignalSource } from '../signals/table'

/** The table of signals holds its name. */
export type StoredSignal = Omit<EipSignalUpdate, 'name' | 'id'> & { id: number }

const FIRST_REGISTERS = {
  [Direction.noSelect]: 0,
  [Direction.Input]: EIP_TOPICS.eip_input_int16_registers320_to_351,
  [Direction.Output]: EIP_TOPICS.eip_input_int16_registers352_to_383,
}
/**
 * A new signal starts from these values, which make it incomplete until an update gives it a
 * direction and a kind.
 */
const UNSET = {
  signalType: Direction.noSelect,
  ioType: Kind.noSelect,
  byteOffset: 0,
  bitOffset: 0,
  valueFormat: 'UInt16',
} as const

/**
 * The position in the flattened list becomes the id: inputs get 0 to 3, outputs 4 to 7. Offsets
 * rise by 2 bytes, which is one register.
 */
export const factorySignals = [Direction.Input, Direction.Output]
  .flatMap((signalType) =>
    [
      { ioType: Kind.Boolean },
      { ioType: Kind.Register },
      { ioType: Kind.Register, valueFormat: 'Float' as const },
      { ioType: Kind.Register },
    ].map((signal, place) => ({
      ...signal,
      signalType,
      byteOffset: EIP_OFFSETS[signalType].min + 2 * place,
    })),
  )
  .map((signal, id): StoredSignal => ({ ...UNSET, ...signal, id }))

/**
 * The key that ties a stored signal to its name, and its name as long as nobody gives it another.
 */
const pinOf = (id: Identifier) => `EIP_${id}`
/**
 * Two bytes make a register: an output 60 bytes above its minimum lies 30 registers above the
 * first, so 352 becomes 382.
 */
const registerOf = ({ signalType, byteOffset }: StoredSignal) =>
  FIRST_REGISTERS[signalType] + (byteOffset - EIP_OFFSETS[signalType].min) / 2

/** A signal that lacks its direction or its kind only holds its name. */
function sourceOf(box: Box, signal: StoredSignal): SignalSource {
  const { id, signalType, ioType, bitOffset, valueFormat } = signal
  const register = registerOf(signal)
  const isComplete = signalType !== Direction.noSelect && ioType !== Kind.noSelect
  const value =
    ioType === Kind.Boolean
      ? { type: IoType.BOOLEAN, ...bitOfRegister(box, register, bitOffset) }
      : numberRegister(box, register, valueFormat)
  // The order of the spreads matters: for an incomplete signal the last one replaces read and
  // write, so it reads 0 and never touches a register. A complete one gets the view by which it is
  // offered.
  return {
    defaultName: pinOf(id),
    side: signalType === Direction.Output ? 'output' : 'input',
    interfaceType: InterfaceType.ethernetIp,
    index: register,
    ...value,
    ...(isComplete ? { view: 'EIP' } : { read: () => 0, write() {} }),
  }
}

export const eipSignals = (box: Box) =>
  box.installation.data.eipSignals.map((signal) => sourceOf(box, signal))

/**
 * Offsets must be even, since a signal starts on a whole register. The bit must be 0 to 15 for a
 * register signal as well, although only Boolean signals use it.
 */
function checkOffsets({ signalType, byteOffset, bitOffset }: StoredSignal) {
  const { min, max } = EIP_OFFSETS[signalType]
  const isByte = byteOffset >= min && byteOffset <= max && byteOffset % 2 === 0
  const isBit = Number.isInteger(bitOffset) && bitOffset >= 0 && bitOffset < 16
  if (!isByte || !isBit) throw new Refusal(400, 'The offset is not valid', '偏移量无效')
}

export function signalRoutes({ installation, signals }: Box): Routes {
  const stored = () => installation.data.eipSignals
  const listed = (signal: StoredSignal): EipSignal => ({
    id: signal.id,
    name: installation.data.signals[pinOf(signal.id)]?.name ?? pinOf(signal.id),
    signal_type: signal.signalType,
    type: signal.ioType,
    register_address: registerOf(signal),
    byte_offset: signal.byteOffset,
    bit_offset: signal.bitOffset,
    value_format: signal.valueFormat,
  })

  return {
    'GET /api/installation/feildbus/ethernet-ip/all': () => stored().map(listed),
    'POST /api/installation/feildbus/ethernet-ip/new-signal'() {
      // Covers the whole table, because someone may have given another signal the name that a new
      // pin would get.
      const names = new Set(signals.all.map(({ name }) => name))
      // The -1 makes the first id 0 when the list is empty; after the eight factory signals comes
      // 8.
      let id = Math.max(-1, ...stored().map((signal) => signal.id)) + 1
      while (names.has(pinOf(id))) id++
      installation.set({ eipSignals: [...stored(), { ...UNSET, id }] })
      return true
    },
    'POST /api/installation/feildbus/ethernet-ip/delete-signals'({ ids }) {
      // Works on a copy. The names must go too, because the highest id is given out again after a
      // deletion and the new signal would inherit the old name.
      const settings = { ...installation.data.signals }
      for (const id of ids) delete settings[pinOf(id)]
      const eipSignals = stored().filter(({ id }) => !ids.includes(id))
      installation.set({ eipSignals, signals: settings })
      return true
    },
    'POST /api/installation/feildbus/ethernet-ip/update-signal'({ id, name, ...signal }) {
      const place = stored().findIndex((one) => one.id === id)
      if (place < 0) throw new Refusal(400, 'There is no such signal', '该信号不存在')
      // Fields that the request leaves out keep their stored values, and the offsets are checked
      // on the merged result.
      const changed = { ...stored()[place], ...signal }
      checkOffsets(changed)
      // Comes after the offset check and before the storing, so a name that is refused leaves the
      // signal as it was.
      signals.configure(pinOf(id), { name })
      installation.set({ eipSignals: stored().with(place, changed) })
      return { res: true }
    },
  }
}
