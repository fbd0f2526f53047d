/** `path` is its folder. */
export interface TextFile {
  name: string
  path: string
  content: string
}

declare global {
  interface BoxApi {
    // The service screen's editor takes any file.
    'GET /api/expert/open': (file: { path: string }) => TextFile
    'POST /api/expert/save': (file: TextFile) => void
    'POST /api/expert/add-oem': (file: { name: string; pathDir: string }) => void
  }
}
