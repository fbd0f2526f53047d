/*
 * Checks the order in which `preferredDrive` falls back: the same name and device as before, then
 * the first drive with name, device and path, then the first listed, then undefined.
 */
import { expect, test, vi } from 'vitest'
import { preferredDrive } from './usb'

vi.mock('@/kit/ask', () => ({ tell: vi.fn() }))
vi.mock('@/kit/toast', () => ({ toast: vi.fn() }))

const first = { name: 'USB', device: '/dev/sda1', path: '/media/a' }
const second = { name: 'USB', device: '/dev/sdb1', path: '' }
/**
 * Differs from `second` in its path alone, so the first case passes only if the path is left out
 * of the match.
 */
const mounted = { ...second, path: '/media/b' }

test.each([
  ['the drive that was just mounted', [first, mounted], second, mounted],
  ['one that can be written to', [second, first], undefined, first],
  ['another one, when it was pulled out', [second], first, second],
  ['none', [], first, undefined],
])('chooses %s', (_what, drives, before, chosen) => {
  expect(preferredDrive(drives, before)).toBe(chosen)
})
