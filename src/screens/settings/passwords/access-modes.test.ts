/*
 * Checks which takeover methods each mode permits once the reply has been read through the loaded
 * shapes: a number permits none, even where the same digit as text does.
 */
import { expect, test } from 'vitest'
import { loadForms, readReply } from '@/link/api/shapes'
import { accessControlApi } from '@/shared/paths'
import { methodsOf } from './access-modes'

await loadForms()

test.each([
  ['4', { request: true, password: true }],
  ['3', { request: false, password: true }],
  [3, { request: false, password: false }],
  ['5', { request: false, password: false }],
])('the mode %j allows %j', (data, methods) => {
  const reply = readReply(`GET ${accessControlApi.accessControl}`, { code: 200, data })
  expect(methodsOf(reply.data)).toEqual(methods)
})
