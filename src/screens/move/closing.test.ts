/*
 * Checks what `closingOf` makes of a request, first for each kind when confirmed and when
 * cancelled, then for the trajectory files.
 */
import { expect, test } from 'vitest'
import type { MovePageRequest, MovePageResult } from '@/shared/robot/move-request'
import { closingOf } from './closing'

/**
 * One field is enough, since the result is only passed on or spread.
 */
const taught = { changePose: [1] } as unknown as MovePageResult

// Each row holds the request, then what confirming gives, then what cancelling gives. A collision
// gives the same event for both.
test.each<[MovePageRequest, object, object]>([
  [{ type: 'edit' }, { answer: taught }, {}],
  [
    { type: 'edit', purpose: 'collision' },
    { event: 'collisionRecover' },
    { event: 'collisionRecover' },
  ],
  [{ type: 'move', purpose: 'runProgram' }, { event: 'runProgram' }, {}],
  [{ type: 'move', purpose: 'runProgram', hasDefaultLua: true }, { event: 'runStartUpScript' }, {}],
  [{ type: 'move', purpose: 'resumeProgram' }, { event: 'resumeProgram' }, {}],
  [
    { type: 'moveLine', needBtnType: true, curName: 'seam' },
    { answer: { ...taught, btnType: 'confirm', curName: 'seam' } },
    { answer: { btnType: 'cancel', curName: 'seam' } },
  ],
  [{ type: 'moveExternalAxis' }, {}, {}],
])('%j', (request, finished, cancelled) => {
  const facts = { isForTrack: false, taught: () => taught }
  // `toEqual` overlooks keys that are undefined, so `{ answer: undefined }` matches `{}`.
  expect(closingOf(request, 'confirm', facts)).toEqual(finished)
  expect(closingOf(request, 'cancel', facts)).toEqual(cancelled)
})

test('the trajectory files hear that the arm stands at the start', () => {
  const facts = { isForTrack: true, taught: () => taught }
  // The same request without `isForTrack` would end with no answer.
  expect(closingOf({ type: 'move' }, 'confirm', facts)).toEqual({ answer: { moveType: 'move' } })
  expect(closingOf({ type: 'move' }, 'cancel', facts)).toEqual({})
})
