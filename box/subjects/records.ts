import { basename, dirname } from 'node:path/posix'
import type { Box } from '../box'
import { join } from '../backend/files'
import { subject, type Routes } from '../subject'

const FOLDER = '/tracks'

function routes({ files }: Box): Routes {
  const place = (fileName: string) => join(FOLDER, basename(fileName))
  const entry = (file: string) => {
    try {
      const { points } = files.readRecord(file) as { points: unknown[] }
      return { fileName: basename(file), fileCount: points.length, isBroken: false }
    } catch {
      return { fileName: basename(file), fileCount: 0, isBroken: true }
    }
  }

  return {
    'GET /api/installation/general/record/all': () =>
      files.exists(FOLDER) ? files.filesUnder(FOLDER).map(entry) : [],
    'GET /api/installation/general/record/get': ({ fileName }) =>
      String(files.read(place(fileName))),
    'POST /api/installation/general/record/save'({ fileName, fileContent }) {
      if (!files.exists(FOLDER)) files.makeFolder(FOLDER)
      files.write(place(fileName), fileContent)
      return true
    },

    'GET /api/expert/open': ({ path }) => ({
      name: basename(path),
      path: dirname(path),
      content: String(files.read(path)),
    }),
    'POST /api/expert/save'({ name, path, content }) {
      files.write(join(path, name), content)
      return true
    },
    'POST /api/expert/add-oem': ({ name, pathDir }) => files.exists(join(pathDir, name)),
  }
}

export default subject({ routes })
