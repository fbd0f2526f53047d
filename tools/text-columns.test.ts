/*
 * Checks `column` and `faults` on rows written here, without reading a real `texts.ts`. The first
 * two tests ask what a language shows for a key, the second of them only for traditional
 * characters made from simplified ones. The last one lists the complaints about faulty rows.
 */
import { expect, test } from 'vitest'
import { EN, LANGUAGES, type Row } from '@/texts/rows'
import { column, faults } from './text-columns'

// A row holds Chinese, Japanese, Korean, Russian and, if the key doesn't give it, English; `shown`
// starts with English and ends with traditional Chinese. A pair in the first cell sets the
// traditional text by hand, and `EN` as its second half shows English there: "Pin", not a
// converted 引脚.
test.each<[key: string, row: Row, shown: string[]]>([
  [
    'Delete',
    ['删除', '削除', EN, 'Удалить'],
    ['Delete', '删除', '削除', 'Delete', 'Удалить', '刪除'],
  ],
  ['sidebar.Home', ['主页', 'ホーム', '홈', EN], ['Home', '主页', 'ホーム', '홈', 'Home', '主頁']],
  [
    'app.Done',
    ['成功。', EN, EN, EN, 'Done.'],
    ['Done.', '成功。', 'Done.', 'Done.', 'Done.', '成功。'],
  ],
  ['Pin', [['引脚', EN], EN, EN, EN], ['Pin', '引脚', 'Pin', 'Pin', 'Pin', 'Pin']],
  [
    'Wizard',
    [['向导', '精靈'], EN, EN, EN],
    ['Wizard', '向导', 'Wizard', 'Wizard', 'Wizard', '精靈'],
  ],
  // The welding texts have no traditional characters.
  [
    'weldingNameSpace.Common.Detail',
    ['详情', EN, EN, EN, 'Details'],
    ['Details', '详情', 'Details', 'Details', 'Details', '详情'],
  ],
  [
    'weldingNameSpace.ProductDatas.Week Picker Text1',
    ['第', EN, EN, EN, ''],
    ['', '第', '', '', '', '第'],
  ],
])('"%s" in every language', (key, row, shown) => {
  const files = { 'texts.ts': { [key]: row } }
  // `column` leaves out a text equal to its key, hence the fallback to the key. It must be `??`:
  // the empty English text of "Week Picker Text1" is a real value.
  expect(LANGUAGES.map((name) => new Map(column(files, name)).get(key) ?? key)).toEqual(shown)
})

// Some words change as a whole: 相机 becomes 攝影機, where swapping single characters would give 相機.
// Places such as %1 and the quotation marks stay as they are.
test.each([
  ['相机', '攝影機'],
  ['IP 地址', 'IP 位址'],
  ['获取当前位置', '獲取目前位置'],
  ['助手', '助理'],
  ['才会启用后台程序', '纔會啓用後臺程序'],
  ['经过传感器并到达更复杂的区域', '經過傳感器並到達更複雜的區域'],
  ['已重连 %1 次。', '已重連 %1 次。'],
  ['单击“应用”以生效', '單擊“應用”以生效'],
])('"%s" in traditional characters', (simplified, shown) => {
  // The Chinese cell is a plain string, as a pair would bypass the conversion, and so would a key
  // that starts with `weldingNameSpace.`.
  const files = { 'texts.ts': { Key: [simplified, EN, EN, EN] satisfies Row } }
  expect(new Map(column(files, 'zh_TW')).get('Key')).toBe(shown)
})

test('names each row that would show a wrong text', () => {
  const row: Row = ['好', EN, EN, EN]
  const found = faults({
    'home/texts.ts': {
      OK: row,
      'From %1 to %2': ['从 %2 到 %1', '%1から', EN, EN],
      'Speed: (%1)': ['速度：（%1）', '', '%1 %1', EN],
      battery_below: ['电量 %1', EN, EN, EN, 'Battery below %1'],
      'NameSpaceGroups.node.Link': row,
      'Next step': [EN, EN, EN, 'Вперёд'],
    },
  })
  // Faults come row by row, within a row in the order of the checks. Places are compared sorted,
  // so "从 %2 到 %1" passes for "From %1 to %2", while "%1から" lacks %2. An empty cell is named once
  // and not compared for places.
  expect(found).toEqual([
    'home/texts.ts: "From %1 to %2" has other places than "%1から"',
    'home/texts.ts: "Speed: (%1)" has an empty cell: write EN where English is meant',
    'home/texts.ts: "Speed: (%1)" has other places than "%1 %1"',
    'home/texts.ts: "battery_below" has other places than "电量 %1"',
    'home/texts.ts: "battery_below" has other places than "Battery below %1"',
    'home/texts.ts: "NameSpaceGroups.node.Link" is written without "NameSpaceGroups."',
    'home/texts.ts: "Next step" in ru, "Вперёд", writes ё for е',
  ])
})
