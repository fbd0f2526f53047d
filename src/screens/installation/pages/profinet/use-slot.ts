import { shallowReactive, shallowRef } from 'vue'
import { JsBridge } from '@/host/bridge'
import { writeLog } from '@/host/log'
import { useLoaded } from '@/kit/loaded'
import { useScope } from '@/kit/scope'
import { $service } from '@/link/api/service'
import { isOutputLocked, useOutputLocks } from '@/link/fieldbus/output-lock'
import { writtenValues } from '@/link/fieldbus/written-values'
import { currentInstallation } from '@/link/installation/current'
import { getRobotProxy } from '@/link/sdk/sdk'
import { toInt16, type Words } from '@/shared/formats/registers'
import { ioApiPaths } from '@/shared/paths'
import { nameOfByte, rowsOf, SLOTS, type SlotNumber, type SlotRow } from '@/shared/profinet/layout'
import type { TableSettings } from '@/shared/profinet/table'
import { IoType } from '@/shared/robot/constants'
import { InterfaceType } from '@/shared/wire/io-setup'
import type { IoViewEntry } from '@/shared/wire/pickers'
import { state } from '@/store'

const APPLY_EVERY = 200 // ms
/** Only changes are told. Twice this is long enough for a written value to come back. */
const WRITE_ROUND = 400 // ms

const registers = () => getRobotProxy().getRegisterControl()
const io = () => getRobotProxy().getIoControl()

async function logged(call: string, answer: Promise<number>) {
  try {
    const result = await answer
    writeLog(`rpc_${call} => res:${result}`)
    return result
  } catch (error) {
    writeLog(`rpc_${call} failed.error:${error}`, { level: 'ERROR' })
    throw error
  }
}

function sendBit({ content, index }: SlotRow, isOn: boolean) {
  const args = `(${index}, ${isOn})`
  if (content === 'toolOutput')
    return logged(`setToolDigitalOutput${args}`, io().setToolDigitalOutput(index, isOn))
  if (content === 'digitalOutput')
    return logged(`setDigitalOutput${args}`, io().setDigitalOutput(index, isOn))
  return logged(`setBoolOutput${args}`, registers().setBoolOutput(index, isOn))
}

const sendWord = (register: number, value: number) =>
  logged(`setInt16Register(${register}, ${value})`, registers().setInt16Register(register, value))

async function readByte(slot: SlotNumber, byte: number) {
  const name = nameOfByte(slot, byte)
  try {
    return (await registers().getInt32(name, 0)) & 0xff
  } catch (error) {
    writeLog(`rpc_getInt32(${name},0) failed.error:${error}`, { level: 'ERROR' })
    throw error
  }
}

/**
 * A slot's bytes. They are read one after the other, which takes more than a minute by a slow radio, and each is shown
 * as soon as it is known. What is told meanwhile is newer, and is kept.
 */
function useBytes(slot: SlotNumber) {
  const { length } = SLOTS[slot]
  const bytes = shallowReactive<(number | undefined)[]>([])
  const pending = new Map<number, number>()

  // No change is told while a host hides the page, or without the link: the slot is read anew after either.
  const scope = useScope()
  const hostState = shallowRef('RESUMED')
  scope.own(() =>
    JsBridge.registerMethodMap<{ state: string }>('webActivityState', (told) => {
      hostState.value = told.state
    }),
  )

  const read = useLoaded(
    async (signal) => {
      pending.clear()
      bytes.length = 0
      for (let byte = 0; byte < length; byte++) {
        const value = await readByte(slot, byte)
        signal.throwIfAborted()
        bytes[byte] ??= value
      }
    },
    () => `${state.ipConnect.controlWsRes} ${hostState.value}`,
  )

  scope.on('profinet-realtime', (args) => {
    const [told, , byte, value] = args.map((text) => parseInt(text, 10))
    if (told === slot && byte >= 0 && byte < length) pending.set(byte, value & 0xff)
  })
  scope.every(APPLY_EVERY, () => {
    for (const [byte, value] of pending) bytes[byte] = value
    pending.clear()
  })
  return { bytes, read }
}

/** Pins of the box, by the names of their lists there. */
const PINS = { digitalOutput: 'digitalOutput', toolOutput: 'toolDigitalOutput' } as const

/**
 * Whether a signal may be the register of this row. It has the name that the address table gives to its row; of others
 * only the number in their pin tells, and one without a number may be any. The bits are the controller's own ones.
 */
const mayBeRegister =
  ({ id, originalType, index }: SlotRow, names: TableSettings['names']) =>
  ({ interfaceType, type, name, defaultName }: IoViewEntry) => {
    const isBit = type === IoType.BOOLEAN
    const isOwnBit = isBit && interfaceType === InterfaceType.register
    if (interfaceType !== InterfaceType.profinet && !isOwnBit) return false
    if (isBit !== (originalType === 'Bool')) return false
    const named = Object.keys(names).find((row) => names[row] === name)
    if (named) return named === id
    const number = /\d+(?=\D*$)/.exec(defaultName)?.[0]
    return number === undefined || Number(number) === index
  }

/** Whether a row may not be set by hand, or is a pin that the box lacks. None may be set, while that isn't known. */
function useRowLocks(slot: SlotNumber, names: () => TableSettings['names'] | undefined) {
  const isOutputOff = useOutputLocks()
  const hasPins = rowsOf(slot).some(({ content }) => content! in PINS)
  const pins = useLoaded(
    async (signal) =>
      hasPins && currentInstallation.value
        ? $service(ioApiPaths.getIo, 'get', undefined, { signal })
        : undefined,
    () => currentInstallation.value,
  )
  function isLocked(row?: SlotRow) {
    if (!row) return true
    const { content, index } = row
    if (!(content! in PINS)) return !names() || isOutputOff(mayBeRegister(row, names()!))
    const list = pins.value?.[PINS[content as keyof typeof PINS]]
    const pin = list?.find((one) => one.index === index)
    return !pin || !!pin.hasInput || isOutputLocked(pin)
  }
  return { pins, isLocked }
}

/** The live values of the slot that is shown, and the way to set them; `names` are those of its rows. Call it in `setup`. */
export function useSlot(slot: SlotNumber, names: () => TableSettings['names'] | undefined) {
  const rows = rowsOf(slot)
  const { bytes, read } = useBytes(slot)
  const { pins, isLocked } = useRowLocks(slot, names)
  // By the byte that a word begins at, and by the number of a bit in the slot.
  const words = writtenValues((at: number) => {
    const [high, low] = [bytes[at], bytes[at + 1]]
    return high === undefined || low === undefined ? undefined : high * 256 + low
  })
  const bits = writtenValues((at: number) => {
    const byte = bytes[at >> 3]
    return byte === undefined ? undefined : ((byte >> (at % 8)) & 1) === 1
  })
  const placeOfBit = ({ rowOffset = 0, bitOffset = 0 }: SlotRow) => rowOffset * 8 + bitOffset
  // A service that is off tells nothing: an output that was switched on would show as off again.
  let isTold = false
  const scope = useScope()
  scope.on('profinet-realtime', () => (isTold = true))
  scope.every(WRITE_ROUND, () => {
    if (isTold) for (const written of [words, bits]) written.delivered()
  })

  return {
    reads: [read, pins],
    /** A Float takes the next register with it. */
    canSet: (row: SlotRow, isFloat = false) =>
      !!row.canEdit && !isLocked(row) && !(isFloat && isLocked(rows[rows.indexOf(row) + 1])),
    bitOf: (row: SlotRow) => bits.shown(placeOfBit(row)),
    wordsOf({ rowOffset = 0 }: SlotRow, isFloat: boolean): Words | undefined {
      // The page offers no Float there, but one may be stored.
      if (isFloat && rowOffset + 4 > SLOTS[slot].length) return [0, 0]
      const own = words.shown(rowOffset)
      const next = isFloat ? words.shown(rowOffset + 2) : 0
      if (own === undefined || next === undefined) return undefined
      return isFloat ? [own, next] : [own]
    },
    setBit: (row: SlotRow, isOn: boolean) =>
      bits.write(placeOfBit(row), isOn, () => sendBit(row, isOn)),
    /** A single word is sent without a sign, the halves of a Float with one. */
    setWords({ rowOffset = 0, index }: SlotRow, written: number[]) {
      written.forEach((word, place) => {
        const value = written.length > 1 ? toInt16(word) : word
        void words.write(rowOffset + 2 * place, word, () => sendWord(index + place, value))
      })
    },
  }
}
export type SlotValues = ReturnType<typeof useSlot>
