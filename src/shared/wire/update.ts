export type PackageType = 'Software' | 'Firmware' | 'Client' | 'Patch'
export type PackageStatus = 'Local' | 'Cloud'

/** A package that lies on the control box, or that the update server offers. */
export interface UpdatePackage {
  name: string
  fileType: PackageType
  status: PackageStatus
  /** 2: a pre-release. */
  versionType: number
  downloadStatus: boolean | number
  /** 1: installed. */
  installationStatus: number
  /** The package can't be installed. */
  disabled: boolean | number
  size: string
  date: string
  url: string
}

/** An empty text stands for all. */
export interface PackageQuery {
  status: string
  fileType: string
  name: string
  hasPreRelease?: boolean
  /** With commas between them. */
  excludeFileTypes?: string
}

export interface VersionEntry {
  version: string
  /** 1: it runs now. */
  check: number
}

export interface Download {
  name: string
  hasPreRelease?: boolean
  downloadUrl?: string
}

export interface JobProgress {
  /** 1 or true while all is well. */
  status?: number | boolean
  /** Percent. */
  number: number
  /** A download has none: it ends at 100. */
  endTag?: boolean
  msg?: string
}

/** A board or a joint, or a group of them. */
export interface FirmwareNode {
  name: string
  fileName?: string
  version?: string
  size?: string
  /** "20250131" */
  date?: string
  /** 2: it doesn't answer, 3: something is wrong with its file. */
  status?: number
  disabled?: boolean
  children?: FirmwareNode[]
}

/** Where uploaded files go. */
export interface UploadFolder {
  path: string
  isShow: boolean
  /** `type` is an ending, with its dot. */
  fileInfo: { type: string; name: string }[]
}

export interface JunkFile {
  name: string
  /** Bytes. */
  size: number
  path: string
}

/** The four sizes are texts, each with its unit. */
export interface DiskLayout {
  totalSize: string
  used: string
  cleanup: string
  available: string
  logFiles: JunkFile[]
  installFiles: JunkFile[]
  zipFiles: JunkFile[]
  shortcutFiles: JunkFile[]
  otherFiles: JunkFile[]
  /** The backend spells it so. */
  softwarePakege?: JunkFile[]
}

interface Named {
  name: string
}

declare global {
  interface BoxApi {
    'GET /api/update/get-cache-software': (query: PackageQuery) => UpdatePackage[]
    'GET /api/update/getCloudSoftware': (query: PackageQuery) => UpdatePackage[]
    'GET /api/update/getVersionList': () => VersionEntry[]
    'GET /api/settings/preferences/get-pre-release': () => boolean | number
    'POST /api/settings/preferences/set-pre-release': (wish: { preReleaseStatus: boolean }) => void
    'POST /api/update/download': (download: Download) => void
    'POST /api/update/downloadProgress': (download: Download) => JobProgress
    'POST /api/update/exitDownload': (file: Named) => void
    'POST /api/update/delete': (download: Download) => boolean
    /** `type` 1: for a download, 2: for an installation. Both sizes in KiB. */
    'POST /api/update/check-system-memory': (work: { type: 1 | 2; name: string }) => {
      availSpace: number
      softwareSpace: number
    } | null
    /** The running version goes when another one has taken its place. */
    'POST /api/update/delete-version': () => void
    /** Gives the version, if the backend knows it. */
    'POST /api/update/install': (file: Named) => string
    'POST /api/update/installProgress': (file: Named) => JobProgress
    'POST /api/update/uninstall': (file: Named) => void
    /** 1: it runs after the next restart. */
    'POST /api/update/changeVersion': (wish: { version: string }) => number
    'GET /api/update/patch-update-logs': () => string

    /** 1: there is enough. */
    'GET /api/firmware/check-disk-space': () => number
    /** 0: the package is installed like software, without a choice of nodes. */
    'POST /api/firmware/firmware-status': (file: Named) => number
    'POST /api/firmware': (file: Named) => FirmwareNode[]
    /** A node whose name ends with "!" is updated whatever version it has. */
    'POST /api/firmware/update-firmware': (update: { name: string; fileList: string[] }) => void
    'POST /api/firmware/firmware-process': (file: Named) => JobProgress

    'GET /api/update/file-upload-list-v2': () => UploadFolder[]
    /** Of programs, tracks, packages and OEM packages, in this order. */
    'GET /api/update/file-upload-list': () => { path: string }[]
    /** `chunkIds` are the numbers of the chunks that have arrived. */
    'POST /api/update/file-exists': (file: { name?: string; md5?: string }) => {
      status: boolean
      chunkIds?: string[]
    }
    /** `file` is a whole file or, with `name` beside it, a chunk that is called "<digest>-<number>". */
    'POST /api/update/uploadSoftware': (form: FormData) => void
    'POST /api/update/merge-file': (file: { name: string; md5: string }) => void

    'GET /api/disk-cleanup/disk-layout': () => DiskLayout | null
    'POST /api/disk-cleanup/cleanup-file': (junk: { files: string[] }) => void
    'POST /api/settings/preferences/restore-factory-settings': () => void
  }
}
