import { expect, test, vi } from 'vitest'
import { dispatch } from '@/store'
import { keepPicture, keptPicture } from './picture'

test('the last picture is shown again, but not for another control box', () => {
  const stored = new Map<string, string>()
  vi.stubGlobal('sessionStorage', {
    getItem: (key: string) => stored.get(key) ?? null,
    setItem: (key: string, value: string) => stored.set(key, value),
  })
  dispatch('ipConnect/backendIP', '127.0.0.1')
  keepPicture('data:image/jpeg;base64,AA')
  expect(keptPicture()).toBe('data:image/jpeg;base64,AA')
  dispatch('ipConnect/backendIP', '127.0.0.2')
  expect(keptPicture()).toBe('')
})
