/*
 * Checks that script errors come out in the operator's language, and that English, or a text
 * without a translation, gives back the message unchanged.
 */
import { expect, test, vi } from 'vitest'
import { setLanguage } from '@/texts'
import { scriptErrorText } from './text'

vi.stubGlobal('localStorage', { setItem() {} })
vi.stubGlobal('document', { documentElement: {} })

// "(old)" stays in the sentence, since only a quoted name behind a word such as "global" is split
// off as the culprit.
test.each([
  ["attempt to call a table value (global 'grip')", "table型の値を呼び出そうとしました ('grip')"],
  ['attempt to compare number with nil', 'numberとnilを比較しようとしました'],
  [
    "'end' expected (to close 'if' at line 3) near <eof>",
    "<eof>の近くに'end'が必要です（3行目の'if'を閉じるため）",
  ],
  ['There is no variable Base', '変数Baseがありません'],
  ['The track a (old) is damaged', '軌跡a (old)が破損しています'],
  ['Timeout', 'タイムアウト'],
  ["The feeder is empty (field 'a')", "The feeder is empty (field 'a')"],
])('%s', async (message, japanese) => {
  await setLanguage('ja')
  expect(scriptErrorText(message)).toBe(japanese)
  await setLanguage('en')
  expect(scriptErrorText(message)).toBe(message)
})

test('what ended a seam is translated behind its name', async () => {
  await setLanguage('zh_CN')
  // The cause is translated first, then set into the seam's sentence; the colon inside "A: 1" must
  // not split the name.
  expect(scriptErrorText('Seam "A: 1": The welder is not connected')).toBe('焊缝“A: 1”：焊机未连接')
  expect(scriptErrorText('Seam "A": node 2: it has no pose')).toBe('焊缝“A”：节点 2：未设置位姿')
})
