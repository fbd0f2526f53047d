/*
 * Runs the polling of `serveCell` on fake timers, with asks whose replies the test holds back and
 * releases out of order. The mocks collect the resolver of each ask and the type of each command
 * that gets through.
 */
import { expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { serveCell } from './service'

const replies = vi.hoisted((): ((command: unknown) => void)[] => [])
const taken = vi.hoisted((): string[] => [])

vi.mock('@/link/api/service', () => ({
  $service: () => new Promise((reply) => replies.push(reply)),
}))
vi.mock('./commands', () => ({
  commandTaker: () => (command: { type: string }) => taken.push(command.type),
}))
vi.mock('./control', () => ({
  cellControl: { value: { control_enable: true } },
  followControl: () => () => {},
}))
vi.mock('./lamps', () => ({ followLamps() {} }))

test('asks that hang hold no Stop up, and the Start that they bring late is dropped', async () => {
  vi.useFakeTimers()
  const scope = effectScope()
  scope.run(serveCell)
  await vi.advanceTimersByTimeAsync(2000)
  // The first number indexes `replies`. A hanging ask costs 700 ms of waiting and 300 of pause, so
  // by 2000 ms three are out; the fourth and fifth follow once 'c' and 'd' are answered.
  for (const [round, type, uuid] of [
    [2, 'StopProgram', 'c'],
    [0, 'StartProgram', 'a'],
    [1, 'StopProgram', 'b'],
    [3, 'Line', 'd'],
    [4, 'Line', 'd'], // handed out twice
  ] as const) {
    replies[round]({ type, uuid, timestamp: 1 })
    await vi.advanceTimersByTimeAsync(0)
  }
  expect(taken).toEqual(['StopProgram', 'StopProgram', 'Line'])
  scope.stop()
})
