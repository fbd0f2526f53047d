/*
 * Sends axis kinds in several shapes through `externalAxes.reload` and checks what the groups then
 * hold.
 */
import { expect, test, vi } from 'vitest'
import { fakeBackend } from '@test/helpers/fake-backend'
import { dispatch } from '@/store'
import { externalAxes } from './external-axes'

// Without a name from the controller the groups wouldn't be asked for at all.
vi.mock('../sdk/sdk', () => ({ getRobotProxy: () => ({ getAxisNames: async () => ['a'] }) }))

test('a kind may come as text, and an axis without one is no positioner', async () => {
  dispatch('ipConnect/backendIP', '127.0.0.1')
  dispatch('ipConnect/backendInterfaceVersion', '1.42.0.0')
  dispatch('ipConnect/backendWsRes', true)
  dispatch('ipConnect/controlWsRes', true)
  dispatch('ipConnect/selectRobotArmIndex', 0)
  dispatch('ipConnect/robotInfoList', [{ index: 0, access: true } as never])
  // The kind is looked up by its text: 0 and '0' both give 0, '1' gives 1, and 2, an empty text or
  // a missing kind finds nothing and becomes null.
  const children = [0, '0', '1', null, undefined, '', 2].map((type) => ({
    id: 'a',
    name: 'a',
    type,
  }))
  fakeBackend().answer = {
    'GET /api/installation/general/external-axis/query-all': [
      { groupId: 'All', groupName: 'All', children },
    ],
  }
  await externalAxes.reload()
  const kinds = externalAxes.groups[0].children.map(({ type }) => type)
  expect(kinds).toEqual([0, 0, 1, null, null, null, null])
})
