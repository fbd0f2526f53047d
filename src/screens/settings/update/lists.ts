/*
 * Supplies the update panel with its packages, versions and filter, and lets work that has
 * outlived a panel refresh them. The link between the two is the counter `changes`, shared by the
 * whole module: `reloadLists` raises it and each `useUpdateLists` watches it. Packages come from
 * the box, or from its cache where it has one, and are then matched with the apps that the host
 * has downloaded.
 */
import { computed, shallowRef, watch } from 'vue'
import { JsBridgeMethods } from '@/host/methods'
import { loadable, useLoaded } from '@/kit/loaded'
import { useScope } from '@/kit/scope'
import { $service } from '@/link/api/service'
import { onLinkBack } from '@/link/connection/link-back'
import { updateApi } from '@/shared/paths'
import type { UpdatePackage } from '@/shared/wire/update'
import { state } from '@/store'
import { has } from '@/store/has'
import { useChoices } from '../choices'
import { usePreference } from '../use-preference'
import { compareVersions } from './order'

export interface PackageRow extends UpdatePackage {
  /** What the host calls an app that it has downloaded. */
  localApkName?: string
}

/**
 * Its value means nothing; only the change sets off the watchers.
 */
const changes = shallowRef(0)

/** Reaches the panel that is open by then: a job outlasts the one that began it. */
export const reloadLists = () => void changes.value++

/** Only some tablets can install an app. */
export const hidesClients = computed(() =>
  ['harmony', 'html5'].includes((state.data.padDeviceInfo.osType || 'html5').toLowerCase()),
)

async function downloadedApps() {
  if (state.data.projectEnv !== 'Android') return []
  const answer = await JsBridgeMethods.getDownloadedApkList({ apkNames: [] }).catch(() => {})
  return answer?.apkList?.map(({ apkName }) => apkName) ?? []
}

/** The host's name for an app has the time of its download in it. */
function withApp(row: UpdatePackage, apps: string[]): PackageRow {
  // Cuts from the first underscore up to the extension before comparing: 'pad_12_30.apk' becomes
  // 'pad.apk'.
  const localApkName = apps.find((app) => app.replace(/_.*(?=\.apk)/, '') === row.name)
  const isThere = row.fileType === 'Client' && localApkName
  return isThere ? { ...row, downloadStatus: true, localApkName } : row
}

export function useUpdateLists() {
  const { packages: filter } = useChoices()
  const preRelease = usePreference(
    async (signal) =>
      has.preReleasePreference &&
      !!(await $service(updateApi.getPreReleaseStatus, 'get', undefined, { signal })),
    async (preReleaseStatus) => {
      if (has.preReleasePreference)
        await $service(updateApi.setPreReleaseStatus, 'post', { preReleaseStatus })
    },
  )

  const packages = loadable(async (signal, asksServer: boolean = false) => {
    // Otherwise the query would ask for 'Client' and exclude it at once.
    if (hidesClients.value && filter.fileType === 'Client') filter.fileType = ''
    const query = {
      ...filter,
      hasPreRelease: has.preReleases ? !!preRelease.value : undefined,
      excludeFileTypes: hidesClients.value ? 'Client' : undefined,
    }
    // The watcher below reloads without arguments, so it uses the cache where there is one;
    // `asksServer` goes past it.
    const isCached = has.cachedPackages && !asksServer
    const path = isCached ? updateApi.getCacheSoftware : updateApi.getSoftWare
    // `downloadedApps` turns a failed host call into an empty list, so only the box's request can
    // make this fail.
    const [rows, apps] = await Promise.all([
      $service(path, 'get', query, { signal }),
      downloadedApps(),
    ])
    return rows.map((row) => withApp(row, apps))
  })
  useScope().own(() => packages.cancel)

  const versions = useLoaded(async (signal) => {
    const all = await $service(updateApi.getVersionList, 'get', undefined, { signal })
    return has.cachedPackages ? all : all.sort((a, b) => compareVersions(a.version, b.version))
  })

  // `immediate` does the first load. The `!!` keeps a preference that goes from undefined to false
  // from causing another one.
  watch(
    [() => filter.status, () => filter.fileType, () => !!preRelease.value, hidesClients, changes],
    () => packages.reload(),
    { immediate: true },
  )
  // Versions don't depend on the filter, so only the counter reloads them.
  watch(changes, () => versions.reload())
  onLinkBack(reloadLists)

  return { filter, preRelease, packages, versions }
}
