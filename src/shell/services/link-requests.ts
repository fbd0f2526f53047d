/*
 * Carries out what the connection code asks of the shell over the bus: opening screens, teaching a
 * position, and a set of named tasks. The tasks are looked up by name in a table, and their
 * failures are swallowed at the one place that calls them. Two of them query the backend, on disk
 * space and on an interrupted firmware update, and show a dialog if there is something to tell.
 */
import { ask, tell } from '@/kit/ask'
import { endOwner } from '@/kit/owner'
import { $service } from '@/link/api/service'
import { beginAction } from '@/link/actions'
import { currentArm } from '@/link/connection/connection'
import { listDrives } from '@/link/transfer/usb'
import { firmwareApi, updateApi } from '@/shared/paths'
import { poll } from '@/shared/waiting/pause'
import { state } from '@/store'
import { emit, on } from '@/store/bus'
import { htmlSource, isAutomatic, isModeUnknown } from '@/store/getters'
import { t } from '@/texts'
import { goTo, isAt } from '../navigation/go'
import { teach } from '../navigation/move'
import { singleDialog } from './single-dialog'

const LOW = 10 // % of the disk

type Task = BusEvents['callBootstrapFun']
/**
 * The mapped type demands an entry for each task name and gives its function the matching payload,
 * so a new name in the bus event fails to compile until it is handled here.
 */
const tasks: { [Name in Task['name']]: (task: Extract<Task, { name: Name }>) => unknown } = {
  getDiskAvailSpace: warnOfFullDisk,
  getUSBdriveList: () => listDrives(),
  getPrevFirmwareUpdateStatus: warnOfBrokenUpdate,
  clearEleMsgBox: () => endOwner('arm'),
  ctrlRestartDialogOpen: ({ startTime }) => tellRestart(startTime),
}

/** What the links ask of the shell. */
export function serveLinks() {
  on('openScreen', (name) => void goTo(name))
  on('openMove', (request) => void beginAction((action) => teach(action, request)))
  on('callBootstrapFun', async (task) => {
    // The cast is needed because TypeScript can't relate the looked-up function to the task that
    // carries its name.
    await Promise.resolve(tasks[task.name](task as never)).catch(() => {}) // the operator was told why
  })
  on('robotNotAvailable', () => {
    // Applies to the webview edition alone; at the dashboard there is nothing to leave.
    if (htmlSource.value !== 'webview' || isAt('Dashboard')) return
    emit('clearLogViewEleDlg')
    void goTo('Dashboard', { noVuroControl: true })
  })
}

const lowDisk = singleDialog()

async function warnOfFullDisk() {
  const { availProportion } = await $service(updateApi.diskAvailSpace, 'get')
  // At 9 the warning comes, at 10 it doesn't. The negated comparison also stops when the value is
  // undefined or not a number.
  if (!(availProportion < LOW)) return
  // The page has just connected: until the mode is known it counts as automatic, in which nobody cleans up.
  await poll(
    async () => isModeUnknown.value,
    100,
    (isUnknown) => !isUnknown,
    currentArm().signal,
  )
  // Read after the wait, since a mode that is still unknown counts as automatic and would hide the
  // button for cleaning up.
  const canClean = !isAutomatic.value && !state.data.isLinkMode
  const answer = await lowDisk.show((signal) =>
    ask<string>({
      type: 'warning',
      title: t('Storage information'),
      text: t('There is only %1% storage space left, please perform cleanup.', availProportion),
      buttons: canClean ? { later: t('Later'), clean: t('setting.Clean') } : { ok: t('OK') },
      signal,
    }),
  )
  if (answer === 'clean') await goTo('Setting', { toCleanUp: true })
}

async function warnOfBrokenUpdate() {
  // Only a plain false counts as an interrupted update; a missing value raises no warning.
  if ((await $service(firmwareApi.firmwareUpdateStatus, 'get')) !== false) return
  await tell(
    t('Last firmware update interrupted. Please check device status, then reupdate firmware.'),
    { title: t('Firmware Update Failed'), button: t('Confirm') },
  )
}

/**
 * The start time is put above the text as it came from the link.
 */
const tellRestart = (startTime: string) =>
  ask({
    type: 'warning',
    title: t('Warning'),
    text: `${startTime}\n${t('Controller program has been restarted and data has been reloaded. Please contact technical support if this message frequently appears.')}`,
    buttons: { ok: t('OK') },
    countdown: { ok: 10 },
  })
