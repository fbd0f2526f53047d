import { randomUUID } from 'node:crypto'
import { renameSync, rmSync, writeFileSync } from 'node:fs'
import path from 'node:path'

const DRAFT = '.box-draft-'

/** A kill in the middle of `writeWhole` leaves one behind. */
export const isDraft = (name: string) => name.startsWith(DRAFT)

/** Writes beside the old file and renames, so that one of the two is whole at every moment. */
export function writeWhole(file: string, content: string | Uint8Array) {
  const draft = path.join(path.dirname(file), DRAFT + randomUUID())
  try {
    writeFileSync(draft, content)
    renameSync(draft, file)
  } catch (error) {
    rmSync(draft, { force: true })
    throw error
  }
}
