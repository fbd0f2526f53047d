/*
 * Checks the option lists that boxMenus builds from the names a connected box offers, once for
 * each interface version in the table. The store is filled first, with the address, version and
 * arm, and only then are the menus made. Choosing an option hands tokens to the mocked type
 * function, whose last call is compared.
 */
import { expect, test, vi } from 'vitest'
import { startBox } from '../../box/box'
import type { TypeTokens } from '@/kit/expression/menu'
import { boxMenus } from '@/program/expression/menus'
import { nameToken, typedToken } from '@/shared/program/expression'
import { dispatch } from '@/store'
import { freeAddress } from '@test/helpers/address'

test.each([
  { interfaceVersion: '1.30.0', ofSignals: 1 },
  { interfaceVersion: '1.42.0', ofSignals: 2 }, // their types have a menu too
])('an interface $interfaceVersion offers its names', async ({ interfaceVersion, ofSignals }) => {
  const address = await freeAddress()
  const box = await startBox({ address, interfaceVersion })
  dispatch('ipConnect/backendIP', address)
  dispatch('ipConnect/backendInterfaceVersion', interfaceVersion)
  dispatch('ipConnect/backendWsRes', true)
  dispatch('ipConnect/robotInfoList', [{ index: 0, access: true } as never])
  dispatch('ipConnect/selectRobotArmIndex', 0)
  const type = vi.fn<TypeTokens>()
  const menus = boxMenus(type)
  expect(menus.map((row) => row.length)).toEqual([ofSignals, ofSignals, 1, 1, 1])

  const choose = async (row: number, text: string, place = 0) => {
    // Looked up afresh on each poll, because the options can arrive after the menus are made.
    const option = () => menus[row].at(place)!.options.find((option) => option.text === text)
    await expect.poll(option).toBeDefined()
    option()!.choose()
    return type.mock.lastCall
  }
  // Place -1 takes the last menu of the row, so this line works whether the row holds one menu or
  // two.
  expect(await choose(0, 'DI03', -1)).toEqual([[nameToken('Io', 'DI03')]])
  expect(await choose(3, 'Base')).toEqual([[nameToken('Feature', 'Base')]])
  const call = [[typedToken('sin'), typedToken('(')], [typedToken(')')]]
  expect(await choose(4, 'sin()')).toEqual(call)

  if (ofSignals === 2) {
    await choose(1, 'AnalogIO')
    expect(await choose(1, 'AO00', -1)).toEqual([[nameToken('Io', 'AO00')]])
    // Only row 1 had a type chosen, so row 0 still shows its first label.
    expect(menus.slice(0, 2).map(([{ label }]) => label)).toEqual(['Digital IO', 'AnalogIO'])
  }
  box.stop()
})
