/*
 * Checks that a program split into one record per node can be joined again, that a lost node is
 * noticed, and that an edit gives new numbers only to the nodes it replaced.
 */
import { expect, test } from 'vitest'
import { newDocument, newNodes, type ProgramNode } from '@/shared/program/vuro-program'
import { joiner, nodeRecord, takeApart } from './node-records'
import type { Name } from './records'

const apart = (values: Record<string, unknown>) => {
  const nodes = new Map<Name, unknown>()
  const left = Object.entries(values).map(([key, value]) => [key, takeApart(key, value, nodes)])
  return { left: Object.fromEntries(left), nodes }
}

test('a program that was written node by node is whole again, and an edit writes little', () => {
  const [first, main] = newNodes()
  const steps = Array.from({ length: 100 }, (_, count): ProgramNode => ({
    ...first,
    id: `${count}`,
  }))
  const cacheNodes = [first, { ...main, children: steps }]
  const { VuroProgram } = newDocument()
  const document = {
    cacheNodes,
    cacheMain: { VuroProgram: { ...VuroProgram, Nodes: cacheNodes } },
    alsoSaved: [steps, []],
    programFolder: '/cells/',
  }
  const { left, nodes } = apart(document)
  // 100 steps, `first` and `main`. The other keys hold the same node objects, so they add no
  // records.
  expect(nodes.size).toBe(102)

  const records = new Map([...nodes].map(([number, node]) => [number, nodeRecord(node)]))
  // Cloned, so that joining can't lean on the identity of the original objects.
  const join = joiner(structuredClone(records))
  for (const [key, value] of Object.entries(document)) expect(join(key, left[key])).toEqual(value)
  // With one node missing, joining must throw rather than return a shortened program.
  records.delete([...nodes.keys()].at(-1)!)
  expect(() => joiner(records)('cacheNodes', left.cacheNodes)).toThrow()

  const edited = [first, { ...main, children: [...steps.slice(1), { ...steps[0], title: 'New' }] }]
  const now = apart({ cacheNodes: edited }).nodes
  // The edited step and `main`, whose `children` array is new. The other 99 steps and `first` are
  // the same objects and keep their numbers.
  expect([...now.keys()].filter((number) => !nodes.has(number))).toHaveLength(2)
})
