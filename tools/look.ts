/*
 * Prints what `lookFaults` finds in the components and style sheets under `src`; a single fault
 * makes the exit code 1.
 */
import { readdirSync, readFileSync } from 'node:fs'
import { lookFaults } from './look-rules.ts'

const files = readdirSync('src', { recursive: true, encoding: 'utf8' })
for (const file of files.filter((name) => /\.(vue|s?css)$/.test(name))) {
  // The kit is exempt by the prefix `kit/`, which a path with backslashes would miss.
  for (const fault of lookFaults(file.replaceAll('\\', '/'), readFileSync(`src/${file}`, 'utf8'))) {
    console.error(fault)
    process.exitCode = 1
  }
}
