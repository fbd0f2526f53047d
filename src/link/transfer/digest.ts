import { createMD5 } from 'hash-wasm'

/** Bytes: so few that the page never waits long for one slice. */
const SLICE = 2 * 2 ** 20

/** The MD5 of a file of any size, in hexadecimal. */
export async function digestOf(file: Blob, hear: (percent: number) => void, signal: AbortSignal) {
  const md5 = await createMD5()
  for (let start = 0; start < file.size; start += SLICE) {
    md5.update(new Uint8Array(await file.slice(start, start + SLICE).arrayBuffer()))
    signal.throwIfAborted()
    hear(Math.floor((100 * start) / file.size))
  }
  return md5.digest('hex')
}
