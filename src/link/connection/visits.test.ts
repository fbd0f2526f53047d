/*
 * Follows one unsaved track through visits to two control boxes: it is put aside under the address
 * it came from and brought back there.
 */
import { expect, test } from 'vitest'
import { dispatch, partsToKeep, state } from '@/store'
import { noteVisit } from './visits'

const track = { points: [], count: 21 } as never

test('a recorded track waits for its own control box, also over a reload of the page', () => {
  noteVisit('10.0.0.1', 'first')
  dispatch('data/recFileData', track)
  noteVisit('10.0.0.1', 'first, started anew')
  // Another id at the same address leaves the track alone, since tracks go by address only.
  expect(state.data.recFileData).toBe(track)

  noteVisit('10.0.0.2', 'second')
  expect(state.data.recFileData).toBe(null)
  expect(partsToKeep()).toBeDefined() // no control box is chosen

  noteVisit('10.0.0.1', 'first, started anew')
  expect([state.data.recFileData, partsToKeep()]).toEqual([track, expect.anything()])
  dispatch('data/recFileData', null) // it has a name now
  noteVisit('10.0.0.2', 'second')
  // With no track left to put aside, the return finds none.
  noteVisit('10.0.0.1', 'first, started anew')
  expect([state.data.recFileData, partsToKeep()]).toEqual([null, undefined])
})
