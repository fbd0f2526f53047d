/** `path` is its folder. */
export interface TextFile {
  name: string
  path: string
  content: string
}

declare global {
  interface BoxApi {
    /** Tracks that were recorded on the Move screen; `fileCount` tells their samples. */
    'GET /api/installation/general/record/all': () => {
      fileName: string
      fileCount: number
      isBroken: boolean
    }[]
    /** As JSON text. */
    'GET /api/installation/general/record/get': (query: { fileName: string }) => string
    'POST /api/installation/general/record/save': (track: {
      fileName: string
      fileContent: string
    }) => boolean

    // The service screen's editor takes any file.
    'GET /api/expert/open': (file: { path: string }) => TextFile
    'POST /api/expert/save': (file: TextFile) => boolean
    'POST /api/expert/add-oem': (file: { name: string; pathDir: string }) => boolean
  }
}
