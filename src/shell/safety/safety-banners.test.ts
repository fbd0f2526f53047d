/*
 * Checks which buttons or input an emergency stop source names, and which reason wins when several
 * explain why the arm stands still. Expected texts are fragments, so the wording around them may
 * change.
 */
import { expect, test } from 'vitest'
import { stillReason, stopSource } from './safety-banners'

// 13 is 0b1101: bits 0 and 2 pick the text for box and handle, bit 3 adds the input. 16 needs a
// fifth bit and gives nothing.
test.each([
  [0, ['button in'], false],
  [5, ['button (Control Box, Control Handle)'], true],
  [3, ['button (Control Box, Teach Pendant)'], false],
  [8, ['(EI0/1)'], false],
  [13, ['button (Control Box, Control Handle)', '(EI0/1)'], true],
  [16, undefined, undefined],
])('an emergency stop from source %i', (source, texts, isHandle) => {
  const found = stopSource(source)
  expect(found?.texts).toEqual(texts?.map((text) => expect.stringContaining(text)))
  expect(found?.isHandle).toBe(isHandle)
})

/**
 * With both flags set the general refusal applies as well, so a more specific reason has to come
 * before it.
 */
const now = { isAtMove: true, isRefused: true } as const
test.each([
  [{ ...now, safetyMode: 'ProtectiveStop', robotMode: 'PowerOff' }, 'unlock protective stop'],
  [{ ...now, safetyMode: 'Fault', robotMode: 'Running' }, 'restart interface board'],
  [{ ...now, safetyMode: 'Normal', robotMode: 'Idle' }, 'connect the robot power supply'],
  [{ ...now, safetyMode: 'Normal', robotMode: 'Running' }, 'unable to move'],
  [{ ...now, safetyMode: 'Undefined', robotMode: 'NoController' }, 'reconnecting'],
  [
    { isAtMove: false, isRefused: true, safetyMode: 'Undefined', robotMode: 'NoController' },
    'unable to move',
  ],
] as const)('%o', (situation, reason) => {
  expect(stillReason(situation)).toContain(reason)
})
