import { unzipSync } from 'fflate'
import { endingOf, isFileName, nameIn } from '@/shared/formats/file-names'
import type { ArchiveEntry } from '@/shared/wire/usb-import'
import { damaged, sizeText } from '../../backend/files'

const LARGEST = 64 * 2 ** 20 // bytes of all that is unpacked

/** The programs and scripts in an archive, by their paths. One whose path isn't made of plain names is left out. */
export function programsIn(archive: string, content: Uint8Array) {
  let unpacked = 0
  try {
    const files = unzipSync(content, {
      filter({ name, originalSize }) {
        if (!/\.(pro|lua)$/.test(name) || !name.split('/').every(isFileName)) return false
        unpacked += originalSize
        if (unpacked > LARGEST) throw new RangeError('Too large')
        return true
      },
    })
    return new Map(Object.entries(files))
  } catch {
    throw damaged(archive)
  }
}

interface Target {
  has(path: string): boolean
  lastDate: string
}

/** What lies in a folder of the archive: "" or a path with its last "/". */
export function treeOf(
  files: Map<string, Uint8Array>,
  target: Target,
  folder = '',
): ArchiveEntry[] {
  const paths = [...files.keys()]
    .filter((path) => path.startsWith(folder))
    .map((path) => folder + path.slice(folder.length).split('/')[0])
  return [...new Set(paths)].map((path) => {
    const content = files.get(path)
    return {
      id: path,
      fileName: nameIn(path),
      filePath: path,
      isDirectory: !content,
      hasSameName: !!content && target.has(path),
      type: content ? endingOf(path).slice(1) : 'Folder',
      size: sizeText(content?.length ?? 0),
      lastDate: target.lastDate,
      children: content ? [] : treeOf(files, target, `${path}/`),
    }
  })
}
