/*
 * Keeps the records of the plug-ins in the box's settings and acts out what a real store would
 * take time for. An installation is entered in a set, goes through timed steps that are logged and
 * pushed to the open sockets, and ends by adding a version or marking a failure. Every change of a
 * record goes through `change` and `save`, which write a new copy, so a record that was read
 * earlier is out of date after the next change. A newer version may wait in its record until the
 * controller restarts.
 */
import type { WebSocket } from 'ws'
import { formatDateTime } from '@/shared/formats/times'
import { compareVersion } from '@/shared/versions/versions'
import { pause } from '@/shared/waiting/pause'
import { AppLogLevel, Pushed, type AppStoreMessage, type Feature } from '@/shared/wire/app-store'
import { isSameId, type Identifier } from '@/shared/wire/identifier'
import type { Box } from '../../box'
import { reportFailure } from '../../timers'
import { offerOf } from './catalogue'
import { blankPlugIn, hasVersion, refusal, type PlugIn, type StoreData } from './plug-ins'

const STEPS = ['Fetching', 'Verifying', 'Unpacking', 'Configuring', 'Registering']
/**
 * Five steps of this length make an installation last 3 seconds at pace 1.
 */
const STEP_TIME = 600 // ms
const UPGRADE_TIME = 5000 // ms
const LONGEST_LOG = 200 // lines

export interface Installation {
  name: string
  version: string
  percentage: number
}

/** What the store does, for one boot. It only keeps book: nothing is fetched, unpacked or run. */
export class AppStore {
  readonly sockets = new Set<WebSocket>()
  readonly installations = new Set<Installation>()
  isUpgrading = false

  constructor(private box: Box) {}

  get data() {
    return this.box.settings.now.appStore
  }

  named = (name: string | undefined) => this.data.plugIns.find((one) => one.name === name)

  /** An installed plug-in that can do this. */
  able(id: Identifier | undefined, feature: Feature) {
    // A record that is kept for its log alone has no version in use and is refused like an unknown
    // id.
    const plugIn = this.data.plugIns.find((one) => isSameId(one.id, id) && one.inUse)
    if (!plugIn) throw refusal('BAD_PARAMETER')
    // Features come from the catalogue, so a plug-in that it lacks, such as an uploaded one, has
    // none and is refused here.
    if (!offerOf(plugIn.name)?.features.includes(feature)) throw refusal('NO_SUCH_FEATURE')
    return plugIn
  }

  installationOf = (name: string, version?: string) =>
    [...this.installations].find(
      (one) => one.name === name && (!version || one.version === version),
    )

  /** Only begins it: the channel tells the rest. */
  install(name: string, version: string, isUsedAtOnce = false) {
    // Looks at finished and at running installations, so the same version can't be begun twice.
    // Two different versions of one plug-in may run side by side.
    if (hasVersion(this.named(name), version) || this.installationOf(name, version))
      throw refusal('ALREADY_INSTALLED')
    // The record must exist before `carryOut` starts: `change` passes over unknown names, and
    // `note` reads the record's id and log.
    if (!this.named(name)) {
      // `newId` saves the store itself. The save below reads the data afresh, or it would put the
      // old lastId back.
      const plugIn = blankPlugIn(offerOf(name)?.id ?? this.newId(), name)
      this.save({ plugIns: [...this.data.plugIns, plugIn] })
    }
    const installation = { name, version, percentage: 0 }
    this.installations.add(installation)
    // Runs up to its first pause before `install` returns, so the log is cleared and the first
    // step pushed by then.
    this.carryOut(installation, isUsedAtOnce).catch(reportFailure)
  }

  switchTo(versionId: Identifier) {
    const { plugIn, version } = this.versionOf(versionId)
    // Choosing a version by hand also drops one that waits, which would otherwise replace the
    // choice at the next restart.
    this.change(plugIn.name, { inUse: version, waiting: undefined })
  }

  uninstall(versionId: Identifier) {
    const { plugIn, version } = this.versionOf(versionId)
    const { name, inUse, waiting, isEnabled } = plugIn
    const versions = plugIn.versions.filter(({ id }) => !isSameId(id, versionId))
    // As long as other versions remain, the one in use can't go. The last one can, but below it
    // must be disabled first if the plug-in has that feature.
    if (versions.length && version === inUse) throw refusal('VERSION_IN_USE')
    if (versions.length)
      return this.change(name, { versions, waiting: waiting === version ? undefined : waiting })
    if (isEnabled && offerOf(name)?.features.includes('enable')) throw refusal('STILL_ENABLED')
    // The record stays with its id and name but loses its logs. The two undefined fields are
    // needed because a blank record lacks them, and the old values would survive the merge.
    this.change(name, { ...blankPlugIn(plugIn.id, name), inUse: undefined, waiting: undefined })
  }

  enable(plugIn: PlugIn, isEnabled: boolean) {
    // Stops it first, so that its log and the sockets tell of the stop. The change after it names
    // only isEnabled and therefore keeps the new log, although `plugIn` is the older copy.
    if (!isEnabled && plugIn.isStarted) this.run(plugIn, false)
    this.change(plugIn.name, { isEnabled })
  }

  run({ id, name, runtimeLog }: PlugIn, isStarted: boolean) {
    const line = `${formatDateTime(this.box.clock.now())} INFO ${isStarted ? 'Started' : 'Stopped'}`
    const log = [...runtimeLog, { level: AppLogLevel.info, line }]
    // Keeps the newest lines: with 200 in the log, the next one pushes out the oldest.
    this.change(name, { isStarted, runtimeLog: log.slice(-LONGEST_LOG) })
    this.push({ type: Pushed.RUN_STATES, statusValues: [{ id, status: isStarted ? '1' : '0' }] })
  }

  useWaitingVersions() {
    // Each change builds a new list, so the loop goes on undisturbed over the old one.
    for (const { name, waiting } of this.data.plugIns)
      if (waiting) this.change(name, { inUse: waiting, waiting: undefined })
  }

  /** The backend and the store go on meanwhile, with the open program. Of the installation only its file counts then. */
  restartController() {
    const { box } = this
    // The program and the power end before the sdk is cut. Waiting versions come into use at once,
    // not when the sdk opens again after the restart time.
    box.program.abort()
    box.arm.power.off()
    box.cut('sdk')
    this.useWaitingVersions()
    box.timers.after(box.options.restartTime, () => {
      box.startedAt = performance.now()
      box.installation.open()
      return box.open('sdk')
    })
  }

  async upgrade(offered: string) {
    // Set before the first pause, so the upload status already tells of the upgrade when the call
    // is answered.
    this.isUpgrading = true
    this.push({ type: Pushed.UPGRADE, value: { upgrade: 1 } })
    await this.work(UPGRADE_TIME)
    const { version: old } = this.data
    // Counts up the last number, so 2.0.9 becomes 2.0.10. It is used when the offered version
    // isn't newer: 1.9.0 offered to 2.0.0 gives 2.0.1.
    const next = old.replace(/\d+$/, (patch) => String(Number(patch) + 1))
    const version = compareVersion(offered, old) > 0 ? offered : next
    this.save({ version, updateTime: Number(this.box.clock.now()) })
    this.isUpgrading = false
    this.push({ type: Pushed.UPGRADE, value: { upgrade: 0 } })
  }

  private async carryOut(installation: Installation, isUsedAtOnce: boolean) {
    const { name: appName, version } = installation
    const { storeTrouble } = this.box
    // The planned result holds for one installation. It is taken and cleared before the first
    // pause, so another one that begins meanwhile ends with 200.
    const status = storeTrouble.nextResult ?? 200
    storeTrouble.nextResult = undefined
    this.change(appName, { hasFailed: false, installLog: [] })

    for (const [done, step] of STEPS.entries()) {
      // Reports the middle of each step: 10, 30, 50, 70 and 90. It never reaches 100, as the end
      // is told by the result message.
      const progress = (installation.percentage = (100 * (done + 0.5)) / STEPS.length)
      this.push({ type: Pushed.PROGRESS, value: { appName, version, progress, status: 0 } })
      this.note(appName, `${step} ${appName} ${version}`)
      await this.work(STEP_TIME)
    }

    // Nothing pauses from here to the end, so no call can come between the removal from the set
    // and the entry of the version and begin the same installation again.
    this.installations.delete(installation)
    const log = status === 200 ? `Installed ${appName} ${version}` : `Failed with code ${status}`
    this.note(appName, log)
    if (status === 200) this.addVersion(appName, version, isUsedAtOnce)
    else this.change(appName, { hasFailed: true })
    this.push({ type: Pushed.RESULT, value: { appName, version, status, log } })
  }

  private addVersion(name: string, version: string, isUsedAtOnce: boolean) {
    const { versions, inUse } = this.named(name)!
    this.change(name, { versions: [...versions, { id: this.newId(), version }] })
    // Only the last version in the catalogue's list counts as an update, and only if it is newer
    // than the one in use.
    const isUpdate =
      version === offerOf(name)?.versions.at(-1) && compareVersion(version, inUse ?? '0') > 0
    // The first version is used and enabled at once. Later ones replace it now if asked to, wait
    // for the restart if they are an update, or else just join the list.
    if (!inUse) this.change(name, { inUse: version, isEnabled: true })
    else if (isUsedAtOnce) this.change(name, { inUse: version, waiting: undefined })
    else if (isUpdate) this.change(name, { waiting: version })
  }

  private async work(ms: number) {
    const { options, timers, storeTrouble } = this.box
    // Pauses at least once, and then again for the full time as long as the box holds
    // installations up, so the progress stands still meanwhile. At pace 100 a step takes 6 ms.
    do await pause(ms / options.pace, timers.signal)
    while (storeTrouble.isHeld)
  }

  private note(appName: string, log: string) {
    const { id, installLog } = this.named(appName)!
    this.change(appName, { installLog: [...installLog, log] })
    this.push({ type: Pushed.LOG, value: { id, appName, log } })
  }

  private versionOf(versionId: Identifier) {
    for (const plugIn of this.data.plugIns) {
      const found = plugIn.versions.find(({ id }) => isSameId(id, versionId))
      if (found) return { plugIn, version: found.version }
    }
    throw refusal('UNKNOWN_VERSION')
  }

  private newId() {
    this.save({ lastId: this.data.lastId + 1 })
    return this.data.lastId
  }

  /**
   * An unknown name changes nothing. A field given as undefined overwrites the old value, which is
   * how inUse and waiting are cleared.
   */
  private change(name: string, changed: Partial<PlugIn>) {
    const plugIns = this.data.plugIns.map((one) =>
      one.name === name ? { ...one, ...changed } : one,
    )
    this.save({ plugIns })
  }

  private save(changed: Partial<StoreData>) {
    this.box.settings.set({ appStore: { ...this.data, ...changed } })
  }

  push(message: AppStoreMessage) {
    for (const socket of this.sockets) socket.send(JSON.stringify(message))
  }
}
