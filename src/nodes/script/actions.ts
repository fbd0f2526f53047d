/*
 * Reads, saves, opens and renames the file of a script node, with one implementation for a tree
 * and one for a document. In a tree the box finds the node's file by the node's id and ties a new
 * file to it. In a document the path comes from the caller, and a new path is written into the
 * node here. A file can come from the box or from the operator's device, and a choice that is
 * given up changes nothing in the node.
 */
import { chooseOfDevice } from '@/files/from-device'
import { openScript, pickFile, saveByBox, saveScriptAs } from '@/files/pick'
import { showProgress } from '@/kit/dialogs/progress'
import { toast } from '@/kit/toast'
import { $service } from '@/link/api/service'
import { editor } from '@/program/editor'
import { callNodeFunction, changeByNodeFunction } from '@/program/tree/node-functions'
import { placeInBox, uploadAndLoad } from '@/program/upload'
import { cutEnding, folderOf, isSamePath, nameIn, pathOf } from '@/shared/formats/file-names'
import { fileApi } from '@/shared/paths'
import { Handled } from '@/shared/waiting/handled'
import type { Outcome } from '@/shared/wire/node-functions'
import type { LoadedFile } from '@/shared/wire/programs'
import { has } from '@/store/has'
import { t } from '@/texts'
import { bySide } from '../common/by-side'
import type { FileSource } from '../common/FileMenu.vue'

/** What fails has been told, and rejects. */
interface Actions {
  /** The node's own file, which lies at `path`. */
  read(id: string, path: string): Promise<{ text: string; isEditable: boolean }>
  /**
   * Overwrites the file at its place; the node itself stays unchanged.
   */
  save(id: string, path: string, text: string): Promise<unknown>
  /** Another file becomes the node's, unless it was generated. Nothing: the operator gave up. */
  open(id: string, source: FileSource): Promise<'opened' | 'generated' | undefined>
  /** The file that is made becomes the node's. */
  saveAs(id: string, text: string): Promise<boolean>
}

/**
 * The ending is cut before it is added, so `a` and `a.lua` both give `a.lua`.
 */
const withEnding = (name: string) => `${cutEnding(name, '.lua')}.lua`

/**
 * Lets a successful reply through. A failed or absent one is shown to the operator, with the box's
 * own message if it has one, and then thrown, so that callers can use the result without a check.
 */
function done<Reply extends Outcome>(reply: Reply | undefined, failure: string) {
  if (reply?.success) return reply
  toast(reply?.message || failure, 'error')
  throw new Handled(failure)
}

/**
 * Without a chosen file the upload doesn't start and the result is empty.
 */
async function ofDevice<Result>(upload: (file: File) => Promise<Result>) {
  const file = await chooseOfDevice('script')
  return file && showProgress(upload(file))
}

const load = (name: string, path?: string) =>
  $service(fileApi.loadFile, 'post', { loadType: 'mainPro', name, path, type: 'SCRIPT' })

/** An older box takes the name alone, and may find a namesake in another folder. That must not be edited in its place. */
async function loadOwn(path: string) {
  const name = nameIn(path)
  if (has.scriptByPath) return load(name, path)
  // Either reported path may match. Only without a relative one is the end of the full path
  // enough: `/programs/a/b.lua` passes for `a/b.lua`. The slash in front keeps `ab.lua` from
  // passing for `b.lua`.
  const isOwn = ({ filePath, relativePathFileName }: LoadedFile) =>
    [filePath, relativePathFileName].some((one) => isSamePath(one, path)) ||
    (!relativePathFileName && filePath.endsWith(`/${path}`))
  const found = await load(name)
  // The second try names the folder, or the root when the path has none.
  const own = isOwn(found) ? found : await load(name, folderOf(path) || '/')
  // The second answer is checked as well, since its text would otherwise be saved over the file at
  // `path`.
  if (isOwn(own)) return own
  toast(t('File load failed'), 'error')
  throw new Handled('The box has read another file')
}

export const actions = bySide<Actions>({
  tree: {
    async read(id) {
      // Empty name and folder make the box take the file that the node already has.
      const reply = await callNodeFunction('ScriptNode', 'loadScriptFile', id, '', '')
      // A reply that says nothing about rights counts as editable.
      const { content = '', AllowScriptEdit = true } = done(reply, t('File load failed'))
      return { text: content, isEditable: AllowScriptEdit }
    },
    save: async (id, _, text) =>
      done(
        await callNodeFunction('ScriptNode', 'saveScriptFile', id, text, '', ''),
        t('File save failed'),
      ),
    async open(id, source) {
      const file = await (source === 'box'
        ? pickFile('script')
        : ofDevice((file) => placeInBox(file, 'SCRIPT')))
      if (!file) return
      // This goes through the changing call, because a name makes the box tie the file to the
      // node.
      const reply = await changeByNodeFunction(
        'ScriptNode',
        'loadScriptFile',
        id,
        withEnding(file.name),
        file.path ?? '/',
      )
      // The box hasn't tied a generated file to the node, so the operator must be told apart from
      // a failure.
      return done(reply, t('File load failed')).AllowLoading === false ? 'generated' : 'opened'
    },
    saveAs: async (id, text) =>
      !!(await saveByBox('script', '', ({ name, path = '/' }) =>
        changeByNodeFunction('ScriptNode', 'saveScriptFile', id, text, withEnding(name), path),
      )),
  },

  document: {
    async read(_, path) {
      const { script = '', AllowScriptEdit = true } = await loadOwn(path)
      return { text: script, isEditable: AllowScriptEdit }
    },
    save: (_, path, script) =>
      $service(fileApi.saveFile, 'post', {
        script,
        name: nameIn(path),
        path: folderOf(path) || undefined, // then it lies in the folder of the programs, wherever that is
        type: 'SCRIPT',
      }),
    async open(id, source) {
      const file = await (source === 'box'
        ? openScript()
        : ofDevice((file) => uploadAndLoad(file, 'SCRIPT')))
      if (!file) return
      if (!(file.AllowLoading ?? true)) return 'generated'
      // The relative path is taken only for a file from the box that is expressly allowed to load.
      // An upload, or a reply without that answer, gets the full path.
      const isRelative = source === 'box' && file.AllowLoading && file.relativePathFileName
      // Both fields go in one write, so the node doesn't stand in file mode with its former path.
      await editor().write(id, { use_file: true, file_path: isRelative || file.filePath })
      return 'opened'
    },
    async saveAs(id, text) {
      const file = await saveScriptAs(text)
      if (file)
        await editor().write(id, { file_path: pathOf(file.path ?? '/', withEnding(file.name)) })
      return !!file
    },
  },
})
