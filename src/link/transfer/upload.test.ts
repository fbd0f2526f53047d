/*
 * Runs uploads against an HTTP layer that the test answers by hand. Questions about what the box
 * holds and requests to merge are answered at once, while each file sent waits in `sending` until
 * `answer` gives it a code or its signal aborts. The upload shown is shared by all tests, so those
 * that leave one open close it.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { dispatch, state } from '@/store'
import type { HttpCall } from '../api/http'
import { doubtDepartures, endDepartures } from '../api/departures'
import { WAITS } from '../waits'
import { upload, uploadFile } from './upload'

vi.mock('@/kit/toast', () => ({ toast: vi.fn() }))
// Small sizes make ten bytes five chunks, while nine bytes still go whole.
vi.mock('@/shared/formats/packages', () => ({ LARGEST_UPLOAD: 9, CHUNK_SIZE: 2 }))
// Mocks are lifted above the imports, so `sendHttp` must be a function declaration: a constant
// would not be set yet.
vi.mock('../api/http', async (original) => ({ ...(await original<object>()), sendHttp }))

/** What is on its way, by the name in its form. */
const sending = new Map<string, (code: number) => void>()
let held: object
let merged: unknown
let sent: HttpCall['onUploadProgress']

function sendHttp({ path, data, signal, onUploadProgress }: HttpCall) {
  sent = onUploadProgress
  if (path.endsWith('file-exists')) return Promise.resolve({ code: 200, data: held })
  if (path.endsWith('merge-file')) return Promise.resolve({ code: 200, data: (merged = data) })
  const { name } = (data as FormData).get('file') as File
  return new Promise((resolve, reject) => {
    signal!.addEventListener('abort', () => reject(signal!.reason))
    sending.set(name, (code) => sending.delete(name) && resolve({ code, message: 'No' }))
  })
}

const MD5 = 'e807f1fcf82d132f9bb018ca6738a19f' // of "1234567890"
const large = new File(['1234567890'], 'large.run')
/**
 * Polled, because the digest and the question to the box come first. The keys stand in the order
 * of sending.
 */
const untilSending = (...chunks: number[]) =>
  expect.poll(() => [...sending.keys()]).toEqual(chunks.map((chunk) => `${MD5}-${chunk}`))
const answer = (chunk: number, code = 200) => sending.get(`${MD5}-${chunk}`)!(code)

beforeEach(() => {
  dispatch('ipConnect/backendIP', '127.0.0.9')
  // An aborted request rejects but keeps its entry, so leftovers are cleared here.
  sending.clear()
  held = { status: false }
  merged = undefined
})

test('three chunks go at a time; after a refusal no more start, and a second try sends the rest', async () => {
  const first = uploadFile(large)
  await untilSending(0, 1, 2)
  answer(1)
  await untilSending(0, 2, 3)
  answer(0, 6010)
  answer(2, 201)
  // Chunk 4 was never taken: the refusal of chunk 0 stops the workers, but the upload waits for
  // chunk 3 before it fails.
  await untilSending(3)
  expect(state.ipConnect.apiCausingPause).toBe(true)
  answer(3)
  expect(await first).toBe(false)
  expect([upload.value?.phase, merged, sending.size]).toEqual(['failed', undefined, 0])
  expect(state.ipConnect.apiCausingPause).toBe(false)

  held = { status: false, chunkIds: ['1', '2', '3'] }
  const second = uploadFile(large)
  await untilSending(0, 4)
  // Three of five chunks count as 100 from the start: 300 / 5 = 60.
  expect(upload.value?.percent).toBe(60)
  answer(0)
  answer(4)
  expect(await second).toBe(true)
  expect(merged).toEqual({ name: 'large.run', md5: MD5 })
})

test('a file that the box holds is sent again, since it may have another name there', async () => {
  held = { status: true }
  void uploadFile(large)
  await untilSending(0, 1, 2)
  upload.value!.close()
})

test('the largest single upload goes whole, and closing it lets the heartbeat go on', async () => {
  const single = uploadFile(new File(['123456789'], 'small.run'))
  // No poll is needed: without a digest the request leaves within the call itself.
  expect([...sending.keys()]).toEqual(['small.run'])
  upload.value!.close()
  expect(await single).toBe(false)
  expect([upload.value, state.ipConnect.apiCausingPause]).toEqual([undefined, false])
})

test('an upload that a gap has cut off is over, unless it goes on sending', async () => {
  vi.useFakeTimers()
  const single = uploadFile(new File(['123456789'], 'small.run'))
  doubtDepartures()
  endDepartures()
  // Progress after the gap proves that this request is alive, so it outlasts the wait.
  sent!(40)
  await vi.advanceTimersByTimeAsync(WAITS.call)
  expect(upload.value).toMatchObject({ phase: 'sending', percent: 40 })

  upload.value!.close()
  await single
  const cutOff = uploadFile(new File(['123456789'], 'small.run'))
  doubtDepartures()
  endDepartures()
  await vi.advanceTimersByTimeAsync(WAITS.call)
  // Unlike a closed upload, one that was cut off stays in sight as failed.
  expect([await cutOff, upload.value!.phase]).toEqual([false, 'failed'])
  vi.useRealTimers()
})
