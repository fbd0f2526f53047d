import { tell } from '@/kit/ask'
import { Failure, savingTexts, showProgress } from '@/kit/dialogs/progress'
import { fileWork } from '@/link/api/options'
import { $service } from '@/link/api/service'
import { nodeAsProgram } from '@/program/node-as-program'
import { isAtRest } from '@/program/may-edit'
import { program, type FileRef } from '@/program/session'
import { cutEnding } from '@/shared/formats/file-names'
import { fileApi } from '@/shared/paths'
import type { LoadedFile, LoadedProgram } from '@/shared/wire/programs'
import { t } from '@/texts'
import { kinds } from './kinds'
import { openFiles } from './open'
import { saveAs } from './save-as'

// Files for node editors and settings. What is open in the box stays open.

type Kind = 'program' | 'script'

/** Only says which one; the box itself reads it. */
export const pickFile = (kind: Kind) =>
  openFiles<FileRef>({
    kind: kinds[kind],
    owner: 'program',
    wants: 'file',
    use: async (file) => file,
  })

/** The full path, as settings keep it. */
export const pickPath = (kind: Kind, isBackgroundScript = false) =>
  openFiles<string>({
    kind: kinds[kind],
    owner: 'installation',
    wants: 'file',
    isBackgroundScript,
    use: (file) => $service(fileApi.getFilePath, 'post', { ...file, type: kinds[kind].type }),
  })

export const pickDriver = () =>
  openFiles<string>({
    kind: kinds.driver,
    owner: 'installation',
    wants: 'file',
    use: async (_file, entry) => entry?.path,
  })

/** A folder among the programs. */
export const pickFolder = () =>
  openFiles<string>({ kind: kinds.program, wants: 'folder', use: async ({ path }) => path })

const load = (file: FileRef, type: string, loadType: 'mainPro' | 'subPro') =>
  showProgress($service(fileApi.loadFile, 'post', { ...file, type, loadType }, fileWork(3)))

/** The document of a program that becomes part of the open one. `use` has the box read the chosen file. */
export const openSubProgram = <Result>(
  use: (read: () => Promise<LoadedProgram | undefined>) => Promise<Result | undefined>,
) =>
  openFiles<Result>({
    kind: kinds.program,
    owner: 'program',
    wants: 'file',
    use: async (file, _entry, signal) =>
      maySubProgramBe(file.name) &&
      use(async () => {
        signal?.throwIfAborted()
        return load(file, 'PROGRAM', 'subPro') as Promise<LoadedProgram | undefined>
      }),
  })

/** Not if its file is named like the open program; the operator is told so. */
export function maySubProgramBe(fileName: string) {
  if (cutEnding(fileName, '.pro') !== program().file.name) return true
  void tell(
    t(
      'The name is the same as the current program. Make the name of the sub program different from the main program.',
    ),
  )
  return false
}

export const openScript = () =>
  openFiles<LoadedFile>({
    kind: kinds.script,
    owner: 'program',
    wants: 'file',
    use: (file) => load(file, 'SCRIPT', 'mainPro'),
  })

/** Of a document the selected node, as a program of its own. It never takes the place of the open one. */
export const saveNodeAs = (name: string) =>
  saveAs(kinds.program, name, async (file) => {
    if (isAtRest() || !maySubProgramBe(file.name)) return false
    const request = { ...file, program: nodeAsProgram(), type: 'PROGRAM', skipLoadProgram: true }
    return isSaved($service(fileApi.saveFile, 'post', request, fileWork(1)))
  })

export const saveScriptAs = (script: string, name = '') =>
  saveBy('script', name, (file) =>
    $service(fileApi.saveFile, 'post', { ...file, script, type: 'SCRIPT' }, fileWork(1)),
  )

/** What the box holds it saves itself, when `order` tells it to. */
export const saveByBox = (
  kind: Kind,
  name: string,
  order: (file: FileRef) => Promise<{ success: boolean; message?: string }>,
) =>
  saveBy(kind, name, async (file) => {
    const { success, message } = await order(file)
    if (!success) throw new Failure(message)
    return true
  })

const saveBy = (kind: Kind, name: string, save: (file: FileRef) => Promise<unknown>) =>
  saveAs(kinds[kind], name, (file) => isSaved(save(file)))

/** Whatever the box says with it: a save that is not refused is done. */
const isSaved = async (saving: Promise<unknown>) =>
  (await showProgress(
    saving.then(() => true),
    savingTexts(),
  )) === true
