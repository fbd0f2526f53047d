/*
 * Drives `openDialog` through its three orders and its two ways of ending without an answer, a
 * signal and an owner. All tests share the module's one list of open dialogs, so each starts by
 * emptying it. `show` opens a dialog by name and notes its outcome in `answers`, where `none`
 * means that it ended unanswered.
 */
import { beforeEach, expect, test } from 'vitest'
import { endOwner, type Owner } from '../owner'
import { dialogs, openDialog, type Ending, type Order } from './open'

const answers: Record<string, unknown> = {}
const show = (name: string, order?: Order, ending?: Ending) =>
  void openDialog({ name }, {}, { order, ...ending }).then(
    (answer) => (answers[name] = answer ?? 'none'),
  )
const shown = () => dialogs.value.map(({ component }) => component.name)
/**
 * The outcome is noted in a promise callback, so the wait lets that run before the test looks at
 * `answers`.
 */
const answer = async (name: string) => {
  dialogs.value.find(({ component }) => component.name === name)!.answer('yes')
  await Promise.resolve()
}

// Ending the box spares only what is about the page. The names are deleted after the wait, as the
// dialogs ended here still note their `none`.
beforeEach(async () => {
  endOwner('box')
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
  show('notice 2', 'queue', { signal: life.signal })
  // `notice 2` is in the list although not drawn, so the signal ends it there.
  life.abort()
  show('too late', 'stack', { signal: life.signal })
  await answer('notice 1')
  expect(shown()).toEqual([])
  expect(answers).toEqual({ 'notice 1': 'yes', 'notice 2': 'none', 'too late': 'none' })
})

test.each<[Owner, string[]]>([
  ['program', ['of installation', 'of editing', 'of stop', 'of arm', 'of box', 'of page']],
  ['installation', ['of editing', 'of stop', 'of arm', 'of box', 'of page']],
  ['editing', ['of stop', 'of arm', 'of box', 'of page']],
  ['stop', ['of program', 'of installation', 'of editing', 'of arm', 'of box', 'of page']],
  ['arm', ['of box', 'of page']],
  ['box', ['of page']],
])('with the %s goes what is about it', async (ended, left) => {
  // `undefined` leaves the owner to its default, the arm.
  const owners = ['program', 'installation', 'editing', 'stop', undefined, 'box', 'page'] as const
  for (const owner of owners) show(`of ${owner ?? 'arm'}`, 'stack', { owner })
  endOwner(ended as 'box')
  expect(shown()).toEqual(left)
  // The clearing before the next test wouldn't remove this one.
  await answer('of page')
  show('next')
  expect(shown()).toContain('next')
})
