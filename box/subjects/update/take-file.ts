import { endingOf } from '@/shared/formats/file-names'
import { isPatchName } from '@/shared/formats/packages'
import { formatDate } from '@/shared/formats/times'
import type { UploadFolder } from '@/shared/wire/update'
import { checkedName, join, recordOf } from '../../backend/files'
import type { Box } from '../../box'
import { Refusal } from '../../doors/refusal'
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
  const ending = endingOf(checkedName(name))
  const found = FOLDERS.find(({ fileInfo }) => fileInfo.some(({ type }) => type === ending))
  if (!found || (ending === '.sh' && !isPatchName(name)))
    throw new Refusal(6010, 'File type mismatch.', '文件类型不匹配。')
  return join(found.path, name)
}

export const holdsFile = ({ disk, files }: Box, name: string) =>
  typeOf(name) ? !!disk.find(name) : files.exists(placeOf(name))

/** Programs and installations are read before they replace anything. */
export function writeChecked({ files, disk }: Box, file: string, content: Buffer) {
  disk.needs(content.length)
  if (/\.(pro|ins)$/.test(file)) recordOf(file, content)
  files.writeWithFolders(file, content)
}

/** The way in for what is uploaded or imported. Of a package only its record is kept. */
export function takeFile(box: Box, name: string, content: Buffer) {
  const place = placeOf(name)
  if (!typeOf(name)) return writeChecked(box, place, content)
  const { version = '', size = content.length } = descriptionIn(content) ?? {}
  box.disk.needs(size)
  const date = formatDate(new Date(box.clock.now()), 'yyyy-MM-dd')
  box.disk.add({ name, size, date, version, md5: md5(content) })
}
