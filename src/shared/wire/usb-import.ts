export interface UsbFileKind {
  name: string
  value: number
}

export interface UsbFileEntry {
  name: string
  /** The value of its kind. */
  status: number
}

/** A file or folder in an archive of programs. */
export interface ArchiveEntry {
  id: string | number
  fileName: string
  filePath: string
  isDirectory: boolean
  /** The folder that it would go to has one of this name. */
  hasSameName: boolean
  type: string
  size: string
  lastDate: string
  children?: ArchiveEntry[]
}

/** `path` is where its drive is mounted. */
export interface UsbFile {
  path: string
  name: string
}

/** `aimDir` is the folder that its files go to. */
export interface UsbArchive extends UsbFile {
  aimDir: string
}

declare global {
  interface BoxApi {
    'GET /api/import/file-enum': () => UsbFileKind[]
    /** `name` is searched for; without `status` all kinds are listed. */
    'POST /api/import/disk-file': (search: UsbFile & { status?: number }) => UsbFileEntry[]
    'POST /api/import/import-disk-file': (file: UsbFile) => boolean
    /** With `hasImport` the box keeps the patch. 1: it has run. */
    'POST /api/import/run-patch': (patch: UsbFile & { hasImport: boolean }) => number
    'POST /api/import/extract-program': (archive: UsbArchive) => ArchiveEntry[]
    /** With `hasCovered` files of the same name are replaced, else skipped. */
    'POST /api/import/import-program': (
      choice: UsbArchive & { importFiles: string[]; hasCovered: boolean },
    ) => boolean
  }
}
