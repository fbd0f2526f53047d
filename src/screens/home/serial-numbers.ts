/*
 * Asks the control box which serial numbers it lacks and leads the operator to record them. Each
 * 'checkStartActivateFun' on the bus starts one check. With nothing lacking it goes straight on to
 * `readAge`; otherwise a question can lead by way of the Dashboard to `commission`, and the age is
 * then read only if that gives something truthy.
 */
import { ask } from '@/kit/ask'
import { $service } from '@/link/api/service'
import { serialNumberApi } from '@/shared/paths'
import { goTo, isAt } from '@/shell/navigation/go'
import { on } from '@/store/bus'
import { t } from '@/texts'
import type { TextKey } from '@/texts/rows'
import { commission } from './commissioning/commission'
import { readAge } from './robot/age'

/** An arm that has just got power is asked who it is. What is missing can be recorded at once. */
async function checkNumbers() {
  const { needEntryRobotSerialNum: arm, needEntryCbSerialNum: controlBox } = await $service(
    serialNumberApi.checkNumber,
    'get',
  )
  if (!arm && !controlBox) return readAge()
  if (isAt('ExpertMode')) return // where they are entered too

  const answer = await ask({
    title: t('Set the serial number'),
    type: 'warning',
    text: t(missing(arm, controlBox)),
    buttons: { later: t('Later'), now: t('Set Now') },
    canClose: false,
  })
  if (answer !== 'now') return
  await goTo('Dashboard')
  if (await commission({ arm, controlBox })) await readAge()
}

function missing(arm: boolean, controlBox: boolean): TextKey {
  // `checkNumbers` calls this only when a flag is set, so without the control box it must be the
  // arm: (false, true) reaches the last text.
  if (!controlBox)
    return 'Please set the serial number for the robot arm as soon as possible. Missing serial numbers may cause configuration errors.'
  return arm
    ? 'Please set the serial numbers for the robot arm and control box as soon as possible. Missing serial numbers may cause configuration errors.'
    : 'Please set the serial number for the control box as soon as possible. Missing serial numbers may cause configuration errors.'
}

export const followNumbers = () => on('checkStartActivateFun', () => void checkNumbers())
