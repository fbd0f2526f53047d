import { $service } from '@/link/api/service'
import { renameInstallation } from '@/link/installation/current'
import { cutEnding, folderOf, isWithin, nameIn, pathOf } from '@/shared/formats/file-names'
import { fileApi } from '@/shared/paths'
import { state } from '@/store'
import { installation } from './installation'
import { program } from './session'
import { noteMissingFile } from './show-installation'

// The open program and installation stay with their files when these, or folders around them, are renamed or deleted.
// Paths are full ones, as the box lists them. Of the installation the page knows only the name: the box is asked.

const programPath = () => pathOf(program().file.path, `${program().file.name}.pro`)
const installationName = () => `${installation.file.name}.ins`

export async function followRename(from: string, to: string) {
  const before = programPath()
  if (isWithin(before, from)) {
    const now = to + before.slice(from.length)
    const top = before.length - state.data.relativePathProgramName.length
    program().fileMoved(
      { name: cutEnding(nameIn(now), '.pro'), path: folderOf(now) },
      now.slice(top),
    )
  }
  if (nameIn(from) !== installationName()) return
  const file = await $service(fileApi.currentInsFile, 'get').catch(() => installationName())
  renameInstallation(cutEnding(file, '.ins'))
}

export async function followDelete(deleted: readonly { path: string; isDirectory: boolean }[]) {
  if (deleted.some(({ path }) => isWithin(programPath(), path))) program().fileDeleted()

  if (!deleted.some(({ path, isDirectory }) => isDirectory || nameIn(path) === installationName()))
    return
  await noteMissingFile()
}
