/*
 * Supplies the folders for uploads and decides which file names they accept. A backend with lists
 * of file kinds sends the folders ready-made; for others they are put together from the table and
 * the paths it reports. Both ways give the same shape, so `isAccepted` needs no distinction.
 */
import { $service } from '@/link/api/service'
import { endingOf } from '@/shared/formats/file-names'
import { isPatchName } from '@/shared/formats/packages'
import { updateApi } from '@/shared/paths'
import type { Gate } from '@/shared/versions/gates'
import type { UploadFolder } from '@/shared/wire/update'
import { has } from '@/store/has'

/** Older backends tell only the paths: `place` is in their list. */
const OLDER: { place?: number; kinds: Record<string, string>; since?: Gate }[] = [
  {
    place: 2,
    kinds: {
      '.run': 'software upgrade packages (. run)',
      '.firm': 'firmware upgrade packages (. firm)',
    },
  },
  {
    place: 0,
    kinds: {
      '.pro': 'project files (. pro)',
      '.ins': 'installation files (. ins)',
      '.lua': 'Script files (.lua)',
    },
  },
  { place: 1, kinds: { '.rec': 'trajectory record files (. rec)' } },
  { place: 3, kinds: { '.oem': 'oem installation package (. oem)' }, since: 'oemUpload' },
  { kinds: { '.apk': '' } },
  { kinds: { '.sh': '' }, since: 'patches' },
]

export async function readFolders(signal: AbortSignal): Promise<UploadFolder[]> {
  if (has.fileKindLists) return $service(updateApi.uploadFilePathV2, 'get', undefined, { signal })
  const paths = await $service(updateApi.uploadFilePath, 'get', undefined, { signal })
  // An entry with `since` needs that ability of the box. One without `place` gets -1, finds no
  // path and is hidden.
  return OLDER.filter(({ since }) => !since || has[since]).map(({ place = -1, kinds }) => ({
    path: paths[place]?.path ?? '',
    isShow: place >= 0,
    fileInfo: Object.entries(kinds).map(([type, name]) => ({ type, name })),
  }))
}

/** Folders that aren't shown count too. */
export function isAccepted(name: string, folders: readonly UploadFolder[]) {
  // Case counts: "a.RUN" doesn't match ".run".
  const ending = endingOf(name)
  const isKnown = folders.some(({ fileInfo }) => fileInfo.some(({ type }) => type === ending))
  // For ".sh" the ending is not enough: the name must also be that of a patch.
  return isKnown && (ending !== '.sh' || isPatchName(name))
}
