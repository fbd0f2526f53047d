import { defineAsyncComponent, shallowRef } from 'vue'
import { JsBridge } from '@/host/bridge'
import { JsBridgeMethods } from '@/host/methods'
import { tell } from '@/kit/ask'
import { openDialog } from '@/kit/dialogs/open'
import { toast } from '@/kit/toast'
import { untilPacked, saveArchive } from '@/link/transfer/archives'
import { unlessAborted, currentArm } from '@/link/connection/connection'
import { $service } from '@/link/api/service'
import { findDrive, usb } from '@/link/transfer/usb'
import { followWork } from '@/link/api/work'
import { logApi } from '@/shared/paths'
import { tellExport } from '@/shell/services/usb-export'
import { state } from '@/store'
import { has } from '@/store/has'
import { t } from '@/texts'

const DownloadDialog = defineAsyncComponent(() => import('./DownloadDialog.vue'))

export type Target = 'local' | 'udisk'

const PACKING = 540_000 // ms that the box may need to begin
const EXPORT_STATES: Record<number, number> = { 2: 100, 3: -1 } // as percentages

/** What lies over the log while a package of all logs is made; nothing otherwise. */
export const packingNotice = shallowRef('')
let lastTarget: Target = 'local'
let life = new AbortController()

/** Nobody waits for the package any more. */
export const endPackage = () => life.abort()

/** Brings all logs of the box to this device, or to a USB drive in the box. */
export async function downloadLogs() {
  if (packingNotice.value) return
  const target = has.logExport
    ? await openDialog<Target>(DownloadDialog, { start: lastTarget })
    : 'local'
  lastTarget = target ?? 'local'
  if (!target) return

  life = new AbortController()
  packingNotice.value = t('Organizing logs, please wait...')
  await bring(target, AbortSignal.any([life.signal, currentArm().signal]))
  packingNotice.value = ''
}

async function bring(target: Target, signal: AbortSignal) {
  const { chosen } = usb // another one is chosen if it is pulled out meanwhile
  await addHostLogs(signal)
  const name = await pack(signal).catch(() => '')
  if (signal.aborted) return
  if (!name) return fail(t('File compression failed'))
  if (target === 'local') return void saveArchive(name)

  packingNotice.value = t('The file %1 is being exported to a USB drive', name)
  const drive = findDrive(usb.drives, chosen)
  const isCopied = !!drive?.path && (await copy(name, drive.path, signal).catch(() => false))
  if (signal.aborted) return
  if (isCopied) void tellExport(name, drive)
  else fail(t('Export log package file %1 to USB drive failed', name), t('File export failed'))
}

/** The host puts its own logs into the box. The package is of use without them, too. */
async function addHostLogs(signal: AbortSignal) {
  if (!JsBridge.isPresent || !has.hostLogs) return
  const upload = JsBridgeMethods.uploadLogToWorkspace({ packRuleCode: 4 })
  await unlessAborted({ signal }, upload).catch(() => {})
}

/** Gives the name of the package, or nothing. */
async function pack(signal: AbortSignal) {
  const name = await $service(logApi.getLogDownloadUrl, 'get', undefined, {
    timeout: PACKING,
    signal,
  })
  const show = (percent: number) =>
    (packingNotice.value = t('The file is compressed by %1%', percent))
  return (await untilPacked(name, show, signal)) ? name : ''
}

async function copy(name: string, path: string, signal: AbortSignal) {
  await $service(logApi.exportUdisk, 'post', { name, path })
  const ask = () => $service(logApi.exportStatus, 'get', { name }, { signal })
  return followWork(async () => EXPORT_STATES[await ask()] ?? 0, signal)
}

const fail = (text: string, withoutLink = text) =>
  void (state.ipConnect.backendWsRes ? tell(text) : toast(withoutLink, 'error'))
