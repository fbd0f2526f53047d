/*
 * Runs changeToWireless against a fake backend and answers its dialogs as an operator would. What
 * counts is whether the request that changes the control box was sent, and whether the restart
 * followed.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { fakeBackend } from '@test/helpers/fake-backend'
import { dialogs } from '@/kit/dialogs/open'
import { executeOperation } from '@/link/power/power-operation'
import { changeToWireless } from './teaching-method'

vi.mock('@/link/power/power-operation', () => ({ executeOperation: vi.fn() }))

const backend = fakeBackend()
const PASSWORD = 'GET /api/settings/password/findOne'
const CHANGE = 'POST /api/settings/preferences/set-primary-hmi'
const ip = '127.0.19.9'

/** Whether the control box is changed for someone who wants it. */
async function change({ knowsPassword = false } = {}) {
  let isOver = false
  void changeToWireless(ip, () => {}).finally(() => (isOver = true))
  // Answers the front dialog every 10 ms until the flow ends. The props tell which one it is:
  // 'verify' the password, 'ip' the choice of method, neither the last confirmation.
  while (!isOver) {
    const { props, answer } = dialogs.value[0] ?? {}
    if (props) answer('verify' in props ? knowsPassword : 'ip' in props ? 'vistrel' : 'apply')
    await new Promise((done) => setTimeout(done, 10))
  }
  return backend.asked.includes(CHANGE)
}

beforeEach(() => {
  // Within a test the list grows, so refusals are checked before the first change goes through.
  backend.asked = []
  backend.answer = { [CHANGE]: true }
})

test('who may change the teaching method is asked first, and without an answer nobody may', async () => {
  expect(await change()).toBe(false)
  backend.answer[PASSWORD] = { hasPwd: 1 }
  expect(await change()).toBe(false)
  expect(executeOperation).not.toHaveBeenCalled()

  expect(await change({ knowsPassword: true })).toBe(true)
  backend.answer[PASSWORD] = { hasPwd: 0 }
  expect(await change()).toBe(true)
  expect(backend.given[CHANGE]).toEqual({ type: 'vistrel' })
  expect(executeOperation).toHaveBeenLastCalledWith('hotRestart', { ip })
})
