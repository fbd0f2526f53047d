/*
 * Checks what disconnect does around the wait for the link to close: when it leads back to the
 * list, and that a dialog covers the page meanwhile.
 */
import { expect, test, vi } from 'vitest'
import { dialogs } from '@/kit/dialogs/open'
import { backToChoice, bothDisConnect } from '@/link/connection'
import { dispatch } from '@/store'
import { disconnect } from './leave'

vi.mock('@/link/connection', () => ({ backToChoice: vi.fn(), bothDisConnect: vi.fn() }))
vi.mock('@/link/carriers', () => import('@test/helpers/fake-robot'))
vi.mock('../navigation/go', () => ({ goTo: vi.fn() }))

test.each([
  ['closes the list', { isOpen: false, isChosen: false }, 1],
  ['waits', { isOpen: true, isChosen: false }, 0],
  ['chooses another control box', { isOpen: false, isChosen: true }, 0],
])(
  'who %s while the page disconnects is led back to the list: %j, %d times',
  async (_, { isOpen, isChosen }, times) => {
    vi.mocked(backToChoice).mockClear()
    // Changes the state during the wait, as the operator might; disconnect must read it
    // afterwards.
    vi.mocked(bothDisConnect).mockImplementation(async () => {
      dispatch('ipConnect/controlBoxListDialogShow', isOpen)
      dispatch('ipConnect/cacheConnect', isChosen)
    })
    await disconnect()
    expect(backToChoice).toHaveBeenCalledTimes(times)
  },
)

test('nothing can be begun while the page is about to disconnect', async () => {
  // Without this clearBreakPoints returns at once and shows no dialog.
  dispatch('ipConnect/controlWsRes', true)
  const leaving = disconnect()
  // disconnect runs synchronously up to its first real wait, so the dialog is already open.
  expect(dialogs.value).toHaveLength(1)
  await leaving
  expect(dialogs.value).toHaveLength(0)
})
