/*
 * Follows a row through three jobs: which pack `packKeys` puts it in, which file `misplaced` wants
 * it in, and how the helpers of `text-rows` cut it out of one file's text and sort it into
 * another. Files and sources are strings in memory, so nothing on disk is touched.
 */
import { expect, test } from 'vitest'
import { EN, type Row } from '@/texts/rows'
import { misplaced } from './text-homes'
import { COMMON_FILE, packKeys } from './text-packs'
import { inOrder, rowOf, withoutRow } from './text-rows'

const rows = (...keys: string[]) =>
  Object.fromEntries(keys.map((key): [string, Row] => [key, [EN, EN, EN, EN]]))

test('a pack holds its own rows and those of the code that runs with it', () => {
  const files = {
    '/src/shell/texts.ts': rows('Alarm'),
    [COMMON_FILE]: rows("Don't", 'Mass', 'Unused'),
    '/src/nodes/loop/texts.ts': rows('Loop', 'Mode 1', 'Form'),
    '/src/screens/io/texts.ts': rows('Title', 'Pin'),
  }
  const source = (code: string, imports: string[] = [], lazyImports: string[] = []) => ({
    code,
    imports,
    lazyImports,
  })
  // The sources hold traps: the apostrophe in the comment must not open a string, `Don\'t` must
  // match the key "Don't", and the template with `${mode}` must find "Mode 1". No source imports
  // `Form.vue`.
  const sources = new Map([
    ['/src/start/main.ts', source('', ['/src/screens/io/page.ts'], ['/src/shell/Late.vue'])],
    ['/src/shell/Late.vue', source("/* it's */ t('Don\\'t')")],
    ['/src/screens/io/page.ts', source('title: "Title"', [], ['/src/screens/io/Io.vue'])],
    ['/src/screens/io/Io.vue', source("t('Pin'), t('Mass')", ['/src/nodes/loop/kind.ts'])],
    ['/src/nodes/loop/kind.ts', source("t('Loop'), t(`Mode ${mode}`)")],
    ['/src/nodes/loop/Form.vue', source("t('Form')")],
  ])
  const keys = packKeys(files, sources, ['screens/io'])
  const all = Object.values(files).flatMap(Object.keys)
  // Filtering `all` puts the keys in the order of `files`, so the expected lists don't depend on
  // the order inside a pack.
  const held = (pack: string) => all.filter((key) => keys.get(pack)!.has(key))
  // "Title" stands in the screen's file but is needed at the start, since `main.ts` imports
  // `page.ts` directly. "Don't" is here too: `Late.vue` loads late, but is no pack of its own.
  // "Unused" and "Form" land in neither pack.
  expect(held('start')).toEqual(['Alarm', "Don't", 'Title'])
  expect(held('screens/io')).toEqual(['Mass', 'Loop', 'Mode 1', 'Pin'])
})

test('a doubled or foreign row goes to where all its users may take it', () => {
  const found = misplaced(
    {
      '/src/screens/io/texts.ts': rows('Own', 'Early', 'Twice', 'Foreign', 'Upward', 'Listed'),
      '/src/screens/move/texts.ts': rows('Twice'),
      '/src/kit/texts.ts': rows('Early', 'Kit'),
    },
    {
      '/src/screens/io/pins/Pin.vue': `:label="t('Own')" t('Kit')`,
      '/src/plugins/vision/Form.vue': "t(isOn ? 'Kit' : 'Foreign'); [{ label: 'Listed' }]",
      '/src/nodes/loop/kind.ts': "t(\n'Upward', 1)",
    },
  )
  // "Early" stays in `kit`, which comes before `screens`, so both holders may use it there. The
  // others have a user that may not take a screen's rows: another screen, a plugin or a node.
  // "Own" and "Kit" are absent because all their users may take them where they stand.
  expect(found.map(({ key, to }) => [key, to])).toEqual([
    ['Early', '/src/kit/texts.ts'],
    ...['Twice', 'Foreign', 'Upward', 'Listed'].map((key) => [key, COMMON_FILE]),
  ])
})

test('a row moves whole, and the common file holds each key once', () => {
  // The key contains a comma and the value spans lines with a nested list, so cutting at the first
  // comma or line end would tear the row.
  const file =
    "import { EN, type Row } from 'x'\nconst a = {\n  'B, b': [\n    ['一', EN],\n    '[x]',\n  ],\n  Z: ['z'],\n}\n"
  // The import changes as well: the row that left was the last to use `EN`.
  expect(withoutRow(file, 'B, b')).toBe(
    "import type { Row } from 'x'\nconst a = {\n  Z: ['z'],\n}\n",
  )
  // The moved row arrives on one line, the rows are sorted by key, and the second `C` is dropped.
  expect(
    inOrder("const c = {\n  C: ['c'],\n  A: ['a'],\n  C: ['c'],\n}", [rowOf(file, 'B, b')!]),
  ).toBe("const c = {\n  A: ['a'],\n  'B, b': [['一', EN], '[x]'],\n  C: ['c'],\n}")
})
