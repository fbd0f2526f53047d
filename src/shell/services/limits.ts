/*
 * Asks the backend whether the installation's limits fit the connected arm and, if they don't,
 * offers to correct them. The check runs when the bus reports changed limits. After consent a
 * powered arm is switched off first; then the backend corrects its stored limits, and these are
 * enforced.
 */
import { ask, tell } from '@/kit/ask'
import { powerOffAndWait } from '@/link/power/power'
import { $service } from '@/link/api/service'
import { safetyDataCheckApi } from '@/shared/paths'
import { on } from '@/store/bus'
import { isArmPowered } from '@/store/getters'
import { has } from '@/store/has'
import { t } from '@/texts'
import { singleDialog } from './single-dialog'

const dialog = singleDialog()

/** The limits of the installation may be those of another type of arm. */
export async function checkLimits() {
  // Without this feature the backend is not asked at all.
  if (!has.limitCheck) return
  const mismatch = await $service(safetyDataCheckApi.verifyInsLimit, 'get')
  // One mismatch of the two is enough to ask.
  if (!mismatch.jointLimit && !mismatch.robotLimit) return

  const answer = await dialog.show((signal) =>
    ask({
      type: 'warning',
      title: t('Warning'),
      text: isArmPowered.value
        ? t(
            'The joint limit data in the current configuration profile does not match the connected robot type. Do you want to power off immediately and correct it?',
          )
        : t(
            'The joint limit data in the current configuration profile does not match the connected robot type. Do you want to correct it immediately?',
          ),
      buttons: { cancel: t('Cancel'), ok: t('OK') },
      countdown: { ok: 10 },
      signal,
    }),
  )
  // Other answers, including a dialog that ends without one, leave the limits as they are.
  if (answer === 'ok') await correctLimits()
}

/** A powered arm keeps its safety settings. */
async function correctLimits() {
  // An arm that is off already skips the power-off. If powering off fails, the operator is told
  // and the limits stay untouched.
  if (isArmPowered.value && !(await powerOffAndWait())) return tell(t('PowerOff failure!'))
  // This has to finish before the stored settings are enforced, or the old limits would be
  // applied.
  await $service(safetyDataCheckApi.updateInsLimit, 'post')
  const { enforceStored } = await import('../safety/apply') // it also has the pages read them anew
  await enforceStored()
}

export function serveLimits() {
  on('insLimitIsChange', checkLimits)
}
