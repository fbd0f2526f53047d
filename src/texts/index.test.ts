/*
 * Checks how texts are looked up, filled and switched between languages. Small maps stand in for
 * the files of Chinese, Japanese and Korean, each with its own way to arrive: at once, late, or
 * not at all. Before each test the stored choice is cleared and the language started anew, which
 * gives Chinese.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { language, nameText, setLanguage, startLanguage, t, tr, withTexts } from '.'

// Vitest lifts these mocks above the imports, so the module under test already sees them.
vi.mock('virtual:texts/zh_CN', () => ({
  default: new Map([
    ['0.0', '零'],
    ['Base', '基座'],
    ['Joint%1', '关节%1'],
    ['sidebar.Home', '主页'],
    ['agv_ts_np.Collision occurred in front.', '前方发生碰撞'],
    ['Robot stepping %1 towards direction of %2 %3', '机器人向 %2 %3 方向步进 %1'],
    ['Mode changed: %1', '模式更改：%1'],
  ]),
  packs: { move: async () => ({ default: new Map([['Step', '步进']]) }) },
}))
vi.mock('virtual:texts/ko', () => Promise.reject(new Error('offline')))
vi.mock('virtual:texts/ja', async () => {
  // Slow enough for a language that is chosen later to arrive first.
  await new Promise((resolve) => setTimeout(resolve, 50))
  const packs = {
    move: async () => ({ default: new Map([['Step', 'ステップ']]) }),
    lost: () => Promise.reject(new Error('offline')),
  }
  return { default: new Map([['Base', 'ベース']]), packs }
})

const stored = new Map<string, string>()
vi.stubGlobal('localStorage', {
  getItem: (key: string) => stored.get(key) ?? null,
  setItem: (key: string, value: string) => stored.set(key, value),
})
// A bare object is enough for code that only sets properties on the root element.
vi.stubGlobal('document', { documentElement: {} })

beforeEach(async () => {
  stored.clear()
  await startLanguage()
})

// Dots and brackets may lead to a row, but are also plain text, as in "0.0" or an address. The
// prefix goes even where no row is found. Values are put in as they are: "%2" isn't filled again,
// and "$&" isn't read as a replacement pattern. The ten marks show that %10 is not %1 and a zero.
test.each([
  ['Base', [], '基座'],
  ['', [], ''],
  ['0.0', [], '零'],
  ['sidebar.Home', [], '主页'],
  ['NameSpaceGroups.sidebar.Home', [], '主页'],
  ['NameSpaceGroups.agv_ts_np.Collision occurred in front.', [], '前方发生碰撞'],
  ['agv_ts_np["Collision occurred in front."]', [], '前方发生碰撞'],
  ["NameSpaceGroups.sidebar['Home']", [], '主页'],
  ['list["Home"]', [], 'list["Home"]'],
  ['NameSpaceGroups.app.Gone', [], 'app.Gone'],
  ['ping 1.2.3.4 failed', [], 'ping 1.2.3.4 failed'],
  ['Robot stepping {} towards direction of {} {}', ['%2', 'b', 'c'], '机器人向 b c 方向步进 %2'],
  ['Mode changed: %1', ['$&'], '模式更改：$&'],
  ['{} of {}', ['3'], '3 of {}'],
  ['%1 and %2, %1 again', ['a', 'b'], 'a and b, %1 again'],
  ['{}{}{}{}{}{}{}{}{}{}', [1, 2, 3, 4, 5, 6, 7, 8, 9, 'x'], '123456789x'],
])('shows the run-time text "%s"', (text, values, shown) => {
  expect(tr(text, ...values)).toBe(shown)
})

// Names come from people, so neither paths nor marks are interpreted. "constructor" would be found
// on a plain object used as a table.
test.each([
  ['Base', '基座'],
  ['sidebar.Home', 'sidebar.Home'],
  ['app.pump', 'app.pump'],
  ['DoorState.Open', 'DoorState.Open'],
  ['constructor', 'constructor'],
  ['{} %1', '{} %1'],
])('shows the name "%s"', (name, shown) => {
  expect(nameText(name)).toBe(shown)
})

test('a name stays in English as it was given', async () => {
  await setLanguage('en')
  expect([t('slowDown'), nameText('slowDown')]).toEqual(['Slowed down', 'slowDown'])
})

test('starts with the stored language, else with the given one', async () => {
  expect([language.value, t('Joint%1', 3), stored.get('lang')]).toEqual([
    'zh_CN',
    '关节3',
    undefined,
  ])

  await startLanguage('en')
  expect(language.value).toBe('en')
  stored.set('lang', 'zh_CN')
  await startLanguage('en')
  expect(language.value).toBe('zh_CN')
})

test('an unknown language is English, an empty one changes nothing', async () => {
  await setLanguage('')
  expect(language.value).toBe('zh_CN')
  await setLanguage('tlh')
  // What is stored is the language in use, not the unknown one that was asked for.
  expect([language.value, stored.get('lang'), t('Base')]).toEqual(['en', 'en', 'Base'])
})

test('the last choice wins, however long the files take', async () => {
  // Japanese arrives last here, and must not replace the later choice.
  await Promise.all([setLanguage('ja'), setLanguage('zh_CN')])
  expect([language.value, stored.get('lang'), t('Base')]).toEqual(['zh_CN', 'zh_CN', '基座'])
})

test('a language whose texts do not come changes nothing', async () => {
  await expect(setLanguage('ko')).rejects.toThrow()
  // Nothing is stored or switched before the texts have come.
  expect([language.value, stored.get('lang'), t('Base')]).toEqual(['zh_CN', undefined, '基座'])

  stored.set('lang', 'ko')
  await startLanguage()
  // The start falls back to English but leaves the stored choice, so a later start can try it
  // again.
  expect([language.value, stored.get('lang'), t('Base')]).toEqual(['en', 'ko', 'Base'])
})

test('late code comes with its texts, also while the language changes and when a pack is lost', async () => {
  expect(tr('Step')).toBe('Step')
  // Not awaited, so that the packs are asked for in the middle of the change.
  void setLanguage('ja')
  // The lost pack must not reject, or its late code would fail for want of a translation.
  await Promise.all(['move', 'lost'].map((pack) => withTexts(pack, Promise.resolve())))
  expect([tr('Step'), t('Base')]).toEqual(['ステップ', 'ベース'])
  await setLanguage('zh_CN')
  // Nobody asks for the pack again: a change of language brings along those already in use.
  expect(tr('Step')).toBe('步进')
})
