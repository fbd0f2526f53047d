/*
 * Drives the feeding of the mobile base through the store, with requests that stay open until the
 * test answers them. This shows which answers may still end the link.
 */
import { expect, test, vi } from 'vitest'
import { pause } from '@/shared/waiting/pause'
import { dispatch, state } from '@/store'
import { serveHousekeeping } from './housekeeping'

const answers = vi.hoisted(() => [] as ((isLinked: boolean) => void)[])
vi.mock('@/link/api/service', () => ({
  $service: () => new Promise((answer) => answers.push(answer)),
}))

test('a feed that the base refuses ends its own link, and no later one', async () => {
  serveHousekeeping()
  dispatch('ipConnect/cacheConnect', true)
  // Links, unlinks and links again; the pauses let the watcher see each change. Two feeds are now
  // open, one per link.
  for (const isLinked of [true, false, true]) {
    dispatch('data/agvIsConnect', isLinked)
    await pause(0)
  }

  for (const stays of [true, false]) {
    answers.shift()!(false)
    await pause(0)
    expect(state.data.agvIsConnect).toBe(stays)
  }
})

test('one feed that hangs holds up no other, and does not end the link', async () => {
  dispatch('data/agvIsConnect', true)
  await pause(0)
  const hanging = answers.pop()!
  await expect.poll(() => answers.length, { timeout: 2000 }).toBeGreaterThan(0)
  answers.pop()!(true)
  await pause(0)
  // The later feed was answered first, so this refusal is outdated.
  hanging(false)
  await pause(0)
  expect(state.data.agvIsConnect).toBe(true)
})
