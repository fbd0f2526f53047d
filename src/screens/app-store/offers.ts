/*
 * Decides from a plug-in's record which commands the drawer offers. `offersOf` takes the first
 * command of `MAIN` whose condition holds as the main button, then fills the menu groups with the
 * others that hold.
 */
import { InstallState, type AppStoreRecord, type Feature } from '@/shared/wire/app-store'

const can = ({ features }: AppStoreRecord, feature: Feature) => !!features?.includes(feature)
const isInstalled = (app: AppStoreRecord) => app.isInstalled === InstallState.INSTALLED
/**
 * A plug-in with an update isn't current, so it can't be opened, disabled or uninstalled until it
 * is updated.
 */
const isCurrent = (app: AppStoreRecord) => isInstalled(app) && app.isUpdate !== 1
const always = () => true

/** When each action can be taken. Only the catalogue offers to install. */
const CONDITIONS = {
  update: (app) => isInstalled(app) && app.isUpdate === 1,
  open: (app) => isCurrent(app) && app.status === 1 && can(app, 'jumpto'),
  disable: (app) => isCurrent(app) && app.status === 1 && can(app, 'enable'),
  enable: (app) => isCurrent(app) && app.status === 0 && can(app, 'enable'),
  uninstall: isCurrent,
  install: (app, isInCatalogue) => app.isInstalled === InstallState.NONE && isInCatalogue,
  stop: (app) => can(app, 'start') && app.openStatus === 1,
  // A missing `openStatus` counts as not started.
  start: (app) => can(app, 'start') && app.openStatus !== 1,
  restart: (app) => can(app, 'restart'),
  otherVersions: always,
  installationLog: always,
  runtimeLog: always,
} satisfies Record<string, (app: AppStoreRecord, isInCatalogue: boolean) => boolean>
export type Command = keyof typeof CONDITIONS

/**
 * The order is the priority. An enabled plug-in with a page gets "open" here, and "disable" moves
 * to the menu.
 */
const MAIN: Command[] = ['update', 'open', 'disable', 'enable', 'uninstall', 'install']
const MENU: Command[][] = [
  ['stop', 'start', 'restart'],
  ['otherVersions'],
  ['installationLog', 'runtimeLog'],
  ['disable', 'enable'],
  ['uninstall'],
]

/** The drawer's main button, and the groups of its menu. */
export function offersOf(app: AppStoreRecord, isInCatalogue: boolean) {
  const isOffered = (command: Command) => CONDITIONS[command](app, isInCatalogue)
  // With any other status, uninstalling is left to the menu.
  const isStatusKnown = app.status === 0 || app.status === 1
  const main = MAIN.find(
    (command) => isOffered(command) && (command !== 'uninstall' || isStatusKnown),
  )
  const groups = MENU.map((group) => group.filter((one) => one !== main && isOffered(one)))
  // A group that has lost all its commands is dropped.
  return { main, groups: groups.filter((group) => group.length) }
}
