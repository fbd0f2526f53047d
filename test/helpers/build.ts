import { execFile } from 'node:child_process'
import { createHash } from 'node:crypto'
import { existsSync, readdirSync, renameSync, rmSync, statSync } from 'node:fs'
import path from 'node:path'
import { promisify } from 'node:util'
import { pause } from '@/shared/waiting/pause'
import { holdPort } from './address'

const FOLDERS = ['src', 'public', 'tools']
const FILES = ['index.html', 'vite.config.ts', 'package-lock.json']

/** Changes with every file that the build reads. */
function fingerprint(folders: string[]) {
  const inside = (folder: string) =>
    readdirSync(folder, { recursive: true, withFileTypes: true })
      .filter((entry) => entry.isFile() && !entry.name.endsWith('.test.ts'))
      .map((entry) => path.join(entry.parentPath, entry.name))
  const files = [...FILES, ...folders.flatMap(inside)]
  const stamps = files.map((file) => `${file} ${statSync(file).mtimeMs}`)
  return createHash('md5').update(stamps.join()).digest('hex')
}

/** The folder with the built page, or with a page of `test/parts`. Of all who want it, the first builds it. */
export async function built(part?: string) {
  const builds = path.resolve('node_modules/.cache/pages', part ? `${part}-part` : 'page')
  const folder = path.join(builds, fingerprint(part ? [...FOLDERS, 'test/parts'] : FOLDERS))
  const [a, b] = createHash('md5').update(builds).digest()

  while (!existsSync(folder)) {
    const lock = await holdPort(`127.2.${a}.${b}`, 8088)
    if (!lock) await pause(100)
    else if (existsSync(folder)) lock.close()
    else await build(folder, part).finally(() => lock.close())
  }
  return folder
}

async function build(folder: string, part?: string) {
  rmSync(path.dirname(folder), { recursive: true, force: true }) // older builds
  const OUT_DIR = `${folder}-unfinished`
  // A part is a mode: the index.html of all parts loads its page.ts, and Vite builds several modes side by side.
  const what = part ? ['test/parts', '--mode', part] : ['.']
  const vite = ['node_modules/vite/bin/vite.js', 'build', ...what, '--config', 'vite.config.ts']
  await promisify(execFile)(process.execPath, [...vite, '--logLevel', 'warn'], {
    env: { ...process.env, NODE_ENV: 'production', OUT_DIR },
  })
  renameSync(OUT_DIR, folder)
}
