/*
 * Lists, downloads, installs and removes packages, and chooses the version that runs next. A
 * package on the disk hides the offered one of the same name, and a download turns an offer into a
 * stored package. Downloads and installations run as jobs: a route starts one and returns, and the
 * page polls its progress by name. Installing a version doesn't run it; that takes `changeVersion`
 * and then a start of the box.
 */
import { formatDateTime } from '@/shared/formats/times'
import { compareVersion } from '@/shared/versions/versions'
import type { PackageQuery, UpdatePackage } from '@/shared/wire/update'
import { sizeText } from '../../backend/files'
import type { Box } from '../../box'
import { Refusal } from '../../doors/refusal'
import type { Routes } from '../../subject'
import { typeOf, VERSION_SIZE, type Package } from './disk'
import { updateFirmware } from './firmware'
import { installMessage } from './jobs'
import { OFFERED } from './stock'

const SERVER = 'https://updates.example'
const PATCH_LINES = 200

/** A patch is never run: that it was is all there is to it. */
export function notePatch({ settings, clock }: Box, name: string) {
  const line = `${formatDateTime(clock.now())} ${name}`
  // The negative slice keeps the last 200 lines, so the oldest line goes when a new one is added
  // to a full log.
  settings.set({ patchLog: [...settings.now.patchLog, line].slice(-PATCH_LINES) })
}

function rowOf({ disk }: Box, { name, size, date, version }: Package): UpdatePackage {
  // Never undefined here: `takeFile` stores only names that have a type, and every offered name
  // has one.
  const fileType = typeOf(name)!
  const isLocal = !!disk.find(name)
  const isInstalled = fileType === 'Software' && disk.now.versions.includes(version)
  return {
    name,
    fileType,
    status: isLocal ? 'Local' : 'Cloud',
    versionType: version.includes('-') ? 2 : 1,
    downloadStatus: isLocal && fileType !== 'Client', // an app counts when the tablet has it
    installationStatus: isInstalled ? 1 : 0,
    disabled: !isLocal || (isInstalled && disk.isNeeded(version)),
    size: sizeText(size),
    date,
    url: OFFERED.some((one) => one.name === name) ? `${SERVER}/${name}` : '',
  }
}

function list(box: Box, query: { [Name in keyof PackageQuery]: string }) {
  const { disk, updates } = box
  // Leaves out what is stored already, so no name is listed twice.
  const remote = updates.hasServer ? OFFERED.filter(({ name }) => !disk.find(name)) : []
  // Query values arrive as text, hence the comparison with 'true'. An empty or missing status or
  // type lets all rows through. A pre-release is hidden unless it is asked for or already
  // downloaded.
  return [...disk.now.packages, ...remote]
    .map((one) => rowOf(box, one))
    .filter(({ status }) => !query.status || status === query.status)
    .filter(({ fileType }) => !query.fileType || fileType === query.fileType)
    .filter(({ fileType }) => !query.excludeFileTypes?.split(',').includes(fileType))
    .filter(({ name }) => name.toLowerCase().includes(query.name.toLowerCase()))
    .filter((row) => row.versionType !== 2 || row.downloadStatus || query.hasPreRelease === 'true')
    .sort((a, b) => a.name.localeCompare(b.name))
}

function installVersion({ disk, jobs }: Box, { name, version }: Package) {
  // The mark on the running version holds only if this installation succeeds.
  const { dropsRunning } = disk.now
  // Cleared before the space check, so a refusal for lack of space also takes the mark away.
  // `done` puts it back from the local copy, or keeps one that was set while the job ran.
  disk.set({ dropsRunning: false })
  disk.needs(VERSION_SIZE)
  jobs.begin({
    name,
    isSound: version !== '',
    message: installMessage,
    // The set keeps a version single when it is installed again.
    done: () =>
      disk.set({
        versions: [...new Set([...disk.now.versions, version])],
        dropsRunning: dropsRunning || disk.now.dropsRunning,
      }),
    failed: () => disk.set({ dropsRunning: false }),
  })
}

function install(box: Box, name: string) {
  // Comes first, so a package that isn't on the disk is refused before its type matters.
  const stored = box.disk.stored(name)
  const type = typeOf(name)
  if (type === 'Software') installVersion(box, stored)
  else if (type === 'Firmware') updateFirmware(box, name)
  else if (type === 'Patch') box.jobs.begin({ name, done: () => notePatch(box, name) })
  else throw new Refusal(6010, 'That is an app for a tablet', '这是平板应用')
  // Answers at once with the version; the job has only begun.
  return stored.version
}

export function packageRoutes(box: Box): Routes {
  const { disk, jobs, settings, updates } = box
  // Serves as a guard too: the cloud list calls it only for the refusal, as an array is always
  // truthy.
  function offered() {
    if (updates.hasServer) return OFFERED
    throw new Refusal(6011, 'The update server does not answer', '无法连接更新服务器')
  }

  return {
    'GET /api/update/get-cache-software': (query) => list(box, query),
    'GET /api/update/getCloudSoftware': (query) => offered() && list(box, query),
    'GET /api/update/getVersionList': () =>
      disk.now.versions
        .toSorted(compareVersion)
        .map((version) => ({ version, check: version === disk.now.running ? 1 : 0 })),
    'GET /api/settings/preferences/get-pre-release': () => settings.now.hasPreRelease,
    'POST /api/settings/preferences/set-pre-release'({ preReleaseStatus }) {
      settings.set({ hasPreRelease: preReleaseStatus })
      return true
    },

    'POST /api/update/check-system-memory'({ type, name }) {
      const download = OFFERED.find((one) => one.name === name)?.size
      const installation = typeOf(name) === 'Software' ? VERSION_SIZE : disk.find(name)?.size
      // A software package takes the fixed 1200 MiB once installed, whatever its own size; other
      // types count with their stored size, and an unknown name with 0. Free space is rounded down
      // and the need up, so rounding never makes a package seem to fit.
      const needed = (type === 1 ? download : installation) ?? 0
      return { availSpace: Math.floor(disk.free / 1024), softwareSpace: Math.ceil(needed / 1024) }
    },
    'POST /api/update/download'({ name }) {
      const wanted = offered().find((one) => one.name === name)
      if (!wanted) throw new Refusal(6011, 'The server has no such package', '服务器上没有此安装包')
      disk.needs(wanted.size)
      return jobs.begin({ name, isDownload: true, done: () => disk.add(wanted) })
    },
    'POST /api/update/downloadProgress'({ name }) {
      // Without `isDownload` this would ask for an installation of the same name and find nothing.
      const { status, number } = jobs.progress(name, { isDownload: true })
      return { status, number }
    },
    'POST /api/update/exitDownload'({ name }) {
      // `cancel` goes by the name alone. Once the package is stored, a job of that name may be its
      // installation, which has to go on.
      if (!disk.find(name)) jobs.cancel(name)
      return true
    },
    'POST /api/update/delete'({ name }) {
      const isThere = !!disk.find(name)
      disk.remove(name)
      return isThere
    },

    'POST /api/update/delete-version'() {
      // Only a mark: the running version is removed at the next start, and only if another version
      // takes over then.
      disk.set({ dropsRunning: true })
      return true
    },
    'POST /api/update/install': ({ name }) => install(box, name),
    'POST /api/update/installProgress': ({ name }) => jobs.progress(name),
    'POST /api/update/uninstall'({ name }) {
      // The offer serves as a fallback, so a version can be uninstalled after its package was
      // deleted. The package itself stays, and an unknown name changes nothing.
      const { version } = disk.find(name) ?? OFFERED.find((one) => one.name === name) ?? {}
      if (version && typeOf(name) === 'Software') disk.uninstall(version)
      return true
    },
    'POST /api/update/changeVersion'({ version }) {
      if (!disk.now.versions.includes(version)) return 0
      // Takes effect at the next start. Until then both this version and the running one are
      // protected from `uninstall`.
      disk.set({ next: version })
      return 1
    },
    'GET /api/update/patch-update-logs': () => settings.now.patchLog.join('\n'),
  }
}
