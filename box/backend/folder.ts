import { existsSync, mkdirSync, mkdtempSync, readFileSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import path from 'node:path'
import { checkType, filledIn } from '../types/check'
import type { Type } from '../types/declared'
import { writeWhole } from './write-whole'

/** The box makes this inside a chosen folder, and touches nothing beside it. */
const OWN = 'simulated-control-box'

/** Where a box keeps its state. Without a folder that stays, it gets one that goes with it. */
export function openFolder(chosen?: string, isReset = false) {
  const folder = chosen
    ? path.resolve(chosen, OWN)
    : mkdtempSync(path.join(tmpdir(), 'control-box-'))
  const remove = () => rmSync(folder, { recursive: true, force: true })
  if (isReset) remove()
  mkdirSync(folder, { recursive: true })
  return { folder, close: chosen ? () => {} : remove }
}

/** A record in a file of its own. Its values are replaced, never changed inside, and keep to their type. */
export class RecordFile<Values extends object> {
  now: Values
  whenSet?: (values: Partial<Values>) => void

  constructor(
    private file: string,
    factory: Values,
    private type: Type,
  ) {
    this.now = existsSync(file) ? this.read(factory) : factory
  }

  set(values: Partial<Values>) {
    const next = { ...this.now, ...values }
    checkType('settings', next, this.type)
    writeWhole(this.file, JSON.stringify(next, null, 2))
    this.now = next
    this.whenSet?.(values)
  }

  /** The factory's values are no stand-in for a damaged file: they have no passwords. */
  private read(factory: Values) {
    try {
      const saved = filledIn(JSON.parse(readFileSync(this.file, 'utf8')), factory, this.type)
      checkType('settings', saved, this.type)
      return saved
    } catch (cause) {
      throw new Error(`${this.file} is damaged. Mend it, or begin anew with --reset.`, { cause })
    }
  }
}
