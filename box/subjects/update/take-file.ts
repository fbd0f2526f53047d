/*
 * Decides where a file from outside belongs and takes it in. The ending picks the folder, and a
 * name without a place is refused. Packages become a record on the disk, while other files are
 * checked and then written with their content. All checks come before the write, so a refusal
 * leaves the old file as it was.
 */
import { basename } from 'node:path/posix'
import { endingOf } from '@/shared/formats/file-names'
import { isPatchName } from '@/shared/formats/packages'
import { formatDate } from '@/shared/formats/times'
import type { UploadFolder } from '@/shared/wire/update'
import { checkedName, join, recordOf } from '../../backend/files'
import type { Box } from '../../box'
import { Refusal } from '../../doors/refusal'
import { isOpenFile } from '../files'
import { TRACKS } from '../tracks'
import { descriptionIn, md5 } from './description'
import { typeOf } from './disk'

export const PACKAGES = '/packages'

const folder = (path: string, names: Record<string, string>, isShow = true): UploadFolder => ({
  path,
  isShow,
  fileInfo: Object.entries(names).map(([type, name]) => ({ type, name })),
})

/** Where a file from outside goes, by its ending. */
export const FOLDERS = [
  folder('/', {
    '.pro': 'project files (. pro)',
    '.ins': 'installation files (. ins)',
    '.lua': 'Script files (.lua)',
  }),
  folder(TRACKS, { '.rec': 'trajectory record files (. rec)' }),
  folder(PACKAGES, {
    '.run': 'software upgrade packages (. run)',
    '.firm': 'firmware upgrade packages (. firm)',
  }),
  folder('/', { '.oem': 'oem installation package (. oem)' }),
  folder(PACKAGES, { '.apk': 'Client', '.hap': 'Client', '.sh': 'Patch' }, false),
  folder('/extensions', { '.ext': 'Extensions' }, false),
]

/** Refuses a name that is no plain one of a known kind. */
export function placeOf(name: string) {
  // The ending must match exactly: "a.PRO" finds no folder.
  const ending = endingOf(checkedName(name))
  const found = FOLDERS.find(({ fileInfo }) => fileInfo.some(({ type }) => type === ending))
  if (!found || (ending === '.sh' && !isPatchName(name)))
    throw new Refusal(6010, 'File type mismatch.', '文件类型不匹配。')
  return join(found.path, name)
}

export const holdsFile = ({ disk, files }: Box, name: string) =>
  typeOf(name) ? !!disk.find(name) : files.exists(placeOf(name))

/** Refuses what must not take this place, or could never be opened there. */
export function checkFile(box: Box, file: string, content: Buffer) {
  box.disk.needs(content.length)
  const name = basename(file)
  if (isOpenFile(box, file))
    throw new Refusal(
      6010,
      `${name} is open. Open another file first, then import this one.`,
      `${name} 已打开。请先打开其他文件，再导入此文件。`,
    )
  // Projects and installations are read once as a trial, and a damaged one throws here, before
  // anything is written. Other endings have no holder and pass unread.
  const holder = { '.pro': box.openProgram, '.ins': box.installation }[endingOf(name)]
  holder?.read(file, recordOf(file, content))
}

/** The way in for what is uploaded or imported. Of a package only its record is kept. */
export function takeFile(box: Box, name: string, content: Buffer) {
  // Runs for packages too, although they are never written there: it refuses a bad name or a
  // script that is no patch.
  const place = placeOf(name)
  if (!typeOf(name)) {
    checkFile(box, place, content)
    return box.files.writeWithFolders(place, content)
  }
  // Without a description the package is still taken, with an empty version, which makes its
  // installation fail later. A described size counts instead of the real one, so a few bytes can
  // stand for a large package.
  const { version = '', size = content.length } = descriptionIn(content) ?? {}
  box.disk.needs(size)
  const date = formatDate(new Date(box.clock.now()), 'yyyy-MM-dd')
  box.disk.add({ name, size, date, version, md5: md5(content) })
}
