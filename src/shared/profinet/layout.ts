// The process image that the Profinet service exchanges with a PLC. The page decodes with this table, and the
// simulated box encodes with it. Titles and names are English texts.

export const SLOT_NUMBERS = [1, 2, 3, 4, 5, 6] as const
export type SlotNumber = (typeof SLOT_NUMBERS)[number]

/** What the rows of a run carry; `index` says which of them. */
export type Content =
  | 'configurableInput'
  | 'configurableOutput'
  | 'linkOutput'
  | 'digitalInput'
  | 'digitalOutput'
  | 'toolIo'
  | 'toolOutput'
  | 'position'
  | 'rotation'
  | 'jointAngle'
  | 'jointCurrent'
  | 'jointVoltage'
  | 'jointTemperature'
  | 'eventId'
  | 'heartbeat'
  | 'speedRatio'
  | 'tcpSpeed'
  | 'robotMode'
  | 'safetyMode'
  | 'operationMode'
  | 'boolOutput'
  | 'boolInput'
  | 'register'
  | 'command'

export interface SlotRow {
  id: string
  /** "%1" in it is the number of a joint, `index` + 1. */
  name: string
  /** Stands behind the name, as "[3]". */
  showsIndex?: boolean
  /** A Short is a big-endian word, a Float a big-endian single. */
  originalType: 'Bool' | 'Short' | 'Float' | '--'
  /** Of a Short whose type is shown as how it is read. */
  dataType?: 'Signed' | 'Unsigned'
  isUnsigned?: boolean
  decimals?: number
  /** In bytes from the slot's start. Some reserved rows have none. */
  rowOffset?: number
  /** 0 is the least significant. */
  bitOffset?: number
  unit?: string
  content?: Content
  index: number
  canRename?: boolean
  canEdit?: boolean
}

export interface SlotGroup {
  /** Without one the group has no section row. */
  title?: string
  rows: SlotRow[]
}

export interface Slot {
  description: string
  /** In bytes. */
  length: number
  isFromPlc?: boolean
  groups: SlotGroup[]
}

type Traits = Partial<SlotRow>
const SIZES = { Short: 2, Float: 4 }
const upTo = (count: number) => Array.from({ length: count }, (_, place) => place)
const two = (number: number) => String(number).padStart(2, '0')

/** The row of index i is bit i, counted from the byte `start`. */
const bits = (
  content: Content,
  start: number,
  indexes: number[],
  name: string | ((index: number) => string),
  traits?: Traits,
) =>
  indexes.map((index): Omit<SlotRow, 'id'> => ({
    ...(typeof name === 'string' ? { name, showsIndex: true } : { name: name(index) }),
    originalType: 'Bool',
    rowOffset: start + Math.floor(index / 8),
    bitOffset: index % 8,
    content,
    index,
    ...traits,
  }))

const numbers = (
  content: Content,
  start: number,
  originalType: keyof typeof SIZES,
  names: string[],
  { index: first = 0, ...traits }: Traits = {},
) =>
  names.map((name, place): Omit<SlotRow, 'id'> => ({
    name,
    originalType,
    rowOffset: start + place * SIZES[originalType],
    content,
    index: first + place,
    ...traits,
  }))

const word = (content: Content, start: number, name: string, traits?: Traits) =>
  numbers(content, start, 'Short', [name], traits)
const reserved = (rowOffset?: number) =>
  ({ name: 'Reserved', originalType: '--', rowOffset, index: 0 }) as const
const times = (count: number, name: string) => upTo(count).map(() => name)

const pairOf = (prefix: string) => (bit: number) => `${prefix}${two(bit)},${prefix}${bit + 10}`
const pinOf = (prefix: string) => (bit: number) => prefix + two(bit)
const NAMED = { canRename: true }
const SET = { canRename: true, canEdit: true }

const registers = (traits: Traits) =>
  numbers('register', 8, 'Short', times(32, 'General 16-bit'), {
    showsIndex: true,
    dataType: 'Signed',
    ...traits,
  })

type Plan = Omit<Slot, 'groups'> & { groups: [title: string, rows: Omit<SlotRow, 'id'>[]][] }

// prettier-ignore
const PLANS: Record<SlotNumber, Plan> = {
  1: {
    description: 'Robot IO Status',
    length: 10,
    groups: [
      ['Configurable Digital Input', bits('configurableInput', 0, upTo(8), pairOf('CI'))],
      ['Configurable Digital Output', bits('configurableOutput', 1, upTo(8), pairOf('CO'))],
      ['Link Digital Output', bits('linkOutput', 2, upTo(8), pinOf('LO'))],
      ['General Digital Input', bits('digitalInput', 3, upTo(16), pinOf('DI'))],
      ['General Digital Output', bits('digitalOutput', 5, upTo(16), pinOf('DO'))],
      ['Tool IO', bits('toolIo', 7, upTo(4), 'TOOL_IO')],
    ],
  },
  2: {
    description: 'Robot Pose Status',
    length: 64,
    groups: [
      ['', numbers('position', 0, 'Float', ['X', 'Y', 'Z'], { unit: 'm', decimals: 3 })],
      ['', numbers('rotation', 12, 'Float', ['RX', 'RY', 'RZ'], { unit: '°', decimals: 3 })],
      ['', numbers('jointAngle', 24, 'Float', times(6, 'Joint%1 Angle'), { unit: '°', decimals: 2 })],
      ['', word('eventId', 48, 'Event ID')],
      ['', word('heartbeat', 50, 'Heartbeat')],
      ['', word('speedRatio', 52, 'Robot Speed Ratio')],
      ['', word('tcpSpeed', 54, 'TCP Speed')],
      ['', word('robotMode', 56, 'Robot Mode')],
      ['', word('safetyMode', 58, 'Safety Mode')],
      ['', word('operationMode', 60, 'Operation Mode')],
      ['', [reserved(62)]],
    ],
  },
  3: {
    description: 'Robot Joint Status',
    length: 36,
    groups: [
      ['', numbers('jointCurrent', 0, 'Short', times(6, 'J%1 Current'), { unit: 'mA' })],
      ['', numbers('jointVoltage', 12, 'Short', times(6, 'J%1 Voltage'), { unit: 'V', isUnsigned: true })],
      ['', numbers('jointTemperature', 24, 'Short', times(6, 'J%1 Temperature'), { unit: '°C' })],
    ],
  },
  4: {
    description: 'Registers (Robot → PLC)',
    length: 72,
    groups: [
      ['Bool Register', bits('boolOutput', 0, upTo(16), 'Bool', SET)],
      ['Bool Register', bits('boolOutput', 0, upTo(32).slice(16), 'Bool', SET)],
      ['Bool Register', bits('boolOutput', 0, upTo(48).slice(32), 'Bool', SET)],
      ['Bool Register', bits('boolOutput', 0, upTo(64).slice(48), 'Bool', SET)],
      ['', registers({ index: 32, ...SET })],
    ],
  },
  5: {
    description: 'Registers (PLC → Robot)',
    length: 72,
    isFromPlc: true,
    groups: [
      ['Bool Register', bits('boolInput', 0, upTo(64), 'Bool', NAMED)],
      ['', registers(NAMED)],
    ],
  },
  6: {
    description: 'Project and IO Control',
    length: 8,
    isFromPlc: true,
    groups: [
      ['', word('command', 0, 'Run Control', { dataType: 'Signed' })],
      ['', word('command', 2, 'Robot Speed Ratio', { dataType: 'Unsigned', index: 1 })],
      ['Tool Digital Output', bits('toolOutput', 4, upTo(4), 'TOOL_IO', SET)],
      ['', upTo(4).map(() => reserved())],
      ['General Digital Output', bits('digitalOutput', 5, upTo(16), 'DO', SET)],
      ['', [reserved(7)]],
    ],
  },
}

export const SLOTS = Object.fromEntries(
  SLOT_NUMBERS.map((slot) => {
    const groups = PLANS[slot].groups.map(([title, rows], group) => ({
      title: title || undefined,
      rows: rows.map((row, place) => ({ ...row, id: `${slot}.${group}.${place}` })),
    }))
    return [slot, { ...PLANS[slot], groups }]
  }),
) as Record<SlotNumber, Slot>

/** On screen and in the stored table. */
export const slotName = (slot: SlotNumber) => `SLOT${slot}` as const

export const rowsOf = (slot: SlotNumber) => SLOTS[slot].groups.flatMap(({ rows }) => rows)

/** The controller's named value that holds a byte. */
export const nameOfByte = (slot: SlotNumber, byte: number) =>
  `__internal.pn_server.slot${slot}.index${byte}`
