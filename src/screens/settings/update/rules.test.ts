/*
 * Checks the rules behind the update screen with small values: the order of versions and packages,
 * the translation of reports, the fit of firmware to an arm, and the choice of nodes. The
 * comparers and the node rules run on plain data. The translation test loads a language first, as
 * its expected texts are Chinese.
 */
import { expect, test, vi } from 'vitest'
import type { FirmwareNode } from '@/shared/wire/update'
import { setLanguage } from '@/texts'
import { allOf, withTick } from '../ticks/ticks'
import { chosenNodes, everyNode, incompatibility, updatable } from './firmware/nodes'
import { handleMsg, translateMsg } from './messages'
import { compareVersions, sortByVersion } from './order'

test('versions and packages are put in order', () => {
  // Listed in the expected order. `toReversed` copies, so the list stays as the measure, and
  // alpha.2 before alpha.10 fails if numbers are compared as text.
  const versions = ['0.9.0', '0.10.0-alpha.2', '0.10.0-alpha.10', '0.10.0-rc.1', '0.10.0', '1.0.0']
  expect(versions.toReversed().sort(compareVersions)).toEqual(versions)

  // 9 comes before 28 by value, rc.2 before rc.11, and "0.28" before "0.28.1" through the added 0.
  const names = ['0.9-rc.9+b.run', '0.28-rc.2+b.run', '0.28-rc.11+b.run', '0.28.1-rc.1+b.run']
  const rows = names.map((name) => ({ name, fileType: 'Software' as const }))
  expect(rows.toReversed().sort(sortByVersion)).toEqual(rows)
})

test('what the backend reports is translated around its values', async () => {
  vi.stubGlobal('localStorage', { setItem() {} })
  vi.stubGlobal('document', { documentElement: {} })
  await setLanguage('zh_CN')
  expect(handleMsg('Verifying 45%')).toBe('正在校验 45%')
  // The part after a second colon is dropped, so "ok" disappears. A line that fits no step is
  // looked up whole and here comes back unchanged.
  for (const [line, shown] of [
    ['J1 enter app mode SUCCEED.', 'J1 进入应用模式成功。'],
    ['J1 CRC calculate:0x1f:ok', 'J1 CRC calculate: 0x1f'],
    ['J1 download firmware 40%.', 'J1 下载固件 40%'],
    ['J1 something else: 3', 'J1 something else: 3'],
  ])
    expect(translateMsg(line)).toBe(shown)
})

test.each([
  ['firmware_update-1.firm', '2.0', true, undefined],
  ['firmware_update-1.firm', 'LEGACY', false, 'Legacy'],
  ['firmware_update_stable-1.firm', 'LEGACY', false, undefined],
  ['firmware_update_stable-1.firm', '2.0', true, 'CAN-Lite'],
  ['firmware_update_stable-1.firm', 'FAKE', false, 'CAN-Lite'],
])('%s on an arm that speaks %s', (name, protocol, isNewProtocolRobot, word) => {
  // The seventh word of the message tells the cases apart; `undefined` stands for no message.
  expect(incompatibility(name, { protocol, isNewProtocolRobot })?.split(' ')[6]).toBe(word)
})

test('only nodes that can be updated are chosen, and the forced ones are marked', () => {
  const node = (name: string, disabled = false) => ({ name, fileName: 'f', version: '1', disabled })
  const nodes: FirmwareNode[] = [
    { name: 'Robot', children: [node('a'), node('b'), node('c'), node('d', true)] },
    node('e'),
  ]
  const free = updatable(nodes)
  expect(free.map(({ name }) => name)).toEqual(['a', 'b', 'e'])
  expect(everyNode(nodes)).toEqual(['a', 'b', 'c', 'd', 'e'])

  const tree = { nodes, canTick: (one: FirmwareNode) => allOf([one]).some((n) => free.includes(n)) }
  const all = withTick({ ...tree, ticks: new Set<FirmwareNode>() }, nodes, true)
  // 'b' is the forced one: it gets a "!" and moves to the front.
  expect(chosenNodes(nodes, all, new Set([free[1]]))).toEqual(['b!', 'a', 'e'])
  const some = withTick({ ...tree, ticks: all }, [free[0]], false)
  // Unticking 'a' takes the tick from its parent in the new set, while `all` keeps it: `withTick`
  // must not change the set it is given.
  expect([all.has(nodes[0]), some.has(nodes[0])]).toEqual([true, false])
})
