import { watch } from 'vue'
import { Failure } from '@/kit/dialogs/progress'
import { fileWork } from '@/link/api/options'
import { $service } from '@/link/api/service'
import { unlessAborted } from '@/link/connection/connection'
import { folderOf, isSamePath, pathOf } from '@/shared/formats/file-names'
import { fileApi } from '@/shared/paths'
import type { ProgramNode, VuroProgramDocument } from '@/shared/program/vuro-program'
import { dispatch, state } from '@/store'
import { t } from '@/texts'
import { awaited, editInTurn, settled } from './turns'
import { wording } from './document/wording'
import { withViewFields } from './model/looks'
import type { FileRef } from './session'

/** The program that the page holds, as it leaves the page: each node says its line and its title. */
export function currentDocument(): VuroProgramDocument {
  const { cacheMain, cacheNodes } = state.data
  const Nodes = withViewFields(cacheNodes as ProgramNode[], wording())
  return { VuroProgram: { ...cacheMain.VuroProgram, Nodes } }
}

/** Every edit has arrived and been judged. What the box has refused, or may have missed, it is given again. */
async function settledAlike() {
  await settled()
  await editInTurn((await import('./document/kept')).giveAgain)
  await settled()
}

/** The document's nodes, once the kinds are there and the box has what they show, or they count as incomplete. */
export async function judgedNodes() {
  await (await import('./document/held')).holdDocument()
  await settledAlike()
  return state.data.cacheNodes as ProgramNode[]
}

/**
 * Every edit is made and has reached the box. Fails with the link: the operator is told so, and what he has begun must
 * not be done later, when the link is back and he has gone on.
 */
export async function settledInBox(work = settled()) {
  const link = new AbortController()
  const fail = () => link.abort(new Failure(t('Network connection lost. Please reload the file.')))
  const unwatch = watch(
    () => state.ipConnect.backendWsRes,
    (isUp) => isUp || fail(),
    { flush: 'sync' },
  )
  await unlessAborted(link, work).finally(unwatch)
}

/** Fails also when the box has opened another program meanwhile, which must not get the name of this one. */
export async function settledToSave() {
  const { refreshTree } = state.data
  await settledInBox(settledAlike())
  if (state.data.refreshTree !== refreshTree) throw new Failure()
}

/** The document's nodes as they were last loaded or saved here. After a save without an answer each may be in the file. */
export const savedNodes = () =>
  [state.data.cacheMain.VuroProgram.Nodes, ...state.data.alsoSaved] as ProgramNode[][]

/** The box opens it too. */
export const loadDocument = (file: FileRef) =>
  $service(fileApi.loadFile, 'post', { ...file, type: 'PROGRAM', loadType: 'mainPro' }, fileWork(3))

/** Writes the document into its file, or into another one. New and Open wait for that. */
export async function writeDocument(as?: FileRef, isLast = false) {
  await settledToSave()
  if (state.data.otherProgram) throw new Failure() // the box would write the poses of that one
  const refused = (await import('./document/kept')).refusedNames() // and here those that it has instead
  if (refused.length)
    throw new Failure(
      t(
        'Not saved: the control box refuses these positions. Teach them again: %1.',
        refused.join(', '),
      ),
    )
  await awaited(write(as, isLast))
}

async function write(as: FileRef | undefined, isLast: boolean) {
  const { cacheMain, cacheNodes, cacheprogramName, programFolder, otherProgram } = state.data
  const { cacheProgramLinkIns: hasFile, relativePathProgramName: relativePath } = state.data
  const program = currentDocument()
  const { VuroProgram } = program
  // Without a folder the box writes the program that it has open, or one at the top.
  const own = {
    name: cacheprogramName,
    path: (otherProgram !== '' && programFolder) || undefined,
  }
  const { name, path } = as ?? own
  VuroProgram.name = name
  const request = { program, name, path, type: 'PROGRAM', skipLoadProgram: isLast }
  dispatch('data/alsoSaved', [...new Set([...state.data.alsoSaved, cacheNodes])])
  const saved = await $service(fileApi.saveFile, 'post', request, fileWork(1))
  const file = saved?.filePath || pathOf(path || programFolder, `${name}.pro`)
  // An input has chosen another program: under this name its next save would replace this file.
  if (state.data.cacheMain !== cacheMain) return
  // It had opened another program. This is a new file, with the positions of that one.
  if (!as && hasFile && !isSamePath(saved?.relativePathFileName || relativePath, relativePath)) {
    dispatch('data/otherProgram', name)
    throw new Failure()
  }

  dispatch('data/alsoSaved', isLast ? [cacheMain.VuroProgram.Nodes] : []) // which the box has still open
  dispatch('data/cacheMain', {
    VuroProgram: { ...VuroProgram, Nodes: cacheNodes as ProgramNode[] }, // the same ones: they are kept only once
  })
  dispatch('data/cacheprogramName', name)
  dispatch('data/programFolder', folderOf(file))
  // Not every box tells that again, and its folders are full paths.
  const known = as ? file.slice(1) : state.data.relativePathProgramName
  dispatch('data/relativePathProgramName', saved?.relativePathFileName || known)
  // A new program that a run has saved is still to be named by the operator.
  if (as || state.data.cacheProgramLinkIns)
    dispatch('data/cacheProgramLinkIns', VuroProgram.installation)
  dispatch('data/isTempProgram', state.data.cacheNodes !== cacheNodes) // it may have been edited meanwhile
  if (!isLast) dispatch('data/otherProgram', '')
}
