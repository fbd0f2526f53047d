/*
 * Runs brokenRules on one text at a time and compares the whole list of faults, so a case fails on
 * a second fault as well as on a missing one.
 */
import { expect, test } from 'vitest'
import { brokenRules } from './text-rules'

type Case = [language: Parameters<typeof brokenRules>[0], key: string, text: string, fault?: string]

test.each<Case>([
  ['zh_CN', 'Step 1: (%1) of 20', '第一步：(%1)，共 20 个'],
  ['zh_CN', 'Tap "OK"', '点击"确定"', 'quotes'],
  ['zh_CN', 'Base (fixed)', '基座(固定)', 'brackets'],
  ['ja', 'Use "stopl()" (1.5 s)', '「stopl()」を使用（1.5秒）'],
  ['ja', 'Settings', '设置', 'only Chinese'],
  ['ja', 'Speed: (%1)', '速度：(%1)', 'brackets'],
  ['ja', 'Exit?', '終了しますか?', 'question mark'],
  ['ko', 'Close', '閉じる', 'another script'],
  ['ko', 'Exit?', '종료할까요?', '까요'],
  ['ko', 'Path:', '경로：', 'full-width'],
  ['ko', 'agv_ts_np.Path:', '경로：'],
  ['ko', 'gripper.Speed: (%1)', '속도：（%1）'],
  ['ru', 'Modbus TCP', 'Modbus TCP'],
  ['ru', 'Not ready', 'Not ready', 'is English'],
  ['ru', 'Tap "OK"', 'Нажмите "ОК"', 'quotes'],
  ['ru', 'Wait 20 s for %2', 'Ждите %2 2 с', 'number 20'],
])('%s "%s" as "%s"', (language, key, text, fault) => {
  const expected = fault ? [expect.stringContaining(fault)] : []
  // The key serves as the English too, so its numbers count: "Ждите %2 2 с" keeps only 2 once %2
  // is dropped, and 20 is lacking.
  expect(brokenRules(language, text, key, key)).toEqual(expected)
})
