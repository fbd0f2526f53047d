import { watch } from 'vue'
import { Failure } from '@/kit/dialogs/progress'
import { fileWork } from '@/link/api/options'
import { $service } from '@/link/api/service'
import { unlessAborted } from '@/link/connection/connection'
import { mayReplaceInstallation } from '@/link/installation/current'
import { folderOf, pathOf } from '@/shared/formats/file-names'
import { fileApi } from '@/shared/paths'
import type { ProgramNode, VuroProgramDocument } from '@/shared/program/vuro-program'
import { Handled } from '@/shared/waiting/handled'
import { dispatch, state } from '@/store'
import { isProgramRunning } from '@/store/getters'
import { t } from '@/texts'
import { awaited, settled, type Life } from './turns'
import { wording } from './document/wording'
import { withViewFields } from './model/looks'
import type { FileRef } from './session'

/** The program that the page holds, as it leaves the page: each node says its line and its title. */
export function currentDocument(): VuroProgramDocument {
  const { cacheMain, cacheNodes } = state.data
  const Nodes = withViewFields(cacheNodes as ProgramNode[], wording())
  return { VuroProgram: { ...cacheMain.VuroProgram, Nodes } }
}

/** The document's nodes, once the kinds are there and every edit has arrived and been judged. */
export async function judgedNodes() {
  await (await import('./document/held')).holdDocument()
  await settled()
  return state.data.cacheNodes as ProgramNode[]
}

/**
 * Every edit is made and has reached the box. Fails with the link: the operator is told so, and what he has begun must
 * not be done later, when the link is back and he has gone on.
 */
export const settledInBox = () => whileLinked(settled())

/** Fails with the link. */
export async function whileLinked<Result>(work: Promise<Result>) {
  const link = new AbortController()
  const fail = () => link.abort(new Failure(t('Network connection lost. Please reload the file.')))
  const unwatch = watch(
    () => state.ipConnect.backendWsRes,
    (isUp) => isUp || fail(),
    { flush: 'sync' },
  )
  return unlessAborted(link, work).finally(unwatch)
}

/** Fails also when the box has opened another program meanwhile, which must not get the name of this one. */
export async function settledToSave() {
  const { refreshTree } = state.data
  await settledInBox()
  if (state.data.refreshTree !== refreshTree) throw new Failure()
}

/** The document's nodes as they were last loaded or saved here. After a save without an answer each may be in the file. */
export const savedNodes = () =>
  [state.data.cacheMain.VuroProgram.Nodes, ...state.data.alsoSaved] as ProgramNode[][]

/** What the operator must know before he drops the document. See `data/isFileInDoubt`. */
export const unconfirmedSave = () =>
  t(
    'The last save was not confirmed: the file may have positions of another program. Save it again.',
  )

/** For good: nothing was saved. The next save does without them after `leaveOut`. */
export class RefusedPoses extends Handled {
  constructor(
    readonly names: string[],
    readonly leaveOut: () => void,
  ) {
    super(`The box refuses the poses of ${names}`)
  }
}

/**
 * For a save, which the box does with the poses that it has: also while it has another program open. `save` gets a life
 * then, and must leave that one open: it may be carried out late. `open` follows it.
 */
export async function withPoses<Result>(
  save: (life?: Life) => Promise<Result>,
  open?: (life: Life) => Promise<unknown>,
) {
  if (!state.data.otherProgram) return save()
  const { saveWithPoses } = await import('./document/loan')
  return saveWithPoses(save, open)
}

/** Writes the document into its file, or into another one. New and Open wait for that. */
export async function writeDocument(as?: FileRef, isLast = false) {
  await settledToSave()
  const open = isLast || isProgramRunning.value ? undefined : openWritten // what runs stays open
  await awaited(withPoses((life) => write(as, isLast, life), open))
}

async function openWritten(life: Life) {
  const { cacheprogramName, programFolder: path } = state.data
  const file = {
    name: `${cacheprogramName}.pro`,
    path,
    type: 'PROGRAM',
    loadType: 'mainPro',
  } as const
  await mayReplaceInstallation(
    $service(fileApi.loadFile, 'post', file, { ...fileWork(3), ...life }),
  )
  dispatch('data/alsoSaved', [])
  dispatch('data/otherProgram', '')
}

async function write(as: FileRef | undefined, isLast: boolean, life?: Life) {
  const { cacheMain, cacheNodes, cacheprogramName, programFolder, otherProgram } = state.data
  const program = currentDocument()
  const { VuroProgram } = program
  // Without a folder the box writes the program that it has open, or one at the top.
  const own = {
    name: cacheprogramName,
    path: (otherProgram !== '' && programFolder) || undefined,
  }
  const { name, path } = as ?? own
  VuroProgram.name = name
  const staysAside = isLast || !!life
  const request = { program, name, path, type: 'PROGRAM', skipLoadProgram: staysAside }
  dispatch('data/alsoSaved', [...new Set([...state.data.alsoSaved, cacheNodes])])
  const saved = await $service(fileApi.saveFile, 'post', request, { ...fileWork(1), ...life })
  const file = saved?.filePath || pathOf(path || programFolder, `${name}.pro`)
  // An input has chosen another program: under this name its next save would replace this file.
  if (state.data.cacheMain !== cacheMain) return

  dispatch('data/alsoSaved', staysAside ? [cacheMain.VuroProgram.Nodes] : []) // which the box has still open
  dispatch('data/isFileInDoubt', false)
  dispatch('data/cacheMain', {
    VuroProgram: { ...VuroProgram, Nodes: cacheNodes as ProgramNode[] }, // the same ones: they are kept only once
  })
  dispatch('data/cacheprogramName', name)
  dispatch('data/programFolder', folderOf(file))
  dispatch('data/relativePathProgramName', saved?.relativePathFileName || file.slice(1))
  // A new program that a run has saved is still to be named by the operator.
  if (as || state.data.cacheProgramLinkIns)
    dispatch('data/cacheProgramLinkIns', VuroProgram.installation)
  dispatch('data/isTempProgram', state.data.cacheNodes !== cacheNodes) // it may have been edited meanwhile
  if (!staysAside) dispatch('data/otherProgram', '')
}
