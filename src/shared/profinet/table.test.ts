/*
 * Checks the slot layout for overlaps, and the stored table that `writeTable` makes from the
 * user's starts, names and types and `readTable` turns back. Row ids are looked up in the layout,
 * so the tests survive a regrouping of rows. The last test sends names through both functions to
 * show that they return to the rows they came from.
 */
import { expect, test } from 'vitest'
import { rowsOf, SLOT_NUMBERS, SLOTS, type Content, type SlotNumber } from './layout'
import { readTable, writeTable } from './table'

/**
 * The `!` is for the compiler only: without a matching row, `.id` throws and the test fails.
 * Indexes needn't start at 0, as the registers of slot 4 run from 32 to 63.
 */
const idOf = (slot: SlotNumber, content: Content, index: number) =>
  rowsOf(slot).find((row) => row.content === content && row.index === index)!.id

test('no two rows of a slot share a bit, and none lies outside', () => {
  for (const slot of SLOT_NUMBERS) {
    // A row without an offset counts from 0. That does no harm to reserved rows, which take up no
    // bits, but a real row that lost its offset would collide with the first one.
    const bits = rowsOf(slot).flatMap(({ originalType, rowOffset = 0, bitOffset = 0 }) => {
      const length = { Bool: 1, Short: 16, Float: 32, '--': 0 }[originalType]
      // The register at byte 8 takes bits 64 to 79, just after the 64 Bool rows, which end at 63.
      return Array.from({ length }, (_, bit) => rowOffset * 8 + bitOffset + bit)
    })
    expect(new Set(bits).size, `slot ${slot}`).toBe(bits.length)
    expect(Math.max(...bits)).toBeLessThan(SLOTS[slot].length * 8)
  }
})

test('only the differences are written, with all six slots', () => {
  // The `undefined` name and the type `Signed`, which is the layout's own for registers, count as
  // no difference. So slot 5 is expected to come out untouched.
  const table = writeTable({
    starts: { 4: 100 },
    names: { [idOf(4, 'boolOutput', 3)]: 'N', [idOf(4, 'boolOutput', 4)]: undefined },
    types: { [idOf(4, 'register', 40)]: 'Float', [idOf(5, 'register', 5)]: 'Signed' },
  })
  const untouched = { start_address: 0 }
  expect(table).toEqual({
    type: 'industry',
    SLOT1: untouched,
    SLOT2: untouched,
    SLOT3: untouched,
    SLOT5: untouched,
    SLOT6: untouched,
    SLOT4: {
      start_address: 100,
      BoolRegister: { name: ['N'], name_index: [3] },
      GeneralRegister: { name: [], name_index: [], type: [2], type_index: [40] },
    },
  })
})

test('what addresses no row, or has no code, is dropped', () => {
  // Bool 64 is one past the last row and register 40 lies beyond the 31 of slot 5. Type 7 has no
  // meaning, so of the three types only the one at index 1 remains.
  const { starts, names, types } = readTable({
    SLOT5: {
      start_address: '12.9',
      BoolRegister: { name: ['Lost', 'Found'], name_index: [64, 63] },
      GeneralRegister: { type: [7, 3, 1], type_index: [0, 1, 40] },
    },
  })
  expect(starts[5]).toBe(12)
  expect(names).toEqual({ [idOf(5, 'boolInput', 63)]: 'Found' })
  expect(types).toEqual({ [idOf(5, 'register', 1)]: 'Hex' })
})

// Index 9 can only be a general output, as the tool has 0 to 3. Index 1 exists in both groups, so
// a general output there needs the second list, even when it is the only one named.
test.each([
  [{ toolOutput: 1, digitalOutput: 9 }, undefined],
  [{ digitalOutput: 1 }, [7]],
  [{ toolOutput: 1, digitalOutput: 1 }, [7]],
])('the names of the outputs %j come back on their own rows', (outputs, counted) => {
  const names = Object.fromEntries(
    Object.entries(outputs).map(([content, index]) => [
      idOf(6, content as Content, index),
      content,
    ]),
  )
  const table = writeTable({ starts: {}, names, types: {} })
  expect(table.SLOT6!.BoolRegister!.name_index).toEqual(Object.values(outputs))
  expect(table.SLOT6!.DigitalOutput?.name_index).toEqual(counted)
  expect(readTable(table).names).toEqual(names)
})
