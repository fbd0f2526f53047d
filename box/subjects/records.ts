import { basename } from 'node:path/posix'
import type { Box } from '../box'
import { join } from '../backend/files'
import { subject, type Routes } from '../subject'

export const TRACKS = '/tracks'

function routes({ files }: Box): Routes {
  const place = (fileName: string) => join(TRACKS, basename(fileName))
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
      files.exists(TRACKS) ? files.filesUnder(TRACKS).map(entry) : [],
    'GET /api/installation/general/record/get': ({ fileName }) =>
      String(files.read(place(fileName))),
    'POST /api/installation/general/record/save'({ fileName, fileContent }) {
      if (!files.exists(TRACKS)) files.makeFolder(TRACKS)
      files.write(place(fileName), fileContent)
      return true
    },
  }
}

export default subject({ routes })
