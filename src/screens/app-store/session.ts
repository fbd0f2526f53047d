import { shallowReactive } from 'vue'
import { loadable } from '@/kit/loaded'
import type { BoxTarget } from '@/link/connection/connection'
import { pause } from '@/shared/waiting/pause'
import {
  Pushed,
  VersionTable,
  type AppStoreMessage,
  type AppStoreRecord,
} from '@/shared/wire/app-store'
import { AppStoreWebSocket } from './channel'
import { appStoreHttp, readPages, type AskStore } from './client'
import { iconAddress } from './describe'
import { filterOf, SECTIONS, type Menu, type Section } from './menus'
import type { Command } from './offers'
import { tellResult } from './results'
import { applyMessage, type StoreState } from './state'
import { Upgrade } from './upgrade'

const SEARCH_DELAY = 500 // ms

const VERSION_TABS = {
  installed: { tableType: VersionTable.INSTALLED },
  online: { tableType: VersionTable.OFFERED, isRelease: 0 },
  preRelease: { tableType: VersionTable.OFFERED, isRelease: 1 },
}
export type VersionTab = keyof typeof VERSION_TABS

/** Where the operator is. */
interface View {
  isShown: boolean
  menu: Menu
  /** The menu "Maintenance" has no sections. */
  section?: Section
  search: string
  /** The name of the plug-in in the drawer. */
  chosen?: string
  versionTab: VersionTab
  /** A version that is installed from the dialog is in use at once. */
  appliesAtOnce: boolean
  runtimeLog?: { app: AppStoreRecord; text: string }
  /** The action on a plug-in that is under way. */
  acting?: Command
}

/** The store of one connection: it goes on while its screen is hidden, and ends with the connection. */
export class StoreSession {
  readonly ask: AskStore
  readonly signal: AbortSignal
  readonly upgrade = new Upgrade(this)
  readonly state = shallowReactive<StoreState>({ apps: [], versions: [] })
  readonly view = shallowReactive<View>({
    isShown: false,
    menu: 'installed',
    section: SECTIONS.installed[0],
    search: '',
    versionTab: 'installed',
    appliesAtOnce: true,
  })
  channel?: AppStoreWebSocket

  readonly config = loadable(
    async (signal) => (await this.ask('GET /sysConfig/getSysConfig', undefined, signal)).data,
  )
  private readonly kinds = loadable((signal) => this.ask('GET /app/getEnum', undefined, signal))
  readonly list = loadable(async (signal, section: Section, delay: number) => {
    if (delay) await pause(delay, signal)
    const kinds = section.kind ? (this.kinds.value ?? (await this.kinds.reload())) : []
    const filter = filterOf(section, this.view.search, kinds ?? [])
    const apps = await readPages((paging) =>
      this.ask('POST /app/getAppList', { ...paging, ...filter }, signal),
    )
    const iconHost = filter.isInstalled ? this.connection.address : undefined
    return apps.map((app) => ({
      pluginType: 0,
      url: '',
      isUpdate: 0,
      ...app,
      icon: iconAddress(app.icon, iconHost),
    }))
  })
  readonly versionList = loadable((signal, app: AppStoreRecord, tab: VersionTab) =>
    this.readVersions(app, tab, signal),
  )

  constructor(readonly connection: BoxTarget) {
    this.signal = connection.signal
    this.ask = appStoreHttp(connection)
  }

  private readonly readiness = loadable(() => this.upgrade.checkReady())

  /** The store is being asked whether it is ready, or upgrades itself. */
  get isStarting() {
    return this.readiness.loading || this.upgrade.isRunning.value
  }

  /** At each visit: a store that wasn't ready at the last one may be now. */
  async startUp() {
    this.listen() // it opens once a store that was away is there again
    if (await this.readiness.reload()) await this.reload()
  }

  listen() {
    this.channel ??= new AppStoreWebSocket(this.connection, {
      hear: (message) => this.hear(message),
      opened: () =>
        void (this.upgrade.isRunning.value ? this.upgrade.lookForEnd() : this.catchUp()),
    })
  }

  /** After a gap. The first request may go out on a connection that has died in it. */
  private async catchUp() {
    await this.reload()
    if (this.list.failed) await this.reload()
  }

  /** Reads again all that is in sight. A hidden screen does so when it is shown. */
  async reload() {
    const { isShown, menu } = this.view
    if (!isShown) return
    await Promise.all([
      menu === 'maintenance' ? this.config.reload() : this.reloadApps(),
      this.reloadVersions(),
    ])
  }

  async show(menu: Menu, section: Section | undefined = SECTIONS[menu][0]) {
    Object.assign(this.view, { menu, section, search: '' })
    this.list.cancel()
    this.state.apps = []
    await this.reload()
  }

  async search(text: string) {
    this.view.search = text
    this.state.apps = []
    await this.reloadApps(SEARCH_DELAY)
  }

  /** A pull that brings nothing leaves the cards. */
  async pull() {
    const apps = await this.list.reload(this.view.section!, 0)
    if (apps?.length) this.state.apps = apps
  }

  appNamed = (name: string | undefined) => this.state.apps.find((app) => app.name === name)

  readVersions({ id, name, pluginType }: AppStoreRecord, tab: VersionTab, signal?: AbortSignal) {
    const filter = { appId: id, appName: name, pluginType, ...VERSION_TABS[tab] }
    return readPages((paging) =>
      this.ask('POST /appVersion/getVersionList', { ...filter, ...paging }, signal),
    )
  }

  async showVersionTab(tab: VersionTab) {
    this.view.versionTab = tab
    this.state.versions = []
    await this.reloadVersions()
  }

  closeVersions() {
    this.versionList.cancel()
    this.state.versionsOf = undefined
  }

  private async reloadApps(delay = 0) {
    const apps = await this.list.reload(this.view.section!, delay)
    if (apps) this.state.apps = apps
  }

  private async reloadVersions() {
    const { versionsOf } = this.state
    const rows = versionsOf && (await this.versionList.reload(versionsOf, this.view.versionTab))
    if (rows) this.state.versions = rows
  }

  private hear(message: AppStoreMessage) {
    Object.assign(this.state, applyMessage(this.state, message))
    if (message.type === Pushed.UPGRADE) void this.upgrade.hear(message.value?.upgrade)
    if (message.type !== Pushed.RESULT) return
    void tellResult(this, message.value)
    void this.reload()
  }
}
