import { mkdirSync, readdirSync, readFileSync, statSync } from 'node:fs'
import path from 'node:path'
import { fileURLToPath } from 'node:url'
import { deserialize, serialize } from 'node:v8'
import { writeWhole } from '../backend/write-whole'
import type { Types } from './declared'

const BOX = fileURLToPath(new URL('..', import.meta.url))
const CACHE = path.join(BOX, '../node_modules/.cache/box-types')

interface Cached {
  types: Types
  sources: string[]
  stamp: string
}

let loaded: Promise<Types> | undefined

/** The compiler needs a second or two, so it is asked only when a source has changed. */
export const loadTypes = () => (loaded ??= cachedTypes() ?? freshTypes())

function cachedTypes() {
  try {
    const { types, sources, stamp }: Cached = deserialize(readFileSync(CACHE))
    return stamp === stampOf(sources) ? Promise.resolve(types) : undefined
  } catch {
    return undefined // there is none yet, or one of its sources is gone
  }
}

async function freshTypes() {
  const { compileTypes } = await import('./compile')
  const { types, sources } = compileTypes(BOX)
  mkdirSync(path.dirname(CACHE), { recursive: true })
  writeWhole(CACHE, serialize({ types, sources, stamp: stampOf(sources) } satisfies Cached))
  return types
}

/** Changes with each of these files, and with a new one beside them. */
function stampOf(sources: string[]) {
  const folders = new Set(sources.map((file) => path.dirname(file)))
  return JSON.stringify([
    BOX,
    sources.map((file) => statSync(file).mtimeMs),
    [...folders].map((folder) => readdirSync(folder).length),
  ])
}
