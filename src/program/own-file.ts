import { ask } from '@/kit/ask'
import { savingTexts, showProgress } from '@/kit/dialogs/progress'
import { fetchFromBox } from '@/link/api/http'
import { $service } from '@/link/api/service'
import { currentConnection } from '@/link/connection/connection'
import { fileApi } from '@/shared/paths'
import type { ProgramNode, VuroProgramDocument } from '@/shared/program/vuro-program'
import { state } from '@/store'
import { on } from '@/store/bus'
import { t } from '@/texts'
import { isSame } from './model/fields'
import { currentDocument } from './open-document'

/** A document that was kept for a new connection, as it was last loaded or saved here. Its first save looks. */
let kept: unknown

export function serveKeptFile() {
  on('documentKept', () => (kept = state.data.cacheMain))
}

/** Before the document is written into its file: the operator is asked if somebody else has changed that meanwhile. */
export async function mayReplaceFile() {
  const { cacheMain, cacheprogramName: fileName, programFolder } = state.data
  if (cacheMain !== kept) return true
  const path = programFolder || '/' // a new one has none, but somebody else may have saved his under its name
  const name = `${fileName}.pro`
  const saved = await showProgress(readNodes(name, path), savingTexts())
  const known = [cacheMain, currentDocument()].map(({ VuroProgram }) => VuroProgram.Nodes)
  if (!saved || !known.some((nodes) => isSame(asIn(saved, nodes), saved))) {
    const file = { fileName, fileType: 'PROGRAM', path }
    const exists = saved || (await $service(fileApi.isExistFile, 'post', file).catch(() => 1)) === 1
    if (exists && !(await askToReplace(name))) return false
  }
  kept = undefined
  return true
}

/** In front of an older program the page has put "Init Variables", which its file lacks. */
const asIn = ([first]: readonly ProgramNode[], nodes: readonly object[]) =>
  first?.labelName === 'InitVariables' ? nodes : nodes.slice(1)

async function askToReplace(name: string) {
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
  const { address: ip, signal } = currentConnection()
  const call = {
    ip,
    path: fileApi.downloadFile,
    method: 'get',
    data: { name, path },
    signal,
  } as const
  const file = await fetchFromBox(call)
    .then((response): Promise<Partial<VuroProgramDocument>> => response.json())
    .catch(() => undefined)
  return file?.VuroProgram?.Nodes
}
