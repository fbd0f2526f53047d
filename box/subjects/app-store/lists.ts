/*
 * Builds the answers that list plug-ins and their versions, by joining the fixed catalogue with
 * what the store holds now. Each record starts from the offer or the package, is then overlaid
 * with the state of the installed plug-in, and only after that is filtered and cut into pages. The
 * functions only read the store, so each call reflects the present moment, including running
 * installations.
 */
import { compareVersion } from '@/shared/versions/versions'
import { InstallState, Mishap, VersionTable } from '@/shared/wire/app-store'
import type { AppFilter, AppStoreRecord, AppStoreVersion } from '@/shared/wire/app-store'
import type { Page, Paging, VersionFilter } from '@/shared/wire/app-store'
import { PORTS } from '@/shared/wire/ports'
import type { Box } from '../../box'
import { addressOf, CATALOGUE, CONTROLLER, iconPath, offerOf } from './catalogue'
import type { Offer, Words } from './catalogue'
import { hasVersion, type PlugIn } from './plug-ins'
import type { AppStore } from './store'

/**
 * Takes any value, so undefined, as from a missing offer or version, counts as 0.
 */
const flag = (isSo: unknown) => (isSo ? 1 : 0)
/**
 * "zh" and "zh-CN" give the Chinese text, any other language the English one. Missing words stay
 * undefined.
 */
const inLanguage = (lang: string, words?: Words) => words?.[lang.startsWith('zh') ? 1 : 0]

/** Of one version, or without one of the whole plug-in. */
export function installStateOf(store: AppStore, name: string, version?: string) {
  // A running installation comes first, so a plug-in that is being updated reads as `INSTALLING`
  // although an older version is in use. With a version, it is enough that the box has it; without
  // one, some version must be in use.
  const plugIn = store.named(name)
  if (store.installationOf(name, version)) return InstallState.INSTALLING
  const isThere = version ? hasVersion(plugIn, version) : plugIn?.inUse
  return isThere ? InstallState.INSTALLED : InstallState.NONE
}

/**
 * Pages count from 1: page 2 of size 10 takes rows 10 to 19. A page past the end is empty, while
 * `total` still counts all rows.
 */
const pageOf = <Row>(rows: Row[], { pageNum, pageSize }: Paging): Page<Row> => ({
  data: rows.slice((pageNum - 1) * pageSize, pageNum * pageSize),
  total: rows.length,
})

function offered(offer: Offer, lang: string, iconsAt: string): AppStoreRecord {
  const { id, name, versions, features, size, page } = offer
  // The last is the newest, as versions are written oldest first. Each offer needs at least one,
  // or the address below would be made of undefined.
  const latest = versions.at(-1)!
  return {
    id,
    name,
    features,
    size,
    displayName: inLanguage(lang, offer.title),
    description: inLanguage(lang, offer.description),
    changelog: inLanguage(lang, offer.changelog),
    tags: offer.tags.map((tag) => inLanguage(lang, tag)!),
    icon: offer.icon ? iconsAt + iconPath(name) : '',
    version: latest,
    newVersion: latest,
    url: addressOf(name, latest),
    newUrl: addressOf(name, latest),
    authorName: offer.author,
    updateTime: Date.parse(offer.released),
    pluginType: offer.kind,
    jumptoDTO: page ? { web: { name: page, navMenuList: 'navMenuGeneral' } } : undefined,
  }
}

/**
 * Its fields replace those of the offer, so `version` becomes the one in use while `newVersion`
 * stays the latest. With 1.1.0 of `path-notebook` in use, 2.0.0 makes `isUpdate` 1, but 0 once
 * 2.0.0 is on the box too. A plug-in from a package has no offer, hence no update.
 */
function installed(plugIn: PlugIn, version: string): AppStoreRecord {
  const offer = offerOf(plugIn.name)
  const latest = offer?.versions.at(-1)
  const runState = offer?.features.includes('start') ? flag(plugIn.isStarted) : undefined
  return {
    version,
    url: offer && addressOf(offer.name, version),
    status: flag(plugIn.isEnabled),
    isUpdate: flag(latest && compareVersion(latest, version) > 0 && !hasVersion(plugIn, latest)),
    isRestart: flag(plugIn.waiting),
    runStatus: runState,
    openStatus: runState,
  }
}

/** The catalogue, and after it what came from packages. */
export function listApps({ appStore: store, options }: Box, query: AppFilter & Paging) {
  // The list of installed plug-ins gets bare icon paths, the whole store full addresses on the
  // icon port.
  const onlyInstalled = query.isInstalled === 1
  const iconsAt = onlyInstalled ? '' : `http://${options.address}:${PORTS.plugInIcons}`
  // A package that isn't in use is still listed while it installs or after it failed, so that its
  // progress or mishap can be seen.
  const fromPackages = store.data.plugIns
    .filter(
      ({ name, inUse, hasFailed }) =>
        !offerOf(name) && (inUse || hasFailed || store.installationOf(name)),
    )
    .map(({ id, name }) => ({
      id,
      name,
      displayName: name,
      version: store.installationOf(name)?.version,
      pluginType: CONTROLLER,
    }))

  const records = [
    ...CATALOGUE.map((offer) => offered(offer, query.lang, iconsAt)),
    ...fromPackages,
  ]
    .filter(({ name }) => !onlyInstalled || store.named(name)?.inUse)
    .map((record): AppStoreRecord => {
      // Undefined for an offer that the store holds nothing about; the spread below then adds no
      // fields.
      const plugIn = store.named(record.name)
      return {
        ...record,
        ...(plugIn?.inUse && installed(plugIn, plugIn.inUse)),
        isInstalled: installStateOf(store, record.name!),
        percentage: store.installationOf(record.name!)?.percentage,
        IsReinstall: plugIn?.hasFailed ? Mishap.INSTALLATION_FAILED : 0,
      }
    })
  // Filtering has to wait until here, since `status` and `isUpdate` come from the overlay. Paging
  // comes last, so `total` counts the matches.
  return pageOf(
    records.filter((record) => matches(record, query)),
    query,
  )
}

/**
 * The name is sought in both the name and the title in the language asked for, in any case. A
 * filter field left undefined restricts nothing. Offers that aren't in use have no `status`, so a
 * filter of 0 finds only installed plug-ins that are disabled.
 */
function matches(record: AppStoreRecord, filter: AppFilter) {
  const searched = `${record.name} ${record.displayName}`.toLowerCase()
  return (
    searched.includes(filter.name?.toLowerCase() ?? '') &&
    (['status', 'isUpdate', 'pluginType'] as const).every(
      (field) => filter[field] === undefined || filter[field] === record[field],
    )
  )
}

/** The newest first. */
export function listVersions({ appStore: store }: Box, query: VersionFilter & Paging) {
  const { appName: name = '', tableType, isRelease } = query
  const [plugIn, offer] = [store.named(name), offerOf(name)]
  // Versions still being installed are added, so that they show up with their percentage.
  const own = [
    ...(plugIn?.versions ?? []),
    ...[...store.installations].filter((one) => one.name === name),
  ]
  // `flat` turns a missing pre-release into no row at all: "2.1.0" gives one version, undefined
  // gives an empty list.
  const inStore = isRelease === 1 ? [offer?.preRelease ?? []].flat() : (offer?.versions ?? [])
  const versions = tableType === VersionTable.INSTALLED ? own.map((one) => one.version) : inStore

  // `toSorted` works on a copy. Sorting in place would reorder the catalogue's own array, whose
  // last entry is taken as the latest.
  const rows = versions
    .toSorted((a, b) => compareVersion(b, a))
    .map((version): AppStoreVersion => ({
      id: plugIn?.versions.find((one) => one.version === version)?.id ?? 0,
      name,
      displayName: inLanguage(query.lang, offer?.title) ?? name,
      version,
      url: offer ? addressOf(name, version) : '',
      isInstalled: installStateOf(store, name, version),
      isEnabled: flag(version === plugIn?.inUse),
      percentage: store.installationOf(name, version)?.percentage,
    }))
  return pageOf(rows, query)
}
