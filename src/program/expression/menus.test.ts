/*
 * Runs a menu through 40 names in pages of 20, with one failing request and one name that `show`
 * hides.
 */
import { expect, test, vi } from 'vitest'
import { dispatch } from '@/store'
import { listMenu } from './menus'

test('pages follow as long as they are full, and a failed one may be asked for again', async () => {
  dispatch('ipConnect/backendInterfaceVersion', '1.42.0')
  const names = Array.from({ length: 40 }, (_, index) => `f${index}`)
  const search = vi.fn(async ({ pageNum }: { pageNum: number }) => {
    // The mock has already noted the current call, so this fails the second request.
    if (search.mock.calls.length === 2) throw new Error('The box is busy')
    return { list: names.slice(20 * (pageNum - 1), 20 * pageNum) }
  })
  const menu = listMenu('Function', {
    all: () => Promise.reject(new Error('Only older boxes know it')),
    search,
    show: (names) => names.filter((name) => name !== 'f7').map((text) => ({ text, choose() {} })),
  })

  const after = async (asked: number) => {
    menu.more!()
    menu.more!() // does nothing: the first is under way
    await expect.poll(() => search).toHaveBeenCalledTimes(asked)
    // Lets the answer reach the menu before its options are counted.
    await new Promise(setImmediate)
    return menu.options.length
  }
  // `f7` is hidden, so 20 names give 19 options. The failure adds none, the second page 20.
  expect([await after(1), await after(2), await after(3)]).toEqual([19, 19, 39])
  // Two full pages call for a third, which is empty and ends the asking.
  expect([await after(4), await after(4)]).toEqual([39, 39])
  expect(search.mock.calls.map(([{ pageNum }]) => pageNum)).toEqual([1, 2, 2, 3])
})
