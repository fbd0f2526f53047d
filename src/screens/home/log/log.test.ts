/*
 * Covers how an entry's arguments are split and its text is put together, how reading slows down
 * without activity, and that ticks don't outlive their log.
 */
import { expect, test, vi } from 'vitest'
import { nextTick } from 'vue'
import type { BackendLogEntry } from '@/shared/wire/log'
import { dispatch } from '@/store'
import { startLanguage } from '@/texts'
import { ticked, toggleTick } from './clear'
import { pauseAfterIdle } from './follow'
import { argumentsOf } from '@/shared/messages/arguments'
import { entryText } from './text'

vi.mock('virtual:texts/zh_CN', () => ({
  default: new Map([
    ['Mode changed: %1, %2', '模式：%1、%2'],
    ['Running', '运行'],
  ]),
}))

// A backslash keeps the next character from acting as a separator or escape, and a comma at the
// end adds no empty part.
test.each([
  ['a,b', ['a', 'b']],
  ['a\\,b\\\\,c', ['a,b\\', 'c']],
  ['a,,b,', ['a', '', 'b']],
  ['', []],
  [undefined, []],
  [['a,b'], ['a,b']],
])('the arguments %j', (args, parts) => {
  expect(argumentsOf(args)).toEqual(parts)
})

// An argument is translated too; a placeholder without one stays as {}, and code 0 gets no prefix.
test.each([
  [{ msg: 'Mode changed: {}, {}', args: 'Running,x' }, '模式：运行、x'],
  [{ msg: 'Mode changed: {}, {}', args: 'Running', code: 0 }, 'Mode changed: 运行, {}'],
  [{ msg: 'Running', args: '', code: 30014 }, '[30014] 运行'],
])('an entry %j', async (entry, text) => {
  // Makes startLanguage find zh_CN, and with it the small table mocked above.
  vi.stubGlobal('localStorage', { getItem: () => 'zh_CN' })
  vi.stubGlobal('document', { documentElement: {} })
  await startLanguage()
  expect(entryText(entry as BackendLogEntry)).toBe(text)
})

// Whole hours count, up to five: 4.5 gives 4 × 3 s, 30 gives 5 × 3 s, and below one hour the 1.5 s
// apply.
test.each([
  [0, 1.5],
  [0.99, 1.5],
  [1, 3],
  [4.5, 12],
  [30, 15],
])('after %f hours without anybody the log is read every %f s', (hours, seconds) => {
  expect(pauseAfterIdle(hours * 3_600_000)).toBe(seconds * 1000)
})

test('the ticks of a log go with its box', async () => {
  toggleTick(1)
  dispatch('ipConnect/backendIP', '127.0.0.2')
  // Watchers run after the change, not during it: first the feed is replaced, then the ticks are
  // dropped.
  await nextTick()
  expect(ticked.value).toEqual([])
})
