import { shallowRef } from 'vue'
import { ask, tell } from '@/kit/ask'
import { toast } from '@/kit/toast'
import { useWorks } from '@/kit/works'
import { $service } from '@/link/api/service'
import { currentArm } from '@/link/connection/connection'
import { loadOperational } from '@/link/connection/loads'
import { currentInstallation } from '@/link/installation/current'
import { installation } from '@/program/installation'
import { mayEditWhileRunning } from '@/program/may-edit'
import { askToPowerOff, isSafetyInForce, powerOffFor } from '@/program/safety-change'
import { safetyApplyApi, safetyJointLimitsApi, safetyRobotLimitsApi } from '@/shared/paths'
import { areLimitsLegal } from '@/shared/robot/limit-faults'
import { isHandled, Unanswered } from '@/shared/waiting/handled'
import { dispatch, state } from '@/store'
import { emit } from '@/store/bus'
import { installationChanges } from '@/store/data/installation'
import { isArmPowered } from '@/store/getters'
import { t } from '@/texts'
import { confirmSafety } from './summary'

/** What has become of the edited safety settings. */
type Outcome = 'applied' | 'dropped' | 'kept'

/** Counts the applies and drops: what was read of the safety settings before is stale. */
export const safetyRound = shallowRef(0)

/** While the edits are applied, dropped or compared, nobody adds any: what comes of it would count for them too. */
export const safetyWorks = useWorks()

/** Has the edited safety settings reviewed and applied, once `edits` are through. True: the arm runs them. */
export const applySafety = (edits?: Promise<unknown>) => safetyWorks.busyWith(applyAfter(edits))

async function applyAfter(edits?: Promise<unknown>) {
  await edits
  if (!state.data.installationSafetyIsChange) return true
  return (await mayEditWhileRunning('installation')) && (await settle('kept')) === 'applied'
}

/** Who leaves the safety pages applies his edits or drops them, once they are through. False: he stays. */
export const mayLeaveSafety = (edits?: Promise<unknown>) => safetyWorks.busyWith(leaveAfter(edits))

async function leaveAfter(edits?: Promise<unknown>) {
  await edits
  return !state.data.installationSafetyIsChange || (await settle('dropped')) !== 'kept'
}

/** The box holds edits that the page has forgotten, as after a reload. */
export async function markUnappliedSafety() {
  const wasMarked = state.data.installationSafetyIsChange
  const before = [currentInstallation.value, safetyRound.value].join()
  const isSame = await safetyWorks.busyWith(isSafetyInForce('MEMORY'))
  const isLate =
    before !== [currentInstallation.value, safetyRound.value].join() ||
    wasMarked !== state.data.installationSafetyIsChange
  if (isSame !== undefined && !isLate) dispatch('data/installationSafetyIsChange', !isSame)
}

let settling: Promise<Outcome> | undefined

/** Whoever asks meanwhile shares the questions. */
function settle(onCancel: Outcome) {
  settling ??= review(onCancel)
    .catch((error): Outcome => {
      if (isHandled(error)) return 'kept'
      throw error
    })
    .finally(() => (settling = undefined))
  return settling
}

async function review(onCancel: Outcome): Promise<Outcome> {
  const reviewed = currentInstallation.value
  if (await isSafetyInForce('MEMORY')) {
    toast(t('The robot has applied the latest safety settings'), 'success')
    dispatch('data/installationSafetyIsChange', false)
    return 'applied'
  }

  const wasPowered = isArmPowered.value
  const wish = await askToApply(wasPowered)
  if (wish === 'cancel' && onCancel === 'dropped') return drop()
  if (wish !== 'apply' || !(await areStoredLimitsLegal())) return 'kept'

  const verdict = await confirmSafety()
  if (verdict === 'cancel') return drop()
  if (verdict !== 'confirm' || !(await mayEditWhileRunning('installation'))) return 'kept'

  if (isArmPowered.value) {
    if (!wasPowered && !(await askToPowerOff())) return 'kept'
    if (!(await powerOffFor('验证安全密码成功 /api/settings/password/verify'))) return 'kept'
  }
  return currentInstallation.value === reviewed ? apply() : 'kept'
}

const askToApply = (isPowered: boolean) =>
  ask({
    owner: 'installation',
    title: t('Safety Configuration'),
    type: 'warning',
    text: isPowered
      ? t('Safety settings modified. Power off robot and apply changes?')
      : t('Safety settings modified. Apply changes?'),
    buttons: { cancel: t('Cancel'), apply: t(isPowered ? 'Power Off & Apply' : 'Apply') },
    canClose: false,
  })

async function areStoredLimitsLegal() {
  const [joints, robot] = await Promise.all([
    $service(safetyJointLimitsApi.getJointLimits, 'get'),
    $service(safetyRobotLimitsApi.getRobotLimits, 'get'),
  ])
  if (areLimitsLegal(joints, robot)) return true
  void tell(t('The data in the installation safety module is illegal and cannot be used'))
  return false
}

async function send(confirm: boolean) {
  const { name } = installation.file
  await safetyWorks.busyWith($service(safetyApplyApi.applyBtn, 'put', { confirm, name }))
  dispatch('data/installationSafetyIsChange', false)
  safetyRound.value++
  emit('updateInsModel')
}

/** A box that refuses holds nobody on the page: the edits stay marked, and who comes back is asked again. */
async function drop(): Promise<Outcome> {
  await send(false).catch((error) => {
    if (!isHandled(error)) throw error
  })
  return 'dropped'
}

async function apply(): Promise<Outcome> {
  await enforceStored()
  await installation.save()
  return 'applied'
}

/** The controller runs the safety settings that the box holds from now on. Their file may still lack them. */
export async function enforceStored() {
  const wasUnsaved = state.data.installationDataIsChange
  const mark = (isUnsaved: boolean) => dispatch('data/installationDataIsChange', isUnsaved)
  mark(true) // until the file holds them too, also if the page never hears the answer
  const { count } = installationChanges
  await send(true).catch((error) => {
    const isRefused = !(error instanceof Unanswered)
    if (isRefused && !wasUnsaved && installationChanges.count === count) mark(false)
    throw error
  })
  mark(true) // what was saved meanwhile may lack them
  loadOperational(currentArm()).catch(() => {}) // it ends with the connection
}
