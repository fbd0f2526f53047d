/*
 * Compares `sha256` with Node's own digest; the Cyrillic letters take two bytes each, so bytes
 * outnumber characters.
 */
import { createHash } from 'node:crypto'
import { expect, test } from 'vitest'
import { sha256 } from './sha256'

test('agrees with the platform, whatever the length', () => {
  for (const length of [0, 3, 55, 56, 63, 64, 200]) {
    const text = 'пароль-1'.repeat(25).slice(0, length)
    expect(sha256(text)).toBe(createHash('sha256').update(text).digest('hex'))
  }
})
