/*
 * Carries out what the toolbar asks for, by questions to the operator and then requests to the
 * box. Creating, renaming and deleting resolve to a boolean, and on true the file manager reads
 * its list again. A request that fails while deleting or downloading rejects out of here, so the
 * caller has to catch it. Renaming and deleting also pass the changed paths on to the program, but
 * not before the box has accepted the request.
 */
import { tell } from '@/kit/ask'
import { twoNamesCheck } from '@/kit/dialogs/notices'
import { openDialog } from '@/kit/dialogs/open'
import { toast } from '@/kit/toast'
import { untilPacked, saveArchive } from '@/link/transfer/archives'
import { queryString } from '@/link/api/http'
import { replyText } from '@/link/api/replies'
import { saveFile } from '@/link/transfer/save-file'
import { $service } from '@/link/api/service'
import { followDelete, followRename } from '@/program/follow-files'
import { cutEnding, endingOf, pathOf } from '@/shared/formats/file-names'
import { fileApi } from '@/shared/paths'
import type { FileListEntry } from '@/shared/wire/files'
import { state } from '@/store'
import { has } from '@/store/has'
import { t } from '@/texts'
import DeleteDialog from './DeleteDialog.vue'
import NameDialog from './NameDialog.vue'

// What the toolbar does. What changes files gives whether the list must be read again.

const MAKE_FOLDER = 3

/** Gives whether a name was sent, once that is settled: also if the operator hasn't waited for the box. */
async function askName({
  take,
  ...question
}: {
  title: string
  text: string
  start?: string
  take: (name: string) => Promise<boolean>
}) {
  // Kept outside the dialog, because the dialog may close while the request is still under way.
  // Another attempt replaces the promise of the one before.
  let sent: Promise<boolean> | undefined
  const props = { ...question, take: (name: string) => (sent = take(name)) }
  await openDialog(NameDialog, props, { owner: 'editing' })
  // Without this wait the list could be read before the box has made the change. What the promise
  // resolves to is not used: that a name was sent is enough to give true.
  await sent?.catch(() => {}) // the dialog has told why
  return !!sent
}

export const makeFolder = (location: string) =>
  askName({
    title: t('Input by hand'),
    text: t('Please enter the name of the new folder'),
    async take(name) {
      const reply = await $service(fileApi.fileOperation, 'post', {
        operationType: MAKE_FOLDER,
        name,
        sourcePath: location,
        aimPath: location,
      })
      const warning = replyText({ message: '', ...reply })
      if (warning) toast(warning, 'error')
      // True even after a warning.
      return true
    },
  })

export async function rename(file: FileListEntry | undefined, location: string) {
  if (!file) {
    void tell(t('Select the file you want to rename'))
    return false
  }
  // The operator edits the name without its ending, which is put back below: "cell.v2.pro" starts
  // as "cell.v2", and typing "arm" sends "arm.pro". A folder called "parts.v2" is shown whole,
  // since its dot starts no ending.
  const ending = file.isDirectory ? '' : endingOf(file.name)
  const start = cutEnding(file.name, ending)
  return askName({
    title: t('Input new name'),
    text: t('Please enter the new name'),
    start,
    async take(typed) {
      // An unchanged name counts as done, and the box is not asked.
      if (typed === start) return true
      if (!twoNamesCheck(typed, file.name)) return false
      const newName = typed + ending
      await $service(fileApi.renameFile, 'patch', {
        name: file.name,
        newName,
        location: location || undefined,
      })
      await followRename(pathOf(location, file.name), pathOf(location, newName))
      return true
    },
  })
}

/** Files that others refer to are only deleted together with others, and knowingly. */
export async function remove(files: readonly FileListEntry[], location: string, isBatch: boolean) {
  if (!files.length) {
    void tell(t('Please check/select the file to be deleted'), { type: 'info' })
    return false
  }
  // Without this feature the list stays empty, so neither the refusal nor the list of references
  // below comes into play.
  const references = has.fileReferences
    ? await $service(fileApi.referenceFiles, 'post', {
        files: files.map(({ name: fileName, isDirectory }) => ({
          fileName,
          location,
          isDirectory,
        })),
      })
    : []
  // Outside batch mode a single reference ends the matter here. In batch mode, or with two or more
  // references, the dialog shows them and the operator decides.
  if (!isBatch && references.length === 1) {
    const [{ referenceFile }] = references
    const text = 'Unable to delete this file because it is referenced in the %1.'
    void tell(t(text, referenceFile))
    return false
  }
  const question =
    isBatch || references.length
      ? t('Are you sure you want to delete these %1 files?', files.length)
      : `${t('Are you sure you want to delete this file   ')}${files[0].name}?`
  if (!(await openDialog<boolean>(DeleteDialog, { question, references }, { owner: 'editing' })))
    return false
  const names = files.map(({ name }) => name)
  await $service(fileApi.deleteFile, 'post', { names, path: location })
  // Needs the entries as they were before the deletion, each with its full path added.
  await followDelete(files.map((file) => ({ ...file, path: pathOf(location, file.name) })))
  return true
}

/** Brings files to this device. Newer boxes pack them first, and `hear` is told how far that is. */
export async function download(
  files: readonly FileListEntry[],
  path: string,
  hear: (percent: number) => void,
  signal: AbortSignal,
) {
  const address = (service: string, file: object) =>
    state.ipConnect.reqUrl + service + queryString(file)

  // Here just the first file is fetched, straight from its address; further ones are ignored.
  if (!has.compressedDownload) {
    const [file] = files
    if (!file) return void tell(t('Please select the fileName you want to download'))
    const { name } = file
    return void saveFile({ name, url: address(fileApi.downloadFile, { name, path }) })
  }
  if (!files.length) return void tell(t('Please check/select the file you want to download'))

  // Reported before the request, so that the file manager already counts as packing and turns
  // Delete and Download off while the box prepares the archive.
  hear(0)
  const names = files.map(({ name }) => name)
  const name = await $service(fileApi.batchDownload, 'post', { names, path })
  if (await untilPacked(name, hear, signal)) void saveArchive(name)
  else toast(t('File compression failed'), 'error')
}
