import { InstallState, Pushed, type AppStoreMessage, type Pushes } from '@/shared/wire/app-store'
import type { AppStoreRecord, AppStoreVersion } from '@/shared/wire/app-store'
import { isSameId } from '@/shared/wire/identifier'
import { text } from '@/shared/wire/shape'

/** What the page knows of the store. Cards, drawer and dialogs all read it. */
export interface StoreState {
  apps: AppStoreRecord[]
  /** The plug-in whose version dialog is open, and the rows of its tab. */
  versionsOf?: AppStoreRecord
  versions: AppStoreVersion[]
  /** The installation log that is open. */
  log?: { app: AppStoreRecord; text: string }
  /** The installation that was last heard of; `isSuccess` once it has ended. */
  latest?: { name: string; version?: string; isSuccess?: boolean }
}

/** What a pushed message changes. */
export function applyMessage(state: StoreState, message: AppStoreMessage): Partial<StoreState> {
  switch (message.type) {
    case Pushed.PROGRESS:
      return withProgress(state, message.value)
    case Pushed.RUN_STATES:
      return { apps: state.apps.map((app) => withRunState(app, message.statusValues)) }
    case Pushed.LOG:
      return withLogLine(state, message.value)
    case Pushed.RESULT: {
      const { appName, version, status } = message.value
      const isSuccess = status === 200
      const done = isSuccess && withProgress(state, { appName, version, progress: 100, status: 1 })
      return { ...done, latest: { name: appName, version, isSuccess } }
    }
    default:
      return {}
  }
}

export const changeApp = (
  apps: AppStoreRecord[],
  name: string | undefined,
  changed: AppStoreRecord,
) => apps.map((app) => (app.name === name ? { ...app, ...changed } : app))

function withProgress(
  { apps, versions }: StoreState,
  { appName, version, progress, status }: Pushes['0']['value'],
): Partial<StoreState> {
  const percentage = Math.floor(progress ?? 0)
  const settled = status === 1 || progress === 100 ? InstallState.INSTALLED : InstallState.NONE
  const changed = { percentage, isInstalled: status === 0 ? InstallState.INSTALLING : settled }
  const unknownUntilRead = percentage === 100 && { isUpdate: null, status: null }
  return {
    apps: changeApp(apps, appName, { ...changed, ...unknownUntilRead }),
    versions: versions.map((row) =>
      row.name === appName && row.version === version ? { ...row, ...changed } : row,
    ),
    latest: { name: appName, version },
  }
}

function withRunState(app: AppStoreRecord, entries: Pushes['1']['statusValues']) {
  const told = entries.findLast(
    ({ id, status }) => isSameId(id, app.id) && text(status) && status,
  )?.status
  return told ? { ...app, runStatus: Number(/\d+/.exec(told)?.[0] ?? 0) } : app
}

function withLogLine(
  { apps, log, versionsOf }: StoreState,
  { id, appName, log: line, status }: Pushes['2']['value'],
) {
  const changed: Partial<StoreState> = {}
  // A plug-in gets its lasting id while it is installed.
  if (versionsOf?.name === appName) changed.versionsOf = { ...versionsOf, id: id ?? versionsOf.id }
  if (log?.app.name !== appName) return changed

  changed.log = { ...log, text: `${log.text}\n${line ?? ''}`.trim() }
  if (status === undefined) return changed
  const isInstalled = typeof status === 'number' ? status : InstallState.NONE
  return { ...changed, apps: changeApp(apps, appName, { isInstalled }) }
}
