/*
 * Installs a package on the box in one of two ways, which the box's own status answer decides.
 * `installFirmware` first goes through the refusals and the space check; then status 0 installs
 * directly, while any other answer lets the operator choose nodes in a dialog. Both ways run as a
 * job from `showJob` and reload the lists once its dialog has closed. The caller's signal reaches
 * the steps before the job, not the job itself.
 */
import { computed } from 'vue'
import { tell } from '@/kit/ask'
import { openDialog } from '@/kit/dialogs/open'
import { $service } from '@/link/api/service'
import { firmwareApi, updateApi } from '@/shared/paths'
import { FirmwareDisabledModeType } from '@/shared/robot/constants'
import type { UpdatePackage } from '@/shared/wire/update'
import { state } from '@/store'
import { has } from '@/store/has'
import { t } from '@/texts'
import { showJob } from '../job'
import { reloadLists } from '../lists'
import { translateMsg } from '../messages'
import { checkSystemMemory, waitFor } from '../storage'
import FirmwareDialog, { type FirmwareChoice } from './FirmwareDialog.vue'
import { incompatibility } from './nodes'

const isStartingUp = () => FirmwareDisabledModeType.includes(state.data.robotStatusNow)

export const isArmUnready = computed(
  () =>
    isStartingUp() ||
    ['SystemEmergencyStop', 'RobotEmergencyStop'].includes(state.data.safetyModeTypeNow),
)

/** Tells the operator if the arm can't take this package now. */
function isRefused({ name, fileType }: UpdatePackage) {
  // Only 'Firmware' packages are matched against the arm's protocol; other types give false here
  // and can be refused only while the robot starts up.
  const reason = fileType === 'Firmware' && incompatibility(name, state.data)
  if (isStartingUp())
    void tell(
      t(
        'The robot is starting up, and the firmware upgrade is currently not possible. Please try again later.',
      ),
    )
  else if (reason)
    void tell(t(reason), {
      type: 'error',
      title: t('Firmware File Incompatible'),
      button: t('Confirm'),
    })
  return isStartingUp() || !!reason
}

async function hasSpace(signal: AbortSignal) {
  // Without this feature the check counts as passed and no request is made.
  if (!has.firmwareSpaceCheck) return true
  const request = $service(firmwareApi.checkDiskSpace, 'get', undefined, { signal })
  // Only the answer 1 means enough space; any other leads to the message and stops the
  // installation.
  if ((await waitFor(request)) === 1) return true
  await tell(
    t(
      'The current device has insufficient storage space. Please perform cleaning before performing firmware upgrade operation.',
    ),
    { title: t('Insufficient storage space') },
  )
  return false
}

export async function installFirmware(row: UpdatePackage, signal: AbortSignal) {
  const { name } = row
  // The refusal comes first because it needs no request, so a refused package never reaches the
  // space check.
  if (isRefused(row) || !(await hasSpace(signal))) return
  const way = await waitFor($service(firmwareApi.firmwareStatus, 'post', { name }, { signal }))
  if (way === 0) return installDirectly(name)

  const choice = await openDialog<FirmwareChoice>(FirmwareDialog, { row }, { signal })
  // The arm may have begun to start while the operator chose.
  if (choice && (await checkSystemMemory('install', name, signal)) && !isRefused(row))
    await updateNodes(name, choice)
}

function installDirectly(name: string) {
  return showJob({
    kind: 'firmware',
    start: () => $service(updateApi.install, 'post', { name }),
    look: (options) => $service(updateApi.installProgress, 'post', { name }, options),
    translate: translateMsg,
  }).closed.then(reloadLists)
}

async function updateNodes(name: string, { fileList, isAdvanced }: FirmwareChoice) {
  const job = showJob({
    kind: 'firmware',
    start: () => $service(firmwareApi.updateFirmware, 'post', { name, fileList }),
    look: (options) => $service(firmwareApi.firmwareProcess, 'post', { name }, options),
    translate: has.firmwareTexts ? undefined : translateMsg,
  })
  // Set up before the result is awaited, so the lists are reloaded after a failure too, despite
  // the early return below.
  void job.closed.then(reloadLists)
  // Without the advanced choice the job's dialog stays open on its result; with it, the success
  // message follows and then the dialog is closed.
  if (!(await job.isDone) || !isAdvanced) return
  await tell(t('Upgrade completed'), { type: 'success' })
  job.close()
}
