import { readdirSync, readFileSync, writeFileSync } from 'node:fs'
import { faults } from './text-columns.ts'
import { misplaced, type Misplaced } from './text-homes.ts'
import { COMMON_FILE } from './text-packs.ts'
import { gather } from './texts.ts'

// Part of `npm run lint`: names every row that would show a wrong text or stands in the wrong file.
// `npm run texts` moves the latter.
const read = (file: string) => readFileSync(`.${file}`, 'utf8')
const write = (file: string, text: string) => writeFileSync(`.${file}`, text)

// The rooms before the texts show none: what they name is looked up by others.
const sources = Object.fromEntries(
  readdirSync('src', { recursive: true, encoding: 'utf8' })
    .map((file) => `/src/${file.replaceAll('\\', '/')}`)
    .filter(
      (file) => /\.(ts|vue)$/.test(file) && !/^\/src\/shared\/|(\.test|\/texts)\.ts$/.test(file),
    )
    .map((file) => [file, read(file)]),
)

async function move(rows: Misplaced[]) {
  const { inOrder, rowOf, withoutRow } = await import('./text-rows.ts')
  const added: string[] = []
  for (const { key, from, to } of rows) {
    const kept = rowOf(read(from[0]), key)
    if (kept && !from.includes(to)) added.push(kept)
    console.log(`"${key}" now stands in ${to}`)
    for (const file of from.filter((one) => one !== to)) {
      const dropped = rowOf(read(file), key)
      if (dropped !== kept) console.log(`  ${file} said otherwise: ${dropped}`)
      write(file, withoutRow(read(file), key))
    }
  }
  write(COMMON_FILE, inOrder(read(COMMON_FILE), added))
}

if (process.argv.includes('--fix')) await move(misplaced(await gather(), sources))

const files = await gather()
const toMove = misplaced(files, sources).map(
  ({ key, why, to }) => `"${key}" ${why}: run "npm run texts", which leaves one row in ${to}`,
)
for (const fault of [...faults(files), ...toMove]) {
  console.error(fault)
  process.exitCode = 1
}
