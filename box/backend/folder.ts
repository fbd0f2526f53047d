import { existsSync, mkdirSync, mkdtempSync, readFileSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import path from 'node:path'
import { checkType, filledIn } from '../types/check'
import type { Type } from '../types/declared'
import { writeWhole } from './write-whole'

/** The box makes this inside a chosen folder, and touches nothing beside it. */
const OWN = 'simulated-control-box'

interface FolderOptions extends Omit<Holder, 'pid'> {
  folder?: string
  isReset?: boolean
}

/** Where a box keeps its state. Without a folder that stays, it gets one that goes with it. */
export function openFolder({ folder: chosen, isReset, name, address }: FolderOptions) {
  if (!chosen) {
    const folder = mkdtempSync(path.join(tmpdir(), 'control-box-'))
    return { folder, close: () => rmSync(folder, { recursive: true, force: true }) }
  }
  const folder = path.resolve(chosen, OWN)
  const lock = path.join(folder, 'lock.json')
  const holder = holderOf(lock)
  if (holder && holder.pid !== process.pid) throw new FolderInUse(holder, lock)
  if (isReset) rmSync(folder, { recursive: true, force: true })
  mkdirSync(folder, { recursive: true })
  writeWhole(lock, JSON.stringify({ pid: process.pid, name, address } satisfies Holder))
  return { folder, close: () => holderOf(lock)?.pid === process.pid && rmSync(lock) }
}

/** The process that has a box in a folder. Each writes its settings whole: two would undo each other's. */
interface Holder {
  pid: number
  name: string
  address: string
}

export class FolderInUse extends Error {
  constructor({ pid, name, address }: Holder, lock: string) {
    super(`${name} already runs on ${address}, in process ${pid}. Stop that one to start it anew.
If that process is no box, delete ${lock}.`)
  }
}

/** Nothing if that process has ended, however. */
function holderOf(lock: string): Holder | undefined {
  try {
    const holder: Holder = JSON.parse(readFileSync(lock, 'utf8'))
    process.kill(holder.pid, 0) // asks only whether it is there
    return holder
  } catch {
    return undefined
  }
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
