import { basename } from 'node:path/posix'
import type { Box } from '../box'
import { join, nameOf } from '../backend/files'
import { subject, type Routes } from '../subject'

const routes = ({ files, archives, settings }: Box): Routes => ({
  'GET /api/file/file-list'({ type, location = '/', name = '' }) {
    const isRoot = type === 'EDIT' && name === 'root' // an expert's other top, the same one here
    return files.list(isRoot ? '/' : join(location, name), type)
  },
  'PATCH /api/file/rename'({ name, newName, location = '/' }) {
    const [from, to] = [join(location, name), join(location, newName)]
    files.move(from, to)
    // What is open stays open under its new name.
    for (const open of ['program', 'installation'] as const) {
      const file = settings.now[open]
      if (`${file}/`.startsWith(`${from}/`)) settings.set({ [open]: to + file.slice(from.length) })
    }
    return true
  },
  'POST /api/file/file-operation'({ operationType, name, sourcePath, aimPath }) {
    const target = join(aimPath, name)
    if (operationType === 1) files.move(join(sourcePath, name), target)
    else if (operationType === 2) files.copy(join(sourcePath, name), target)
    else files.makeFolder(target)
    return {}
  },
  'POST /api/file/reference-files': (request) =>
    request.files
      .flatMap(({ fileName, location }) => files.filesUnder(join(location, fileName)))
      .flatMap((file) =>
        files.referencesTo(file).map((referenceFile) => ({
          fileName: basename(file),
          referenceFile: basename(referenceFile),
        })),
      ),
  'POST /api/file/batch-delete'({ names, path }) {
    for (const name of names) files.delete(join(path, name))
    return true
  },

  'POST /api/file/batch-download'({ names, path }) {
    const chosen = names.flatMap((name) => files.filesUnder(join(path, name)))
    const inArchive = (file: string) => file.slice(join(path).length).replace(/^\//, '')
    return archives.begin(
      'files',
      Object.fromEntries(chosen.map((file) => [inArchive(file), files.read(file)])),
    )
  },
  'GET /api/file/download': ({ name, path }) => files.read(join(path, name)),

  'POST /api/file/isExistFile': ({ fileName, fileType, path = '/' }) =>
    files.exists(join(path, nameOf(fileType, fileName))) ? 1 : 0,
  'POST /api/file/filePath': ({ name, type, path = '/' }) => join(path, nameOf(type, name)),
  'POST /api/file/file-attribute': () => ({
    currentRobotIndex: 0,
    fileRecordRobotIndex: 0,
    isWelderPlugin: true,
  }),
})

export default subject({
  routes,
  since: {
    fileReferences: ['/api/file/reference-files'],
    fileAttributes: ['/api/file/file-attribute'],
  },
})
