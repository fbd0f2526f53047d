/*
 * Ties the two ends of a tree change together: what `operationsBetween` lists, `afterOperations`
 * must be able to replay. The first table goes from one sketch to another and checks both the
 * types of the operations and the tree they lead to. The second feeds `afterOperations` lists
 * written by hand, with shapes that `operationsBetween` doesn't make.
 */
import { expect, test } from 'vitest'
import { afterOperations } from '@/program/tree/operations'
import { PLACEHOLDER, type TreeOperation } from '@/shared/wire/program-tree'
import type { ProgramTreeNode } from '@/shared/wire/programs'
import { operationsBetween } from './operations'

/** "a(bc)d": a letter is a node, a capital the same one with another title, a digit a placeholder. */
function treeOf(sketch: string) {
  const letters = [...sketch]
  function read() {
    const nodes: ProgramTreeNode[] = []
    // Nested calls take letters from the same array, so a call that ends at its ")" leaves its
    // parent at the very next sibling.
    for (let title; (title = letters.shift()) && title !== ')';) {
      const children = letters[0] === '(' && letters.shift() ? read() : []
      const nodeId = /\d/.test(title) ? PLACEHOLDER : 'FolderNode'
      // The lower-case id makes `c` and `C` one node with two titles, which is what gives an
      // UPDATE.
      nodes.push({ id: title.toLowerCase(), nodeId, title, children } as ProgramTreeNode)
    }
    return nodes
  }
  return read()
}

// For `abcde` to `acdbe`, the ends `a` and `e` stay and `bcd` must become `cdb`: `c` goes up one
// place, then `d` does, hence two UPs.
test.each([
  ['a(bc)d', 'a(bc)d', ''],
  ['a(bc)d', 'a(bC)d', 'UPDATE'],
  ['a(bcd)', 'a(bxc(y)d)', 'CREATE CREATE'],
  ['a(1)', 'a(b)', 'DELETE CREATE'],
  ['a(b(c))', 'a(1)', 'DELETE CREATE'],
  ['a(1)', 'a(b1)', 'DELETE CREATE CREATE'],
  ['abcde', 'acdbe', 'UP UP'],
  ['abcde', 'xadCb', 'DELETE UP UP CREATE UPDATE'],
  ['a(c)b(d(e))', 'a(cd(e))b', 'DELETE CREATE'],
])('a page gets from %s to %s by "%s"', (from, to, types) => {
  const before = treeOf(from)
  const operations = operationsBetween(before, treeOf(to))
  expect(operations.map(({ type }) => type).join(' ')).toBe(types)
  expect(afterOperations(before, operations)).toEqual(treeOf(to))
  // The list that went in must come out untouched.
  expect(before).toEqual(treeOf(from))
})

const [x] = treeOf('x(y)')

// A step past the start or end stops there: `c` with step 9 becomes the first of three. Without a
// step the move is by one place. Operations on ids that are gone or unknown, and a DELETE of the
// root, change nothing.
test.each<[string, TreeOperation[], string]>([
  ['a(1)', [{ type: 'CREATE', id: 'a', index: 0, data: x }], 'a(x(y))'],
  ['a(bc)', [{ type: 'DELETE', id: 'c', index: 0, data: x }], 'a(x(y)b)'],
  ['abc', [{ type: 'UP', id: 'c', index: 2, step: 9 }], 'cab'],
  ['abc', [{ type: 'DOWN', id: 'a', index: 0 }], 'bac'],
  ['abc', [{ type: 'DOWN', id: 'a', index: 0, step: 9 }], 'bca'],
  [
    'a',
    [
      { type: 'CREATE', id: 'root', index: 1, data: x },
      { type: 'UPDATE', id: 'y', data: { title: 'Y' } },
    ],
    'ax(Y)',
  ],
  [
    'a(b)',
    [
      { type: 'DELETE', id: 'a' },
      { type: 'CREATE', id: 'b', index: 0, data: x },
      { type: 'UP', id: 'z' },
    ],
    '',
  ],
  [
    'a',
    [
      { type: 'COPY', id: 'a' },
      { type: 'DELETE', id: 'root' },
    ],
    'a',
  ],
])("a page applies another box's operations to %s: %j", (from, operations, to) => {
  expect(afterOperations(treeOf(from), operations)).toEqual(treeOf(to))
})
