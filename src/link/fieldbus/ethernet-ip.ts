/*
 * Turns the list of EtherNet/IP signals into table rows and gives their live values and setters.
 * Words from the bus topics land in one reactive map by register number, and a word that was just
 * written lies over the live one. Reading and writing both go through that layer, so a control
 * shows its new value before the controller reports it. The setters don't check `canSet`; callers
 * ask it first.
 */
import { shallowReactive, watch } from 'vue'
import { useScope } from '@/kit/scope'
import type { Order } from '@/kit/controls/table'
import { registerRows, type RegisterRow } from '@/shared/formats/register-rows'
import { isFloatFormat, toInt16, toUint16, type Words } from '@/shared/formats/registers'
import { ethernetIpApi } from '@/shared/paths'
import {
  EIP_TOPICS,
  EipSignalDirection,
  EipSignalKind,
  type EipSignal,
} from '@/shared/wire/ethernet-ip'
import { state } from '@/store'
import { $service } from '../api/service'
import { getRobotProxy } from '../sdk/sdk'
import { listen } from '../sdk/topics'
import { useOutputLocks } from './output-lock'
import { useWrittenValues } from './written-values'

export type EipRow = RegisterRow<EipSignal>

const INTERVAL = 100 // ms

export const readEipSignals = (signal?: AbortSignal) =>
  $service(ethernetIpApi.getSignalList, 'get', undefined, { signal })

/** What the columns are sorted by. */
const CELLS: Record<string, (signal: EipSignal) => string | number> = {
  name: ({ name }) => name,
  signal_type: ({ signal_type }) => signal_type,
  byte_offset: ({ register_address }) => register_address ?? 0,
  type: ({ type }) => type,
}

/**
 * An address of 0 is passed on as not set, and only a register has a format. A key that `CELLS`
 * lacks leaves `cellOf` undefined.
 */
export const eipRows = (signals: readonly EipSignal[], order?: Order): EipRow[] =>
  registerRows(
    signals,
    ({ signal_type, type, register_address, value_format }) => ({
      area: `${signal_type} ${type}`,
      address: register_address || undefined,
      format: type === EipSignalKind.Register ? value_format : undefined,
    }),
    order && { cellOf: CELLS[order.key], isDescending: order.isDescending },
  )

/** Only an output can be set, and a Float only if a signal holds its second register. */
const isSettable = ({ signal, isSecondHalf, lacksSecondHalf }: EipRow) =>
  signal.signal_type === EipSignalDirection.Output && !isSecondHalf && !lacksSecondHalf

/** Unsigned, by their numbers. Who reads one is redrawn only when that one changes. */
function useRegisters() {
  // A word is filed under its topic's first number plus its place: in a topic that starts at 352,
  // the word at place 2 becomes register 354.
  const registers = shallowReactive(new Map<number, number>())
  const forget = () => registers.clear()
  useScope().own(() => {
    const stops = Object.entries(EIP_TOPICS).map(([topic, first]) =>
      listen(
        topic as keyof typeof EIP_TOPICS,
        (words) => words.forEach((word, place) => registers.set(first + place, toUint16(word))),
        INTERVAL,
      ),
    )
    // Emptied when the link's state changes, so that signals read as unknown until words arrive
    // again, instead of showing old ones.
    stops.push(watch(() => state.ipConnect.controlWsRes, forget))
    // `forget` comes last, when no listener is left to fill the map again.
    return () => [...stops, forget].forEach((stop) => stop())
  })
  return registers
}

/** The live values of EtherNet/IP signals, and the way to set outputs. What isn't known is not set. Call it in `setup`. */
export function useEipValues() {
  // Has to come before `useWrittenValues`, which compares what was written with the words stored
  // here.
  const registers = useRegisters()
  const { shown, write } = useWrittenValues({
    topic: 'eip_input_int16_registers352_to_383',
    interval: INTERVAL,
    live: (register: number) => registers.get(register),
  })
  const control = () => getRobotProxy().getRegisterControl()
  const isLocked = useOutputLocks()

  return {
    // A Float is written into two registers, so a lock on either half's name blocks the whole row.
    canSet: (row: EipRow) =>
      isSettable(row) &&
      !isLocked(({ name }) => name === row.signal.name || name === row.partner?.name),
    wordsOf({ register_address: register = 0, value_format }: EipSignal): Words | undefined {
      const own = shown(register)
      if (own === undefined) return undefined
      return isFloatFormat(value_format) ? [own, shown(register + 1)] : [own]
    },
    // Of the word 5 (binary 101), offset 2 gives true and offset 1 false.
    bitOf({ register_address: register = 0, bit_offset }: EipSignal) {
      const word = shown(register)
      return word === undefined ? undefined : ((word >> bit_offset) & 1) === 1
    },
    /** Into the signal's register and, for a Float, the next one, unless they are there already. */
    setWords({ register_address: first = 0 }: EipSignal, words: number[]) {
      // One differing or unknown word is enough to send them all, so both halves of a Float go out
      // together. The layer keeps them unsigned, like the live ones.
      if (words.every((word, place) => word === shown(first + place))) return
      words.forEach((word, place) => {
        const register = first + place
        void write(register, word, () => control().setInt16Register(register, toInt16(word)))
      })
    },
    // The controller gets just the bit; the whole word is worked out for display. From 5, setting
    // bit 1 gives 7 and clearing bit 0 gives 4. Starting from `shown` keeps other bits that were
    // written a moment ago.
    setBit({ register_address: register = 0, bit_offset: bit }: EipSignal, isOn: boolean) {
      const word = ((shown(register) ?? 0) & ~(1 << bit)) | (Number(isOn) << bit)
      void write(register, word, () => control().setInt16RegisterBit(register, bit, isOn))
    },
  }
}
export type EipValues = ReturnType<typeof useEipValues>
