/*
 * Checks against a fake backend how a collision level is read: zero becomes the word for off,
 * another level stays text, and an empty one stays empty.
 */
import { expect, test } from 'vitest'
import { fakeBackend } from '@test/helpers/fake-backend'
import { dispatch } from '@/store'
import { readCollision } from './setting'

test.each([
  ['0', 'Close'],
  ['5', '5'],
  ['', ''], // the next Apply would turn the detection off
])('the level "%s" is read as "%s"', async (collision_level, read) => {
  const backend = fakeBackend()
  dispatch('ipConnect/backendIP', '127.0.0.1')
  backend.answer['GET /api/installation/safety/collision/all'] = { collision_level }
  expect(await readCollision(new AbortController().signal)).toMatchObject({ collision_level: read })
})
