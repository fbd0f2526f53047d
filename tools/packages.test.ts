/*
 * Compares the packages that the sources of `src` and `box` import by name with the `dependencies`
 * of package.json, so one listed only for development fails here.
 */
import { readdirSync, readFileSync } from 'node:fs'
import { expect, test } from 'vitest'
import { dependencies } from '../package.json'

/** What these folders import from packages, types aside. */
const imported = ['src', 'box'].flatMap((folder) =>
  readdirSync(folder, { recursive: true, encoding: 'utf8' })
    .filter((file) => /\.(ts|vue)$/.test(file) && !file.endsWith('.test.ts'))
    .flatMap((file) => [
      ...readFileSync(`${folder}/${file}`, 'utf8').matchAll(
        /^import (?!type )[^']*'(?!node:|virtual:|@box)((?:@[\w-]+\/)?[\w-]+)/gm,
      ),
    ])
    .map(([, name]) => name),
)

test('page and box run without the development packages', () => {
  // With a pattern that finds nothing, the next check would pass on an empty list; a package known
  // to be imported rules that out.
  expect(imported).toContain('three')
  expect([...new Set(imported)].filter((name) => !(name in dependencies))).toEqual([])
})
