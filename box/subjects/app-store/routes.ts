/*
 * Maps the HTTP calls of the app store onto the box's store object. Queries go to the list
 * functions or read the records directly, while orders are first checked against the catalogue,
 * the package folders or the uploaded form and only then passed on. Installations and upgrades are
 * merely begun here: the answer doesn't wait for them, and their outcome goes over the store's
 * sockets. What is turned down before that is thrown as a refusal.
 */
import { AppLog, readPackageName, type AppStoreApi } from '@/shared/wire/app-store'
import { isSameId } from '@/shared/wire/identifier'
import type { Box } from '../../box'
import type { Routes } from '../../subject'
import { reportFailure } from '../../timers'
import { addressOf, CATALOGUE, KINDS, offerOf, PACKAGE_FOLDERS } from './catalogue'
import { installStateOf, listApps, listVersions } from './lists'
import { refusal } from './plug-ins'

export const LARGEST_PACKAGE = 32 * 2 ** 20 // bytes

/** All that is taken of an upload: its bytes are dropped. */
function packageIn(form: FormData) {
  // A body that is no form, a missing field and a field of plain text all end as undefined here,
  // and so as BAD_PACKAGE below.
  const file = form instanceof FormData ? form.get('file') : undefined
  const named = file instanceof File ? readPackageName(file.name) : undefined
  // The name has 1 to 64 characters and begins with a letter of any script or a digit; spaces,
  // underscores and hyphens may follow.
  if (!named || !/^[\p{L}\d][\p{L}\d _-]{0,63}$/u.test(named.name)) throw refusal('BAD_PACKAGE')
  if ((file as File).size > LARGEST_PACKAGE) throw refusal('TOO_LARGE')
  return named
}

/**
 * Gives undefined for an unknown folder, which is not the same as an empty one: the caller turns
 * it into NO_SUCH_FILE.
 */
const packagesIn = (folder: string) =>
  PACKAGE_FOLDERS.get(folder)?.map(([appName, fileSize]) => ({
    appName,
    fileSize,
    path: `${folder}/${appName}`,
    ...readPackageName(appName)!,
  }))

export function storeRoutes(box: Box): Routes<AppStoreApi> {
  const store = box.appStore
  return {
    'GET /app/getEnum': () => KINDS,
    'POST /app/getAppList': (query) => listApps(box, query),
    'POST /appVersion/getVersionList': (query) => listVersions(box, query),

    'POST /app/installApp'({ appId }) {
      const offer = CATALOGUE.find(({ id }) => isSameId(id, appId))
      if (!offer) throw refusal('BAD_PARAMETER')
      // The last version in the offer's list is the one installed, so the order of that list
      // matters.
      store.install(offer.name, offer.versions.at(-1)!)
    },
    'POST /appVersion/downloadApp'({ url, appName, version, isUse }) {
      const offer = offerOf(appName)
      // The pre-release can be had only by this call, as installApp looks at the regular versions
      // alone.
      const isOffered = offer && version && [...offer.versions, offer.preRelease].includes(version)
      // The address must be exactly the one that the catalogue forms for this name and version. It
      // is compared, not fetched.
      if (!isOffered || url !== addressOf(offer.name, version)) throw refusal('BAD_ADDRESS')
      store.install(offer.name, version, isUse === 1)
    },
    'POST /appVersion/switchAppVersion': ({ versionId }) => store.switchTo(versionId),
    'POST /appVersion/uninstallApp': ({ versionId }) => store.uninstall(versionId),

    'PUT /app/updateStatus': ({ appId, status }) =>
      store.enable(store.able(appId, 'enable'), status === 1),
    'POST /app/openApp': ({ appId }) => store.run(store.able(appId, 'start'), true),
    'POST /app/closeApp': ({ appId }) => store.run(store.able(appId, 'start'), false),
    'GET /app/restartZolm'({ appId }) {
      // Called for its refusals alone: an id that isn't installed, or a plug-in without this
      // feature, must not restart anything.
      store.able(appId, 'restart')
      store.restartController()
    },
    'GET /app/getInstallLog'({ appName, type, level }) {
      // An unknown name gives empty logs instead of a refusal.
      const { installLog = [], runtimeLog = [] } = store.named(appName) ?? {}
      // The installation log goes out as one text with line breaks, the runtime log below as a
      // list of lines.
      if (Number(type) === AppLog.INSTALLATION) return { data: installLog.join('\n') }
      const entries = runtimeLog.filter((entry) => !level || entry.level === Number(level))
      return { data: entries.map(({ line }) => line) }
    },

    'GET /app/getServerUrl': () => ({ data: [...PACKAGE_FOLDERS.keys()] }),
    'GET /app/getServerApp'({ path }) {
      const files = packagesIn(path)
      if (!files) throw refusal('NO_SUCH_FILE')
      return {
        data: files.map(({ name, version, ...file }) => ({
          ...file,
          isInstalled: installStateOf(store, name, version),
        })),
      }
    },
    'POST /app/saveServerApp'({ path }) {
      // The path is looked up among the listed files, so one that no folder lists is refused.
      const files = [...PACKAGE_FOLDERS.keys()].flatMap((folder) => packagesIn(folder)!)
      const file = files.find((one) => one.path === path)
      if (!file) throw refusal('NO_SUCH_FILE')
      store.install(file.name, file.version)
    },
    'POST /app/uploadApp'(form) {
      const { name, version } = packageIn(form)
      store.install(name, version)
    },

    'GET /sysConfig/getSysConfig'() {
      const { version, updateTime } = store.data
      return { data: { version, updateTime } }
    },
    'GET /sysConfig/getUploadStatus': () => ({ data: !store.isUpgrading }),
    'POST /sysConfig/uploadRobot'(form) {
      // The form is checked before the upgrade begins, so a bad package still refuses this call. A
      // failure after that can only be reported, since the answer is gone by then.
      store.upgrade(packageIn(form).version).catch(reportFailure)
    },
  }
}
