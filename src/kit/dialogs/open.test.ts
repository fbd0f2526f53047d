import { beforeEach, expect, test } from 'vitest'
import { closeDialogs, dialogs, openDialog, type Order } from './open'

const answers: Record<string, unknown> = {}
const show = (name: string, order?: Order, signal?: AbortSignal) =>
  void openDialog({ name }, {}, { order, signal }).then(
    (answer) => (answers[name] = answer ?? 'none'),
  )
const shown = () => dialogs.value.map(({ component }) => component.name)
const answer = async (name: string) => {
  dialogs.value.find(({ component }) => component.name === name)!.answer('yes')
  await Promise.resolve()
}

beforeEach(async () => {
  closeDialogs()
  await Promise.resolve()
  for (const name in answers) delete answers[name]
})

test('dialogs stack, queue or replace each other', async () => {
  show('question')
  show('notice 1', 'queue')
  show('notice 2', 'queue')
  show('popup 1', 'replace')
  expect(shown()).toEqual(['question', 'notice 1', 'popup 1'])

  show('popup 2', 'replace')
  await answer('notice 1')
  expect(shown()).toEqual(['question', 'notice 2', 'popup 2'])
  expect(answers).toEqual({ 'popup 1': 'none', 'notice 1': 'yes' })
})

test('a dialog ends with its signal, also while it waits', async () => {
  const life = new AbortController()
  show('notice 1', 'queue')
  show('notice 2', 'queue', life.signal)
  life.abort()
  show('too late', 'stack', life.signal)
  await answer('notice 1')
  expect(shown()).toEqual([])
  expect(answers).toEqual({ 'notice 1': 'yes', 'notice 2': 'none', 'too late': 'none' })
})
