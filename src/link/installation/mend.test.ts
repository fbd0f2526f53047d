/*
 * Passes made-up replies through `readReply` and then through the menders, and checks the lists
 * that come out.
 */
import { expect, test } from 'vitest'
import type { TcpEntry } from '@/shared/wire/installation'
import type { PayloadEntry } from '@/shared/wire/payloads'
import { readReply } from '../api/shapes'
import { mendPayloads, mendTcps } from './mend'

const read = (list: string, data: unknown) =>
  readReply(`GET /api/installation/general/${list}/all`, { code: 200, data }).data

test('lists of numbers that were never set are zeros, and the last default counts', () => {
  const tcps = [
    { name: 'a', isDefault: 1 },
    { name: 'b', offset: [], isDefault: true },
  ]
  expect(mendTcps(read('tcp', tcps) as TcpEntry[])).toEqual([
    { name: 'a', offset: [0, 0, 0, 0, 0, 0], isDefault: false },
    { name: 'b', offset: [0, 0, 0, 0, 0, 0], isDefault: true },
  ])
  // One number of three and six of nine are wrong lengths, so both lists are replaced whole by
  // zeros; the numbers that did come are not kept.
  const payloads = [{ name: 'a', mass: 1, cog: [1], inertiaMatrix: [1, 2, 3, 4, 5, 6] }]
  expect(mendPayloads(read('payload', payloads) as PayloadEntry[])).toMatchObject([
    { cog: [0, 0, 0], inertiaMatrix: Array(9).fill(0) },
  ])
})
