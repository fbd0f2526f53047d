import type { Identifier } from './identifier'

/** The push channel, on the store's port. */
export const APP_STORE_CHANNEL = '/websocket/10001'

export const InstallState = { NONE: 0, INSTALLING: 1, INSTALLED: 2 } as const

/** The kinds of plug-in, by the names that the store gives them in every language. */
export const PluginKind = { PENDANT: '示教器插件', CONTROLLER: '控制器插件' } as const

export const VersionTable = { INSTALLED: 1, OFFERED: 2 } as const
export const AppLog = { INSTALLATION: 0, RUNTIME: 1 } as const
export const AppLogLevel = { warning: 0, info: 1, error: 2 } as const

/** The `IsReinstall` of a plug-in. */
export const Mishap = { REQUEST_FAILED: 1, INSTALLATION_FAILED: 3 } as const

/** A page of the configuration screen; "enable", "start" and "restart" allow what they say. */
export type Feature = 'jumpto' | 'enable' | 'start' | 'restart'

/** A plug-in as the app store lists it. Its flags are 1 or 0. */
export interface AppStoreRecord {
  id?: Identifier
  name?: string
  displayName?: string
  /** A path in a list of installed plug-ins, otherwise a full address. */
  icon?: string
  /** The one in use; if none is installed, the one offered. */
  version?: string | null
  newVersion?: string | null
  url?: string
  newUrl?: string
  description?: string
  changelog?: string
  tags?: string[]
  /** MB */
  size?: number | string
  authorName?: string
  updateTime?: number
  pluginType?: number
  isInstalled?: number
  /** `isUpdate` and `status` are null from the end of an installation until the next reading. */
  isUpdate?: number | null
  /** Enabled. */
  status?: number | null
  runStatus?: number
  /** Started. */
  openStatus?: number
  /** A new version waits for a restart. */
  isRestart?: number
  IsReinstall?: number
  percentage?: number
  features?: Feature[]
  jumptoDTO?: { web?: { name?: string; navMenuList?: string } }
}

export interface AppStoreVersion {
  id: Identifier
  name: string
  displayName: string
  version: string
  url: string
  isInstalled: number
  /** In use. */
  isEnabled: number
  percentage?: number
}

/** A package file on the control box. */
export interface AppStorePackage {
  /** The file's name. */
  appName: string
  fileSize: number
  isInstalled: number
  path: string
}

export interface AppStorePluginType {
  name: string
  code: number
}

export interface AppStoreSysConfig {
  version: string
  updateTime: number
}

export interface AppStoreReply {
  /** 200: done. */
  code: number
  message?: string
}

export interface AppFilter {
  isInstalled?: number
  status?: number
  isUpdate?: number
  pluginType?: number | null
  name?: string
}

export interface Paging {
  pageNum: number
  pageSize: number
  lang: string
}

export interface Page<Row> {
  data: Row[]
  /** Of all pages. */
  total: number
}

export interface VersionFilter {
  appId?: Identifier
  appName?: string
  pluginType?: number
  tableType: number
  /** Of the offered ones: 0 asks for those that are released, 1 for the others. */
  isRelease?: number
}

export interface LogQuery {
  appId?: Identifier
  id?: Identifier
  appName?: string
  type: number
  level?: number
}

export interface Download {
  url?: string
  appName?: string
  version?: string | null
  /** The version is to be in use at once. */
  isUse?: 1
}

type ById = (query: { appId?: Identifier }) => void
type ByVersion = (query: { versionId: Identifier }) => void

/** The store's services, each with what it adds to an `AppStoreReply`. The list of kinds comes bare. */
export interface AppStoreApi {
  'POST /app/getAppList': (query: AppFilter & Paging) => Page<AppStoreRecord>
  'PUT /app/updateStatus': (query: { appId?: Identifier; status: number }) => void
  'GET /app/getEnum': () => AppStorePluginType[]
  'POST /app/installApp': ById
  'POST /app/openApp': ById
  'POST /app/closeApp': ById
  'GET /app/restartZolm': ById
  'GET /app/getInstallLog': (query: LogQuery) => { data: string | string[] }
  'GET /app/getServerUrl': () => { data: string[] }
  'GET /app/getServerApp': (query: { path: string }) => { data: AppStorePackage[] }
  'POST /app/saveServerApp': (query: { path: string }) => void
  'POST /app/uploadApp': (form: FormData) => void
  'POST /appVersion/getVersionList': (query: VersionFilter & Paging) => Page<AppStoreVersion>
  'POST /appVersion/downloadApp': (body: Download) => void
  'POST /appVersion/switchAppVersion': ByVersion
  'POST /appVersion/uninstallApp': ByVersion
  'GET /sysConfig/getSysConfig': () => { data: AppStoreSysConfig }
  /** True while the store is up and doesn't upgrade itself. */
  'GET /sysConfig/getUploadStatus': () => { data: boolean }
  'POST /sysConfig/uploadRobot': (form: FormData) => void
}

export const Pushed = {
  PROGRESS: '0',
  RUN_STATES: '1',
  LOG: '2',
  RESULT: '3',
  UPGRADE: '4',
} as const

/** What the store pushes, by type. */
export interface Pushes {
  /** `status` 0: installing, 1: installed. */
  [Pushed.PROGRESS]: {
    value: { appName: string; version?: string; progress?: number; status?: number }
  }
  /** The first number in `status` is the run state. */
  [Pushed.RUN_STATES]: { statusValues: { id?: Identifier; status?: string }[] }
  [Pushed.LOG]: { value: { id?: Identifier; appName: string; log?: string; status?: unknown } }
  /** `status` is 200 or the code of the failure. */
  [Pushed.RESULT]: { value: { appName: string; version?: string; status: number; log?: string } }
  /** `upgrade` 0: it is over. */
  [Pushed.UPGRADE]: { value?: { upgrade?: number } }
}
export type AppStoreMessage = {
  [Type in keyof Pushes]: { type: Type } & Pushes[Type]
}[keyof Pushes]

/** Name and version of "gauge-1.2.3.app". */
export function readPackageName(file: string) {
  const [, name, version] = /^(.*)-(\d+\.\d+\.\d+)\.app$/.exec(file) ?? []
  return version ? { name, version } : undefined
}
