import { ask } from '@/kit/ask'
import { savingTexts, showProgress } from '@/kit/dialogs/progress'
import { fetchFromBox } from '@/link/api/http'
import { $service } from '@/link/api/service'
import { currentArm } from '@/link/connection/connection'
import { folderOf } from '@/shared/formats/file-names'
import { fileApi } from '@/shared/paths'
import type { ProgramNode, VuroProgramDocument } from '@/shared/program/vuro-program'
import { state } from '@/store'
import { on } from '@/store/bus'
import { t } from '@/texts'
import { areSameNodes } from './model/same-nodes'
import { savedNodes, settledToSave } from './open-document'

// Whether somebody else has changed the document's file, or the program that the box has open under its name.

type Nodes = readonly ProgramNode[]

/** In front of an older program the page has put an empty "Init Variables", which its file lacks. */
function isLike(found: Nodes, nodes: Nodes) {
  const [first] = nodes
  const isLonger = nodes.length > found.length && first.labelName === 'InitVariables'
  return areSameNodes(isLonger && !first.config ? nodes.slice(1) : nodes, found)
}

/** Nothing gets lost when this takes the place of the document. */
export const isShown = (found: Nodes) => isLike(found, state.data.cacheNodes as Nodes)

/** It is shown, or was last loaded or saved here. */
export const isOwn = (found: Nodes) =>
  isShown(found) || savedNodes().some((nodes) => isLike(found, nodes))

/** A document that was kept for a new connection, as it was last loaded or saved here. Its first save looks. */
let kept: unknown

export function serveKeptFile() {
  on('documentKept', () => (kept = state.data.cacheMain))
}

/** Before the document is written into its file: the operator is asked if somebody else has changed that meanwhile. */
export async function mayReplaceFile() {
  const isFree = await showProgress(settledToSave().then(isFileOwn), savingTexts())
  if (isFree === undefined || (!isFree && !(await askToReplace()))) return false
  kept = undefined
  return true
}

async function isFileOwn() {
  const { cacheMain, cacheprogramName: fileName, otherProgram, programFolder } = state.data
  if (cacheMain !== kept && otherProgram === '') return true
  // A new one has no folder yet, but somebody else may have saved his under its name.
  const path = programFolder || (await folderOfPrograms(fileName))
  const saved = await readNodes(`${fileName}.pro`, path)
  if (saved) return isOwn(saved)
  const file = { fileName, fileType: 'PROGRAM', path }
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
  const file = await fetchFromBox(call)
    .then((response): Promise<Partial<VuroProgramDocument>> => response.json())
    .catch(() => undefined)
  return file?.VuroProgram?.Nodes
}
