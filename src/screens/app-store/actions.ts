/*
 * Turns the commands that can be offered for a plug-in into requests to the store, questions and
 * messages. `carryOut` lets one command through at a time, reads the installed versions and hands
 * them to that command's `act`. Starting, stopping, enabling, disabling and uninstalling end in
 * `order`, which tells success and reads the list again, while `download` and `restart` deal with
 * their failures themselves. What an action has to show is left in `store.state` or `store.view`.
 */
import { ask } from '@/kit/ask'
import { toast } from '@/kit/toast'
import { inBackground } from '@/link/connection/connection'
import { pause } from '@/shared/waiting/pause'
import { AppLog, InstallState, Mishap } from '@/shared/wire/app-store'
import type { AppStoreRecord, AppStoreVersion, Download, LogQuery } from '@/shared/wire/app-store'
import { goTo } from '@/shell/navigation/go'
import { mayRestart } from '@/shell/panels/restart'
import { isDisabled } from '@/shell/sidebar/menu'
import { t } from '@/texts'
import type { Command } from './offers'
import type { StoreSession } from './session'
import { changeApp } from './state'
import { failureOf, showErrorBox, whileWaiting } from './waiting'

/**
 * The wait between a restart that the store has accepted and the toast that tells of it.
 */
const RESTART_TIME = 10_000 // ms

interface Action {
  label(): string
  /** The drawer makes room for what follows. */
  closesDrawer?: boolean
  /** The action is offered, but can't be taken now. */
  isBarred?(app: AppStoreRecord): boolean
  /** `versions`: those that are installed. */
  act(store: StoreSession, app: AppStoreRecord, versions: AppStoreVersion[]): unknown
}

/**
 * The key type comes from the conditions in offers.ts, so a command added there doesn't compile
 * until it has an entry here.
 */
export const ACTIONS: Record<Command, Action> = {
  install: {
    label: () => t('app.Install'),
    // With version 1.0, newVersion 1.2 and `isUpdate` 1 this downloads 1.2, not the 1.0 that the
    // record also names.
    act: (store, { isUpdate, name, url, version, newUrl, newVersion }) =>
      isUpdate === 1
        ? download(store, { url: newUrl, appName: name, version: newVersion })
        : download(store, { url, appName: name, version }),
  },
  update: {
    label: () => t('app.Update'),
    act: (store, { name, newUrl, newVersion }) =>
      download(store, { url: newUrl, appName: name, version: newVersion }),
  },
  open: { label: () => t('Open'), isBarred: cannotOpen, act: openPage },
  enable: {
    label: () => t('app.Enable'),
    closesDrawer: true,
    act: (store, app) => setStatus(store, app, 1, t('app.Enabling'), t('app.App enabled')),
  },
  disable: {
    label: () => t('app.Disable'),
    closesDrawer: true,
    act: (store, app) => setStatus(store, app, 0, t('app.Disabled'), t('app.App disabled')),
  },
  start: {
    label: () => t('app.Start'),
    // The request goes out while the arguments are evaluated, so it is under way before `order`
    // begins to wait.
    act: (store, { id }) =>
      order(
        store,
        store.ask('POST /app/openApp', { appId: id }),
        `${t('app.Restarting')}...`,
        t('app.Startup ed'),
      ),
  },
  stop: {
    label: () => t('app.Stop'),
    act: (store, { id }) =>
      order(
        store,
        store.ask('POST /app/closeApp', { appId: id }),
        `${t('app.Stopping')}...`,
        t('app.stop successfully'),
      ),
  },
  restart: { label: () => t('app.Restart'), act: restart },
  uninstall: { label: () => t('app.Uninstall'), closesDrawer: true, act: uninstall },
  otherVersions: { label: () => t('app.Other Versions'), closesDrawer: true, act: showVersions },
  installationLog: {
    label: () => t('app.Installation Log'),
    closesDrawer: true,
    async act(store, app) {
      const text = await readLog(store, {
        appId: app.id,
        appName: app.name,
        type: AppLog.INSTALLATION,
      })
      // Kept in `state`, where the report of a failed installation clears it. The runtime log is
      // in `view` and stays.
      store.state.log = { app, text }
    },
  },
  runtimeLog: {
    label: () => t('app.Runtime Log'),
    closesDrawer: true,
    async act(store, app) {
      const text = await readLog(store, { appId: app.id, appName: app.name, type: AppLog.RUNTIME })
      store.view.runtimeLog = { app, text }
    },
  },
}

/** Runs one action at a time. A store that can't tell the versions is asked nothing else. */
export async function carryOut(store: StoreSession, command: Command, app: AppStoreRecord) {
  const { view } = store
  const { closesDrawer, act } = ACTIONS[command]
  // A second command is dropped, not queued, and leaves the drawer as it is.
  if (view.acting) return
  if (closesDrawer) view.chosen = undefined
  // Set before the first await. Any later and a second click could pass the check above.
  view.acting = command
  try {
    // The versions are read first, for every command. If that rejects, `act` isn't called and the
    // caller gets the rejection.
    await act(store, app, await store.readVersions(app, 'installed'))
  } finally {
    // Cleared after a failure too, or each later command would be dropped.
    view.acting = undefined
  }
}

export async function readLog(store: StoreSession, query: LogQuery, signal?: AbortSignal) {
  const { data } = await store.ask('GET /app/getInstallLog', query, signal)
  // `data` may be one text or a list of lines: 'a' stays 'a', ['a', 'b'] becomes two lines, and a
  // missing value gives an empty text.
  return [data].flat().join('\n')
}

/** The list is read again after a refusal too: it may have been out of date. */
async function order(store: StoreSession, request: Promise<void>, waiting: string, done: string) {
  // `whileWaiting` hands the failure back as a value, so a refusal skips the toast but still
  // reaches the reload.
  if (!(await whileWaiting(waiting, failureOf(request)))) toast(done, 'success')
  await store.reload()
}

function setStatus(
  store: StoreSession,
  app: AppStoreRecord,
  status: number,
  waiting: string,
  done: string,
) {
  const request = store.ask('PUT /app/updateStatus', { appId: app.id, status })
  return order(store, request, waiting, `${app.displayName} ${done}`)
}

async function download(store: StoreSession, wanted: Download) {
  const request = store.ask('POST /appVersion/downloadApp', wanted)
  const failure = await whileWaiting(t('app.Loading'), failureOf(request))
  if (failure) {
    // At 0 percent `isUnderWay` is false, so the card no longer counts as being installed.
    const failed = { percentage: 0, IsReinstall: Mishap.REQUEST_FAILED }
    // The whole list is assigned because `state` is only shallowly reactive: a change inside a
    // record would go unnoticed. No reload follows, as it would replace this mark with the store's
    // own rows.
    store.state.apps = changeApp(store.state.apps, wanted.appName, failed)
    return showErrorBox(store, failure.reason || t('app.Installation failed'))
  }
  // The store has only accepted the order. The end of the installation is pushed later and told by
  // `tellResult`.
  toast(t('app.Start installation'), 'success')
  await store.reload()
}

/** Restarts the whole controller, not the plug-in alone. */
async function restart(store: StoreSession, { id }: AppStoreRecord) {
  const question = { reason: t('app.This restarts the controller'), signal: store.signal }
  // The operator may have left the screen while `carryOut` read the versions. Then nothing is
  // asked and nothing restarts.
  if (!store.view.isShown || !(await mayRestart('hotRestart', question))) return
  const request = store.ask('GET /app/restartZolm', { appId: id })
  const failure = await whileWaiting(`${t('app.Restarting')}...`, failureOf(request))
  // Without a `reason` the client has already told what it knows. An empty one comes from a reply
  // with neither code nor words, and gets the general text.
  if (failure?.reason !== undefined)
    await showErrorBox(store, failure.reason || t('app.Restart failed'))
  if (failure) return
  // Not awaited, so that `acting` isn't held for the whole ten seconds. The pause ends with the
  // connection.
  inBackground(pause(RESTART_TIME, store.signal).then(() => toast(t('app.Restarted'), 'success')))
  await store.reload()
}

function showVersions(store: StoreSession, app: AppStoreRecord, versions: AppStoreVersion[]) {
  // The tab has to match the rows set below, which `carryOut` read as the installed ones.
  store.view.versionTab = 'installed'
  Object.assign(store.state, { versionsOf: app, versions })
}

/** Of several versions, each is removed by itself in the version dialog. */
async function uninstall(store: StoreSession, app: AppStoreRecord, versions: AppStoreVersion[]) {
  const { signal, view } = store
  if (!view.isShown) return
  if (versions.length > 1) {
    const answer = await ask({
      title: t('app.Uninstall App'),
      text: `${t('app.This will uninstall all')}${versions.length}${t('app.installed versions')}`,
      type: 'warning',
      buttons: { cancel: t('Cancel'), choose: t('app.Uninstall Selected Version') },
      signal,
    })
    if (answer === 'choose') showVersions(store, app, versions)
    return
  }

  // At most one version is left here. With none, or one that isn't installed, the command ends
  // without a question.
  const [only] = versions
  if (!only || only.isInstalled === InstallState.NONE) return
  const buttons = { cancel: t('Cancel'), uninstall: t('app.Uninstall') }
  const question = { title: t('app.Uninstall app?'), buttons, signal }
  if ((await ask({ ...question, type: 'warning' })) !== 'uninstall') return
  // The store removes a version, not a plug-in, so it gets the version's id.
  const request = store.ask('POST /appVersion/uninstallApp', { versionId: only.id })
  await order(
    store,
    request,
    t('app.Manually uninstalling'),
    `${app.name} ${t('app.App uninstalled')}`,
  )
}

/**
 * Serves to bar the button and is checked again in `openPage`, since things may change while the
 * versions are read.
 */
function cannotOpen({ jumptoDTO }: AppStoreRecord) {
  return !jumptoDTO?.web?.name || isDisabled({ screen: 'Installation' })
}

/** A plug-in only names a page of our own configuration screen. */
async function openPage({ view }: StoreSession, app: AppStoreRecord) {
  if (!view.isShown || cannotOpen(app)) return
  // `cannotOpen` has found a page name, which is what makes both `!` hold.
  const { name, navMenuList } = app.jumptoDTO!.web!
  // Written before the navigation, so that the page's details are there when the screen opens.
  sessionStorage.setItem('appStore_page_info', JSON.stringify({ name, navMenuList }))
  await goTo('Installation')
}
