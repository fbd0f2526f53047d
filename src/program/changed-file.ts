/*
 * Decides whether saving may replace the program's file on the box. The saved nodes are read and
 * compared with the operator's own, and only a clear no leads to the question. The name and folder
 * come from the store at the time of the call.
 */
import { ask } from '@/kit/ask'
import { savingTexts, showProgress } from '@/kit/dialogs/progress'
import { fetchFromBox } from '@/link/api/http'
import { $service } from '@/link/api/service'
import { currentArm } from '@/link/connection/connection'
import { folderOf } from '@/shared/formats/file-names'
import { fileApi } from '@/shared/paths'
import type { VuroProgramDocument } from '@/shared/program/vuro-program'
import { state } from '@/store'
import { t } from '@/texts'
import { isOwn } from './own-file'

/** Looks at the document's file. The operator is asked if somebody else has changed that. */
export async function mayReplaceChanged() {
  const isFree = await showProgress(isFileOwn(), savingTexts())
  // Only an exact false asks the operator. Any other empty outcome of the progress display refuses
  // without a question.
  return isFree || (isFree === false && askToReplace())
}

async function isFileOwn() {
  const { cacheprogramName: fileName, programFolder } = state.data
  // A new one has no folder yet, but somebody else may have saved his under its name.
  const path = programFolder || (await folderOfPrograms(fileName))
  const saved = await readNodes(`${fileName}.pro`, path)
  if (saved) return isOwn(saved)
  const file = { fileName, fileType: 'PROGRAM', path }
  // No nodes could be read, so it matters whether a file is there at all. A failed call counts as
  // 1, like a file that exists, and so the operator is asked.
  return (await $service(fileApi.isExistFile, 'post', file).catch(() => 1)) !== 1
}

const folderOfPrograms = (name: string) =>
  $service(fileApi.getFilePath, 'post', { name, type: 'PROGRAM', path: '/' }).then(folderOf)

async function askToReplace() {
  const name = `${state.data.cacheprogramName}.pro`
  const answer = await ask({
    owner: 'program',
    title: t('Info'),
    type: 'warning',
    text: t("'%1' has been changed elsewhere meanwhile. Do you want to replace it?", name),
    buttons: { cancel: t('Cancel'), ok: t('OK') },
  })
  return answer === 'ok'
}

/** Nothing if the file can't be read. */
async function readNodes(name: string, path: string) {
  const { address: ip, signal } = currentArm()
  const call = {
    ip,
    path: fileApi.downloadFile,
    method: 'get',
    data: { name, path },
    signal,
  } as const
  // A lost connection and a text that isn't JSON both end as undefined here.
  const file = await fetchFromBox(call)
    .then((response): Promise<Partial<VuroProgramDocument>> => response.json())
    .catch(() => undefined)
  return file?.VuroProgram?.Nodes
}
