import { existsSync, mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import path from 'node:path'

/** Where a box keeps its state. Without a folder that stays, it gets one that goes with it. */
export function openFolder(chosen?: string, isReset = false) {
  if (!chosen) {
    const folder = mkdtempSync(path.join(tmpdir(), 'control-box-'))
    return { folder, close: () => rmSync(folder, { recursive: true, force: true }) }
  }
  if (isReset) rmSync(chosen, { recursive: true, force: true })
  mkdirSync(chosen, { recursive: true })
  return { folder: chosen, close() {} }
}

/** A record in a file of its own. Its values are replaced, never changed inside. */
export class RecordFile<Values extends object> {
  now: Values

  constructor(
    private file: string,
    start: Values,
  ) {
    this.now = existsSync(file) ? { ...start, ...JSON.parse(readFileSync(file, 'utf8')) } : start
  }

  set(values: Partial<Values>) {
    this.now = { ...this.now, ...values }
    writeFileSync(this.file, JSON.stringify(this.now, null, 2))
  }
}
