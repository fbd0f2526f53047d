/*
 * Carries out what the operator wants done with a package: download, install, switch to, uninstall
 * or delete it. Long work runs as a job, which starts with one request and follows the progress
 * with another; short requests go through `waitFor`, which masks the panel. A finished download
 * leads to the offer to install, and a finished installation to the switch of version if that was
 * chosen. The caller's `signal` is handed down this chain, and the lists are reloaded once
 * something may have changed.
 */
import { JsBridgeMethods } from '@/host/methods'
import { ask, tell } from '@/kit/ask'
import { openDialog } from '@/kit/dialogs/open'
import { toast } from '@/kit/toast'
import { $service } from '@/link/api/service'
import { currentArm } from '@/link/connection/connection'
import { saveFile } from '@/link/transfer/save-file'
import { endingOf } from '@/shared/formats/file-names'
import { versionInName } from '@/shared/formats/packages'
import { updateApi } from '@/shared/paths'
import type { Download } from '@/shared/wire/update'
import { confirmRestart, restartOf } from '@/shell/panels/restart'
import { state } from '@/store'
import { has } from '@/store/has'
import { t } from '@/texts'
import { installFirmware } from './firmware/install'
import InstallPrompt, { type InstallChoice } from './InstallPrompt.vue'
import { showJob } from './job'
import { reloadLists, type PackageRow } from './lists'
import { handleMsg } from './messages'
import { checkSystemMemory, waitFor } from './storage'

// `signal` ends with the panel, as when automatic mode locks it: from then on nothing more is asked or begun.

export const downloadOf = ({ name, url }: PackageRow, hasPreRelease: boolean): Download =>
  has.preReleases ? { name, hasPreRelease, downloadUrl: url } : { name }

/**
 * A falsy reply brings the error message; a rejected request goes on to the caller.
 */
export async function deletePackage(download: Download) {
  if (await waitFor($service(updateApi.deleteSoftware, 'post', download))) reloadLists()
  else await tell(t('Try deleted file failed'), { type: 'error' })
}

/** The app goes to this device, not to the box. */
export async function downloadApp({ name, url }: PackageRow) {
  // Any address that isn't http or https ends here, before a transfer is begun.
  if (!/^https?:\/\//i.test(url))
    return toast(`${name} ${t('Failed to download the file.')}`, 'error')
  if (await saveFile({ url, name }, { isStamped: state.data.projectEnv === 'Android' }))
    reloadLists()
}

/**
 * Masks the panel until the bridge answers, and leaves the lists as they are.
 */
export const installApk = ({ localApkName = '' }: PackageRow) =>
  waitFor(JsBridgeMethods.installDownloadedApk({ apkName: localApkName }))

export async function downloadSoftware(download: Download, signal: AbortSignal) {
  const { name } = download
  // Taken before the first wait, since another box may be connected by the time the download ends.
  const connection = currentArm()
  // A ".hap" file skips the storage check.
  if (endingOf(name) !== '.hap' && !(await checkSystemMemory('download', name, signal))) return
  const job = showJob({
    kind: 'download',
    start: () => $service(updateApi.downloadSoftware, 'post', download),
    look: (options) => $service(updateApi.downloadProgress, 'post', download, options),
  })
  // The job is closed here on success, so that the offer to install can follow. Firmware gets no
  // offer: its way leads through `installSoftware`.
  if (await job.isDone) {
    job.close()
    reloadLists()
    if (endingOf(name) !== '.firm') await offerInstallation(name, signal)
  } else {
    // Without success the job stays open until it is closed, and then the backend is told to leave
    // the download.
    await job.closed
    // Not to a box that was connected meanwhile.
    const { signal } = connection
    // The lists are reloaded even if this request fails, and the failure still reaches the caller.
    await $service(updateApi.exitdownload, 'post', { name }, { signal }).finally(reloadLists)
  }
}

/**
 * A rejected request skips the reload, as `waitFor` passes the rejection on.
 */
export async function uninstall({ name }: PackageRow) {
  await waitFor($service(updateApi.unInstall, 'post', { name }))
  reloadLists()
}

/**
 * Firmware has its own installer. For the rest, storage is checked here and once more after the
 * operator's choice.
 */
export async function installSoftware(row: PackageRow, signal: AbortSignal) {
  if (!(await checkSystemMemory('install', row.name, signal))) return
  if (endingOf(row.name) === '.firm') await installFirmware(row, signal)
  else await offerInstallation(row.name, signal)
}

/**
 * A patch has no version to switch to, so the choice is fixed: `switches: false` rules out both
 * the removal and the switch in `offerInstallation`.
 */
async function askForPatch(signal: AbortSignal): Promise<InstallChoice | undefined> {
  const answer = await ask({
    title: t('Prompt'),
    text: t('Would you like to execute it now?'),
    buttons: { cancel: t('Cancel'), ok: t('OK') },
    signal,
  })
  return answer === 'ok' ? { switches: false, keepsCurrent: true } : undefined
}

async function offerInstallation(name: string, signal: AbortSignal) {
  const choice = await (endingOf(name) === '.sh'
    ? askForPatch(signal)
    : openDialog<InstallChoice>(InstallPrompt, {}, { signal }))
  // Checked after the dialog, which may have been open for long. It also gives false once `signal`
  // is aborted.
  if (!choice || !(await checkSystemMemory('install', name, signal))) return
  if (has.versionRemoval && choice.switches && !choice.keepsCurrent)
    void $service(updateApi.delCurrentVersion, 'post')

  // The name supplies the version until the reply to the install request gives one; an empty reply
  // leaves it as it is.
  let version = versionInName(name)
  const job = showJob({
    kind: 'install',
    start: async () => (version = (await $service(updateApi.install, 'post', { name })) || version),
    look: (options) => $service(updateApi.installProgress, 'post', { name }, options),
    translate: handleMsg,
  })
  // Hooked up before the wait below, so the lists are reloaded on closing whether or not the
  // installation succeeds.
  void job.closed.then(reloadLists)
  if ((await job.isDone) && choice.switches) await switchVersion(version, signal, job.close)
}

/** `onConfirm` clears the way for the restart. */
export const switchVersion = (version: string, signal: AbortSignal, onConfirm?: () => void) =>
  confirmRestart(restartOf('software'), {
    signal,
    // Closes the job first, then asks for the change. Any reply but 1 shows the error and gives
    // false.
    async before() {
      onConfirm?.()
      if ((await $service(updateApi.changeVersion, 'post', { version })) === 1) return true
      void tell(t('Version switching failed'))
      return false
    },
  })
