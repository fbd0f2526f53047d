/*
 * Serves the file routes that load, save, create and upload programs, installations and scripts. A
 * request's type, name and optional folder are first turned into a path, which may be that of the
 * open file; then the work goes to `openProgram`, `installation` or the script helpers. Loading as
 * a sub-program differs from loading a program: its content is handed to the page while the open
 * program stays open.
 */
import { basename, dirname, extname } from 'node:path/posix'
import { unfitness } from '@/nodes/sub-program/body'
import type { LoadedFile } from '@/shared/wire/programs'
import type { Box } from '../box'
import { checkedName, join, nameOf, nameTaken, recordOf } from '../backend/files'
import { loadedFile } from '../backend/open-program'
import { readScript, writeScript } from '../backend/scripts'
import { takeIn } from '../backend/sub-programs'
import { subject, type Routes } from '../subject'
import { isOpenFile } from './files'

declare module '../subject' {
  interface Settings {
    /** The open files, by their paths. */
    program: string
    installation: string
  }
}

/** Programs, installations and scripts: loaded, saved, new and uploaded. */
function routes(box: Box): Routes {
  const { files, installation, openProgram, log } = box
  // The defaults are evaluated at each call, so `loadedProgram()` after a load describes the newly
  // opened file.
  const loadedProgram = (file = openProgram.file, content = openProgram.content) => ({
    ...loadedFile(file),
    VuroProgram: content.VuroProgram,
  })
  const handedOut = () => loadedProgram(openProgram.file, openProgram.handOut())
  const holderOf = (type: string) => (type === 'INSTALLATION' ? installation : openProgram)
  /** Without a folder it is the open file's, if that has the name. */
  const find = (type: string, name: string, folder?: string) => {
    const file = nameOf(type, name)
    const open = holderOf(type).file
    // With `/jobs/a.pro` open, asking for that name without a folder finds it there; another name
    // is looked for in the root `/`.
    return folder === undefined && basename(open) === file ? open : join(folder ?? '/', file)
  }
  /** A node gives the file's own path in place of its folder. Older pages give only its name. */
  function findScript(name: string, path?: string) {
    const isIt = (file: string) => basename(file) === nameOf('SCRIPT', name)
    const file = find('SCRIPT', name, path)
    if (files.exists(file)) return file
    // Reached when the path as a folder led nowhere. Without a path the first file of that name
    // anywhere is taken; with one, the path itself must end in the name. If neither fits, the
    // first guess goes on to `files.existing`.
    return files.existing(
      (path === undefined ? files.filesUnder('/') : [join(path)]).find(isIt) ?? file,
    )
  }
  const loadedScript = (file: string) => ({ ...loadedFile(file), ...readScript(files, file) })
  /** The page refuses a file that is unfit, so nothing is taken from that. */
  function loadedSubProgram(file: string) {
    const content = openProgram.read(file)
    // `takeIn` gives the content names of its own in the open program, so it must not run for
    // content that the page will turn down.
    const isFit = !unfitness(content.VuroProgram.Nodes)
    return loadedProgram(file, isFit ? takeIn(box, content) : content)
  }
  /** Only what can be read is kept, and nothing is replaced. The same file a second time is not copied again. */
  async function upload(form: FormData) {
    const [name, type] = [checkedName(String(form.get('name'))), String(form.get('type'))]
    const content = Buffer.from(await (form.get('file') as File).arrayBuffer())
    const holder = holderOf(type)
    const asked = nameOf(type, name)
    // The reading is done for its error: content that can't be read throws here, before a file is
    // written.
    if (type === 'PROGRAM' || type === 'INSTALLATION') holder.read(asked, recordOf(asked, content))

    // A name that exists will do if that file holds the same bytes. One that doesn't exist must
    // also not belong to an open file, which may have a path without being saved yet.
    const file = files.freeName(name, type, (file) =>
      files.exists(file) ? files.holds(file, content) : !isOpenFile(box, file),
    )
    files.write(file, content)
    return file
  }

  return {
    'GET /api/file/current-ins': () => basename(installation.file),
    'POST /api/file/isExistFile': ({ fileName, fileType, path }) =>
      files.exists(find(fileType, fileName, path)) ? 1 : 0,

    'POST /api/file/load'({ name, type, loadType, path }): LoadedFile {
      // Comes before `find`, because for a script the path may be the file itself and not its
      // folder.
      if (type === 'SCRIPT') return loadedScript(findScript(name, path))
      const file = files.existing(find(type, name, path))
      if (type === 'PROGRAM') {
        if (loadType === 'subPro') return loadedSubProgram(file)
        openProgram.load(file)
        log.add('INFO', 'Program loaded: {}', [basename(file)])
        return loadedProgram()
      }
      installation.load(file)
      log.add('INFO', 'Installation loaded: {}', [basename(file)])
      return loadedFile(file)
    },
    'POST /api/file/save'({ name, type, path, program, script, skipLoadProgram }) {
      const file = find(type, checkedName(name), path)
      // A folder comes with a name that the operator chose, and was asked about.
      const isUnasked = path === undefined && type !== 'SCRIPT'
      // Saving over the open file is no surprise and passes. With `/a.pro` open, saving as `b`
      // without a folder is refused if `/b.pro` exists.
      if (isUnasked && file !== holderOf(type).file && files.exists(file)) throw nameTaken()
      // A script without text is written empty, while a program that wasn't sent is passed on as
      // `undefined`.
      if (type === 'SCRIPT') writeScript(files, file, script ?? '')
      else if (type === 'INSTALLATION') installation.save(file)
      else openProgram.save(file, program || undefined, !skipLoadProgram)
      return loadedFile(file)
    },
    'POST /api/file/new'({ type, keepSafetyConfig = true }) {
      if (type === 'INSTALLATION') installation.create(keepSafetyConfig)
      else openProgram.create()
      // Read after `create`, which sets the file that is named here.
      return loadedFile(type === 'INSTALLATION' ? installation.file : openProgram.file).fileName
    },
    'GET /api/file/new-program-file'() {
      openProgram.create()
      return loadedFile(openProgram.file).fileName
    },

    async 'POST /api/file/simple-upload'(form) {
      const file = await upload(form)
      return { ...loadedFile(file), fileSuffix: extname(file), relativePath: dirname(file) }
    },
    async 'POST /api/file/upload'(form) {
      const file = await upload(form)
      // Scripts and sub-programs return early; what gets past both is opened as the program.
      if (form.get('type') === 'SCRIPT') return loadedScript(file)
      if (form.get('loadType') === 'subPro') return loadedSubProgram(file)
      openProgram.load(file)
      return loadedProgram()
    },

    'POST /api/file/program-file-info'({ name }) {
      const file = find('PROGRAM', name)
      // The open program is asked for without reading its file, so edits not yet saved can count.
      return openProgram.fileInfo(file === openProgram.file ? undefined : openProgram.read(file))
    },
    'GET /api/file/resume-program': handedOut,
    'POST /api/file/io-switch-program'(chosen?) {
      // The chosen path comes without its ending. Loading goes first, so `isSaved` and the answer
      // below concern the chosen program.
      if (chosen?.fileRelativePath) openProgram.load(join(`${chosen.fileRelativePath}.pro`))
      return openProgram.isSaved ? { status: 1, data: handedOut() } : { status: 0 }
    },
  }
}

export default subject({
  settings: { program: '/pick-and-place.pro', installation: '/default.ins' },
  routes,
  since: { programSwitchByIo: ['/api/file/io-switch-program'] },
})
