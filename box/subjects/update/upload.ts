/*
 * Takes uploaded packages, whole or in chunks, and passes them to `takeFile`. For a chunked upload
 * a client asks file-exists which chunk numbers are already there, sends the others, then calls
 * merge-file. Chunks are stored as digest-number, where the digest is that of the whole file, so
 * an upload can go on where it stopped. Nothing reaches `takeFile` from chunks until the joined
 * content matches that digest.
 */
import { CHUNK_SIZE, LARGEST_UPLOAD } from '@/shared/formats/packages'
import type { Box } from '../../box'
import { Refusal } from '../../doors/refusal'
import type { Routes } from '../../subject'
import { md5 } from './description'
import { FOLDERS, holdsFile, placeOf, takeFile } from './take-file'

/**
 * Chunk numbers run from 0 to 19; number 20 is refused as too large.
 */
const MOST_CHUNKS = 20

const tooLarge = () => new Refusal(413, 'The file is too large', '文件过大')

function checkedDigest(digest: string) {
  if (!/^[\da-f]{32}$/i.test(digest)) throw new Refusal(400, 'That is no digest', '摘要无效')
  return digest.toLowerCase()
}

export function uploadRoutes(box: Box): Routes {
  const { chunks, disk } = box
  // Tries the numbers in rising order, and merge-file relies on that order when it joins the
  // parts.
  const numbersOf = (digest: string) =>
    [...Array(MOST_CHUNKS).keys()].filter((number) => chunks.exists(`${digest}-${number}`))

  function takeChunk(name: string, content: Buffer) {
    // A name without a number at its end leaves the digest empty, which `checkedDigest` refuses.
    const [, digest = '', number] = /^(.*)-(\d+)$/.exec(name) ?? []
    // `Number` drops leading zeros: a chunk sent as 07 is stored as 7, the form `numbersOf` looks
    // for.
    const file = `${checkedDigest(digest)}-${Number(number)}`
    if (content.length > CHUNK_SIZE || Number(number) >= MOST_CHUNKS) throw tooLarge()
    disk.needs(content.length)
    chunks.write(file, content)
  }

  return {
    'GET /api/update/file-upload-list-v2': () => FOLDERS,
    'GET /api/update/file-upload-list': () => FOLDERS.slice(0, 4).map(({ path }) => ({ path })),

    'POST /api/update/file-exists'({ name = '', md5: given }) {
      if (given === undefined) return { status: holdsFile(box, name) }
      const digest = checkedDigest(given)
      const status = disk.now.packages.some((one) => one.md5 === digest)
      return { status, chunkIds: numbersOf(digest).map(String) }
    },

    async 'POST /api/update/uploadSoftware'(form) {
      const file = form instanceof FormData && form.get('file')
      if (!(file instanceof File)) throw new Refusal(400, 'No file was sent', '未收到文件')
      if (file.size > LARGEST_UPLOAD) throw tooLarge()
      const whole = form.get('name')
      if (whole !== null) placeOf(String(whole))
      const content = Buffer.from(await file.arrayBuffer())
      // Without a name field the file is complete and goes by its own name. With one, the file's
      // own name is that of a chunk.
      if (whole === null) takeFile(box, file.name, content)
      else takeChunk(file.name, content)
      return true
    },

    'POST /api/update/merge-file'({ name, md5: given }) {
      placeOf(name)
      const digest = checkedDigest(given)
      const parts = numbersOf(digest).map((number) => `${digest}-${number}`)
      const content = Buffer.concat(parts.map(chunks.read))
      for (const part of parts) chunks.delete(part) // damaged ones must be sent anew
      // No parts join to an empty buffer, which would pass if the digest of empty content were
      // given, so their number is tested too.
      if (!parts.length || md5(content) !== digest)
        throw new Refusal(6010, 'The file was damaged on its way', '文件校验失败')
      takeFile(box, name, content)
      return true
    },
  }
}
