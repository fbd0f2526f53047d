/*
 * Collects the names of the `<el-` tags in the Vue files under `src` and fails with those that no
 * style part named in `controls.scss` covers.
 */
import { readdirSync, readFileSync } from 'node:fs'
import { expect, test } from 'vitest'

test('every control of the kit that a screen uses has its styles', () => {
  const sheet = readFileSync('src/kit/controls.scss', 'utf8')
  const styled = [...sheet.matchAll(/src\/([a-z-]+)\.scss'/g)].map(([, name]) => name)
  // A part covers its longer names too: `table` would cover `table-column`, but not `tables`.
  const isStyled = (name: string) =>
    styled.some((part) => name === part || name.startsWith(`${part}-`))

  const used = readdirSync('src', { recursive: true, encoding: 'utf8' })
    .filter((file) => file.endsWith('.vue'))
    .flatMap((file) => readFileSync(`src/${file}`, 'utf8').match(/(?<=<el-)[a-z-]+/g) ?? [])
    .filter((name) => name !== 'config-provider') // it shows nothing itself
  // Without a single match the next check would pass on an empty list.
  expect(used.length).toBeGreaterThan(0)
  expect(new Set(used.filter((name) => !isStyled(name)))).toEqual(new Set())
})
