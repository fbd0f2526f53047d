import { openInstallationOfDevice } from '@/files/from-device'
import { openInstallation, saveInstallationAs, saveUnsaved } from '@/files/open-and-save'
import { ask } from '@/kit/ask'
import { endAction } from '@/link/actions'
import { installation } from '@/program/installation'
import { askToPowerOff, isSafetyInForce, powerOffFor } from '@/program/safety-change'
import { tellSafetyReset } from '@/shell/safety/summary'
import { unlockSafety } from '@/shell/safety/unlock'
import { isArmPowered } from '@/store/getters'
import { t } from '@/texts'
import { mayEdit } from './frame/editing'
import { untilChanged, type Host } from './frame/host'

/** The factory's safety settings want the safety password, and an arm without power. */
async function mayResetSafety() {
  const needsPowerOff = async () => isArmPowered.value && !(await isSafetyInForce('DEFAULT'))
  const wasAsked = await needsPowerOff()
  if (wasAsked && !(await askToPowerOff())) return false
  if (!(await unlockSafety())) return false

  if (!(await needsPowerOff())) return true // the arm may have got its power meanwhile
  if (!wasAsked && !(await askToPowerOff())) return false
  return powerOffFor('验证安全密码成功 /api/settings/password/verify')
}

/** New, Open and Save of the file bar. */
export function fileActions(host: Host) {
  async function applyDrafts() {
    for (const draft of host.drafts) {
      // An apply that is under way lacks the edits made since it began.
      while (draft.isChanged) if (!(await draft.apply())) return false
    }
    return true
  }
  const save = async () => (await applyDrafts()) && installation.save()
  const saveAs = async () => (await applyDrafts()) && saveInstallationAs()

  async function create() {
    if (!(await saveUnsaved('installation', save))) return
    const answer = await ask({
      owner: 'installation',
      title: t('Warning'),
      type: 'warning',
      text: t('Keep current safety data or reset safety data?'),
      buttons: { keep: t('Keep'), reset: t('Reset') },
    })
    if (!answer || (answer === 'reset' && !(await mayResetSafety())) || !(await mayEdit())) return
    if ((await installation.create(answer === 'keep')) && answer === 'reset')
      await tellSafetyReset()
  }

  const actions = {
    create,
    openOfDevice: () => openInstallationOfDevice(saveAs),
    openOfBox: async () => (await saveUnsaved('installation', saveAs)) && openInstallation(),
    save,
    saveAs,
  }

  return async (name: keyof typeof actions) => {
    if (name !== 'save') endAction() // a program that is about to start must not do so behind a question
    await untilChanged(host)
    if (await mayEdit()) await actions[name]()
  }
}
