import { createHash } from 'node:crypto'
import { fits, number, text } from '@/shared/wire/shape'

// A package of this box holds no software: it is a few words about itself, with a checksum.

export const md5 = (content: string | Uint8Array) => createHash('md5').update(content).digest('hex')

export interface Description {
  version: string
  /** The bytes that it is said to take. */
  size: number
}

type Said = Description & { checksum: string }

const LONGEST = 1000 // bytes
const checksumOf = ({ version, size }: Description) => md5(`${version} ${size}`)

export const packageFile = (description: Description) =>
  JSON.stringify({ ...description, checksum: checksumOf(description) })

/** Nothing for any other file. */
export function descriptionIn(content: Buffer): Description | undefined {
  if (content.length > LONGEST) return
  try {
    const said: unknown = JSON.parse(String(content))
    if (!fits<Said>(said, { version: text, size: number, checksum: text })) return
    const { version, size, checksum } = said
    const isSound = /^\d+\.\d+\.\d+(-[\w.]+)?$/.test(version) && size >= 0
    return isSound && checksum === checksumOf({ version, size }) ? { version, size } : undefined
  } catch {
    return undefined
  }
}
