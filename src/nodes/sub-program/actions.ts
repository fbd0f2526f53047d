/*
 * Loads, saves and clears the body of a sub-program node, differently for the tree and the
 * document. In the tree the box does the work through node functions, while the page picks the
 * file, warns about sequences that would be lost and reports a failed load. In a document the page
 * edits its own draft: the box reads the file in place of the old steps, takeFile checks it and
 * opens the edit, and the callback here settles the name before it fills the node.
 */
import { chooseOfDevice } from '@/files/from-device'
import { maySubProgramBe, openSubProgram, pickFile, saveByBox, saveNodeAs } from '@/files/pick'
import { ask } from '@/kit/ask'
import { showProgress } from '@/kit/dialogs/progress'
import { toast } from '@/kit/toast'
import { $service } from '@/link/api/service'
import { editDocument } from '@/program/document/edit'
import { makeThing } from '@/program/document/named-things'
import { renameInBox } from '@/program/document/things'
import { renamed } from '@/program/model/references'
import { valuesOf } from '@/program/model/values'
import type { FileRef } from '@/program/session'
import { callNodeFunction, changeByNodeFunction } from '@/program/tree/node-functions'
import { sendInTurn } from '@/program/turns'
import { placeInBox, uploadAndLoad } from '@/program/upload'
import { cutEnding } from '@/shared/formats/file-names'
import { fileApi } from '@/shared/paths'
import type { Outcome } from '@/shared/wire/node-functions'
import type { LoadedProgram } from '@/shared/wire/programs'
import { t } from '@/texts'
import { bySide } from '../common/by-side'
import type { FileSource } from '../common/FileMenu.vue'
import { empty, fill } from './body'
import { readInPlaceOf, takeFile } from './in-document'
import subProgram from './kind'

interface Actions {
  /** A program file becomes its body, and gives it its name. */
  load(id: string, source: FileSource): Promise<unknown>
  saveAs(id: string, name: string): Promise<unknown>
  clear(id: string): Promise<unknown>
}

const SEQUENCES = {
  BeforeStartNode: 'Before Start',
  AfterPauseNode: 'After Pause',
  BeforeResumeNode: 'Before Resume',
  AfterStopNode: 'After Stop',
} as const

/**
 * Gives undefined when no file is chosen or its name is refused, which the callers take as nothing
 * to load.
 */
async function ofDevice<Result>(upload: (file: File) => Promise<Result>) {
  const file = await chooseOfDevice('program')
  if (file && maySubProgramBe(file.name)) return showProgress(upload(file))
}

/**
 * True without a question when the answer lists no such nodes. Otherwise the operator sees their
 * names, for example AfterStopNode as After Stop, and a type missing from SEQUENCES appears as it
 * is.
 */
async function mayLoseSequences(file: FileRef) {
  const request = { ...file, type: 'PROGRAM', loadType: 'subPro' } as const
  const lost = (await $service(fileApi.fileAttr, 'post', request))?.callbackNodeIds
  if (!lost?.length) return true
  const answer = await ask({
    owner: 'program',
    title: t('Ignore the global condition node and continue loading?'),
    type: 'warning',
    text: t(
      'The program contains the global condition node "%1", which will be ignored when loaded as a subprogram and may cause abnormal program operation.',
      lost.map((type) => (SEQUENCES[type] ? t(SEQUENCES[type]) : type)).join('、'),
    ),
    buttons: { cancel: t('Cancel'), go: t('Continue') },
    canClose: false,
  })
  return answer === 'go'
}

export async function loadInTree(node: 'SubProgNode' | 'CallNode', id: string, file: FileRef) {
  const outcome: Outcome | undefined = await changeByNodeFunction(
    node,
    'loadProgramFile',
    id,
    file.path ?? '/',
    file.name,
  )
  // A missing outcome counts as a failure too. Success is silent here.
  if (!outcome?.success) toast(outcome?.message || t('File load failed'), 'error')
}

export const actions = bySide<Actions>({
  tree: {
    async load(id, source) {
      // A file from the device is placed in the box first, because the check below asks for its
      // attributes by reference.
      const file = await (source === 'box'
        ? pickFile('program')
        : ofDevice((file) => placeInBox(file, 'PROGRAM', 'subPro')))
      if (file && (await mayLoseSequences(file))) await loadInTree('SubProgNode', id, file)
    },
    saveAs: (id, name) =>
      saveByBox('program', name, (file) =>
        callNodeFunction('SubProgNode', 'saveSubprogram', id, file.path ?? '/', file.name),
      ),
    clear: (id) => changeByNodeFunction('SubProgNode', 'clearSubprogram', id),
  },

  document: {
    async load(id, source) {
      const file = await (source === 'box'
        ? openSubProgram((read) => readInPlaceOf(id, read))
        : ofDevice((file) =>
            readInPlaceOf(
              id,
              () => uploadAndLoad(file, 'PROGRAM', 'subPro') as Promise<LoadedProgram>,
            ),
          ))
      if (!file) return
      await takeFile(file, async (draft, steps, life) => {
        const from = valuesOf(draft.at(id).node, subProgram).subProg
        // A file called part.pro proposes the name part.
        const rename = { sort: 'subProgram', from, to: cutEnding(file.fileName, '.pro') } as const
        // The draft takes the name that renameInBox returns, which need not be the one proposed.
        // An equal name skips the box altogether.
        if (rename.to !== from) draft.rename({ ...rename, to: await renameInBox(rename, life) })
        fill(draft, id, file.filePath, steps)
      })
    },
    saveAs: (_, name) => saveNodeAs(name),
    // The node goes on under a fresh name. The old one is deleted last, when nothing names it.
    clear: (id) =>
      editDocument('Delete node.', async (draft, life) => {
        const sort = 'subProgram'
        const from = valuesOf(draft.at(id).node, subProgram).subProg
        // The new name must exist before a node can point to it, so this is awaited before the
        // draft changes.
        const { name } = await sendInTurn(() =>
          makeThing({ id, field: 'subProg', sort }, draft, life),
        )
        draft.delta.added.push({ sort, name })
        // Goes through all the nodes, so that those calling the sub-program by its old name follow
        // it.
        draft.nodes = renamed(draft.nodes, { sort, from, to: name })
        empty(draft, id)
      }),
  },
})
