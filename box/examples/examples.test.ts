import { setTimeout as wait } from 'node:timers/promises'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { startBox, type Box } from '../box'
import { freeAddress } from '@test/helpers/address'

let box: Box

beforeAll(async () => {
  box = await startBox({ address: await freeAddress(), pace: 100 })
  box.arm.power.on()
  while (box.arm.power.start()) await wait(5)
  while (box.arm.power.refusal) await wait(5)
})
afterAll(() => box.stop())

test.each(['pick-and-place', 'ask-first', 'from-taught-point'])(
  '%s runs to its end',
  async (name) => {
    const errors: unknown[] = []
    box.reports.on('ProgramScriptErrorTopic', (error) => errors.push(error))
    box.reports.on('message', ({ code }) => {
      if (code === 1) setTimeout(answer)
    })
    const answer = () => {
      box.registers.set('_popup_continue_or_stop', true)
      box.registers.set('_operator_value', 1)
    }
    box.openProgram.load(`/${name}.pro`)
    expect(box.program.start(box.openProgram.content.script)).toBe(0)
    while (box.program.state !== 'Stopped') await wait(5)
    expect(errors).toEqual([])
  },
)
