/*
 * Joins packages, firmware, uploads and clean-up into one subject of the box. The disk and the
 * firmware versions live in the settings, and `Disk` is a view on them that routes, tables and
 * switches share. Jobs belong to the live part and read the switches from `updates` while they
 * run. A chosen version takes over only when the box starts, through `startNext`.
 */
import path from 'node:path'
import { Files } from '../../backend/files'
import { subject } from '../../subject'
import { cleanUpRoutes } from './clean-up'
import { Disk, DISK_SIZE, type DiskState } from './disk'
import { firmwareRoutes, firmwareVersions, FRESH_FIRMWARE } from './firmware'
import { Jobs, type JobTrouble } from './jobs'
import { packageRoutes } from './packages'
import { FRESH_DISK } from './stock'
import { uploadRoutes } from './upload'

declare module '../../subject' {
  interface Settings {
    disk: DiskState
    firmware: Record<string, number>
    /** Found true at a start, an update of the firmware was interrupted. */
    isFlashing: boolean
    hasPreRelease: boolean
    /**
     * One line for each patch installed, the newest last; `notePatch` cuts the oldest.
     */
    patchLog: string[]
  }
  interface LastingState {
    disk: Disk
    /** Of uploads that aren't whole yet. */
    chunks: Files
    updates: { hasServer: boolean; isFirmwareDirect: boolean; trouble?: JobTrouble }
  }
  interface LiveState {
    jobs: Jobs
  }
  interface Switches {
    /** Of downloads, installations and firmware updates; without one all is well again. */
    setJobTrouble(trouble?: JobTrouble): void
    /** Cleaning up frees more. */
    setFreeDisk(percent: number): void
    /**
     * While it is away, downloads and the cloud list are refused, and the other package list shows
     * only what is stored.
     */
    setUpdateServer(isThere: boolean): void
    /** Firmware is installed without a choice of nodes. */
    setDirectFirmware(isDirect: boolean): void
    /** 1002000 is v1.2.0. A page reads it when it connects. */
    setMasterBoardFirmware(version: number): void
  }
}

/** Software, firmware and the disk. Nothing that is downloaded, uploaded or imported is ever run. */
export default subject({
  settings: {
    disk: FRESH_DISK,
    firmware: FRESH_FIRMWARE,
    isFlashing: false,
    hasPreRelease: false,
    patchLog: [],
  },
  keptAtReset: ['disk', 'firmware', 'isFlashing'],
  // `updates` is one object that the switches change in place. Jobs look at its `trouble` at every
  // step, so a switch also affects a job that is already running.
  lasting: ({ settings, folder }) => ({
    disk: new Disk(settings),
    chunks: new Files(path.join(folder, 'uploads')),
    updates: { hasServer: true, isFirmwareDirect: false },
  }),
  live: (box) => ({ jobs: new Jobs(box) }),

  routes: (box) => ({
    ...packageRoutes(box),
    ...firmwareRoutes(box),
    ...uploadRoutes(box),
    ...cleanUpRoutes(box),
    'GET /api/dashboard/version': () => ({
      sdk: '0.28.0',
      software: box.disk.now.running,
      zolm: box.disk.now.running,
      buildTime: box.settings.now.installedAt,
      oem: box.settings.now.oem.inUse,
      robotOps: '',
    }),
  }),
  since: {
    firmwareSpaceCheck: ['/api/firmware/check-disk-space'],
    versionRemoval: ['/api/update/delete-version'],
    patches: ['/api/update/patch-update-logs'],
    preReleasePreference: [
      '/api/settings/preferences/get-pre-release',
      '/api/settings/preferences/set-pre-release',
    ],
    cachedPackages: ['/api/update/get-cache-software'],
    fileKindLists: ['/api/update/file-upload-list-v2'],
    storageCheck: ['/api/update/check-system-memory'],
  },
  sdk: (box) => ({ getRobotState: firmwareVersions(box) }),
  tables: ({ disk }) => ({
    packages: () =>
      disk.now.packages.map(({ name, version, size, date }) => ({ name, version, size, date })),
    versions: () =>
      disk.now.versions.map((version) => ({ version, running: version === disk.now.running })),
  }),

  // Packages and versions outlast a factory reset, because `disk` is among the kept settings. What
  // has to go from it, the junk and the mark on the running version, is therefore cleared by hand
  // here.
  on: ({ disk, chunks }) => ({
    started: () => disk.startNext(),
    factoryReset() {
      chunks.empty()
      disk.set({ junk: [], dropsRunning: false })
    },
  }),
  switches: ({ settings, disk, updates }) => ({
    setJobTrouble: (trouble) => void (updates.trouble = trouble),
    setUpdateServer: (isThere) => void (updates.hasServer = isThere),
    setDirectFirmware: (isDirect) => void (updates.isFirmwareDirect = isDirect),
    setMasterBoardFirmware: (Master_board) =>
      settings.set({ firmware: { ...settings.now.firmware, Master_board } }),
    // Only `system` moves, as the rest is the sum of real entries. On a fresh disk 25% free means
    // 24576 MiB used; 8541 MiB are used already, so `system` grows from 4000 to about 20035 MiB.
    // It stops at 0, so 100% can't be reached while packages, junk or versions are left.
    setFreeDisk(percent) {
      const used = Math.round(DISK_SIZE * (1 - percent / 100))
      disk.set({ system: Math.max(0, disk.now.system + used - disk.used) })
    },
  }),
})
