/*
 * Pins down the text of a log line by catching what `writeLog` hands to `logging.send`: its tags,
 * the function it names as the writer, and the masking of passwords.
 */
import { afterEach, expect, test } from 'vitest'
import { logging, writeLog } from './log'

// `logging` is shared by the whole module, so a sender left behind would still collect lines in
// the next test.
afterEach(() => (logging.send = undefined))

test('a line tells when, where and by whom it was written', () => {
  const lines: string[] = []
  logging.send = (line) => lines.push(line)
  logging.screen = () => 'Dashboard'
  // The function needs its own name: without a `caller`, the writer is read from the fourth line
  // of the stack, which is the direct caller of `writeLog`.
  function reconnect() {
    writeLog('link lost', { level: 'WARN', module: 'HRTB' })
    // This one is dropped, so three calls give two lines.
    writeLog('polled', { level: 'DEBUG' })
    writeLog('done', { caller: 'dial' })
  }
  reconnect()
  expect(lines).toEqual([
    expect.stringMatching(
      /^\[\d{4}\/\d\d\/\d\d \d\d:\d\d:\d\d\.\d{3}\] \[WARN\] \[Dashboard\] \[HRTB\] - link lost - reconnect$/,
    ),
    expect.stringMatching(/\] \[INFO\] \[Dashboard\] - done - dial$/),
  ])
})

// The values try each way a secret can end: at its closing quote past an escaped one, at an `&`,
// and at an escaped quote in JSON within JSON. In the last message no colon follows the word
// directly, so nothing is masked.
test.each([
  ['{"oldPassword":"a \\"b","user":"me"}', '{"oldPassword":***,"user":"me"}'],
  ['/login?user=me&pwd=secret&x=1', '/login?user=me&pwd=***&x=1'],
  [JSON.stringify(JSON.stringify({ password: 'a, b' })), '"{\\"password\\":***}"'],
  ['a mode password exists: yes', 'a mode password exists: yes'],
])('no password is logged: %s', (message, expected) => {
  let written = ''
  logging.send = (line) => (written = line)
  writeLog(message, { caller: 'test' })
  expect(written).toContain(` - ${expected} - test`)
})
