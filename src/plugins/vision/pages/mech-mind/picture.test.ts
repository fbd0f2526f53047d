/*
 * Checks how a reply becomes a data address and when a kept picture may be shown again. The
 * request, FileReader and sessionStorage are replaced, so just the decisions in picture.ts are
 * tested.
 */
import { expect, test, vi } from 'vitest'
import { dispatch } from '@/store'
import { fetchPicture, keepPicture, keptPicture } from './picture'

const answer = vi.hoisted(() => ({ body: '' }))
vi.mock('@/link/api/http', () => ({ fetchFromBox: async () => new Response(answer.body) }))

test.each([
  ['any bytes', 'data:image/jpeg'],
  ['{"code":500}', ''],
  ['', ''],
])('%j gives the picture "%s"', async (body, address) => {
  // Gives back only the type of the blob, so the expected address needs no encoded bytes.
  class Reader extends EventTarget {
    result = ''
    readAsDataURL({ type }: Blob) {
      this.result = `data:${type}`
      this.dispatchEvent(new Event('load'))
    }
  }
  vi.stubGlobal('FileReader', Reader)
  answer.body = body
  expect(await fetchPicture(new AbortController().signal)).toBe(address)
})

test('the last picture is shown again, but not for another control box', () => {
  const stored = new Map<string, string>()
  vi.stubGlobal('sessionStorage', {
    getItem: (key: string) => stored.get(key) ?? null,
    setItem: (key: string, value: string) => stored.set(key, value),
  })
  // The picture is kept under the first box, so after the switch to the second its stored origin
  // no longer matches.
  dispatch('ipConnect/backendIP', '127.0.0.1')
  keepPicture('data:image/jpeg;base64,AA')
  expect(keptPicture()).toBe('data:image/jpeg;base64,AA')
  dispatch('ipConnect/backendIP', '127.0.0.2')
  expect(keptPicture()).toBe('')
})
