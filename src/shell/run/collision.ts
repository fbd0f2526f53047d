import { watch } from 'vue'
import { openDialog } from '@/kit/dialogs/open'
import { toast } from '@/kit/toast'
import { beginAction, type Action } from '@/link/actions'
import { beforeLeaving } from '@/link/connection/before-leaving'
import { currentArm, inBackground } from '@/link/connection/connection'
import { unlockProtectiveStop } from '@/link/power/power'
import { getRobotProxy } from '@/link/sdk/sdk'
import { isHandled } from '@/shared/waiting/handled'
import { dispatch, state } from '@/store'
import { on } from '@/store/bus'
import { t } from '@/texts'
import { changeOperationalMode, tellFailure, toManual } from '../mode/switch-mode'
import { openRequest, teach } from '../navigation/move'
import { forgetRelease, rememberRelease, readRelease } from './collision-release'
import { singleDialog } from '../services/single-dialog'
import TimedDialog from './TimedDialog.vue'

declare global {
  interface BusEvents {
    /** The arm was driven off what it had run into, or the operator has given that up. */
    collisionRecover: undefined
  }
}

const config = () => getRobotProxy().getRobotConfig()

const question = singleDialog({ isAlarm: true })

/** The arm has run into something and stands. The controller tells that only once. */
export async function askAboutCollision(text: string, time: string) {
  dispatch('data/collision', { address: state.ipConnect.backendIP, text, time })
  const look = {
    title: t('Warning'),
    type: 'warning',
    buttons: {
      later: t('Later'),
      manual: t('Manual Release'),
      inPlace: t('Collision Release'),
    },
  }
  const answer = await question.show((signal) =>
    openDialog<keyof typeof look.buttons>(
      TimedDialog,
      { look, time, text },
      { owner: 'stop', signal },
    ),
  )
  if (!question.isOpen) dispatch('data/collision', null)
  if (answer === 'inPlace') void unlockProtectiveStop()
  if (answer === 'manual') await releaseByHand()
}

/** The page was loaded anew while it asked. It asks again if the arm is still in that stop. */
function askAgain() {
  const { collision, safetyModeTypeNow: mode } = state.data
  if (!collision || question.isOpen || mode === 'Undefined') return
  const isSame = mode === 'ProtectiveStop' && collision.address === state.ipConnect.backendIP
  if (isSame) inBackground(askAboutCollision(collision.text, collision.time))
  else dispatch('data/collision', null)
}

/** The question is answered elsewhere. */
export function closeCollision(isToRelease: boolean) {
  if (!question.isOpen) return
  question.close()
  if (isToRelease) inBackground(releaseByHand())
}

/** The operator drives the arm off, while nothing stops it when it touches something. */
const releaseByHand = () => beginAction(release)

async function release(action: Action) {
  const { isAuto, isLinkMode, isLocalMode } = state.data
  const isFree = !isLinkMode && (!isAuto || isLocalMode)
  const before = isFree ? undefined : await toManual().catch(tellFailure)
  if (!isFree && !before) return

  const left = before && (before.isLinkMode ? 'Link' : 'Auto')
  const earlier = readRelease() // one that was not put back
  const mode = left ?? earlier?.mode
  rememberRelease({ ...earlier, mode }) // the arm has left it, whatever comes of the rest
  try {
    action.signal.throwIfAborted() // STOP may have been pressed while the mode changed
    await getRobotProxy().getRobotManage().setUnlockProtectiveStop() // it may be unlocked already
    const level = (await config().getCollisionLevel()) || earlier?.level
    action.signal.throwIfAborted() // a program may have been resumed meanwhile
    rememberRelease({ level, mode })
    await config().setCollisionLevel(0)
    await teach(action, { purpose: 'collision' })
  } catch (error) {
    if (!isHandled(error))
      toast(t('Manual Release has failed. The arm stays where it is.'), 'error')
    throw error
  } finally {
    if (!isReleasing()) await endRelease()
  }
}

const isReleasing = () => openRequest.value?.purpose === 'collision'

let ending: Promise<boolean> | undefined

/** Puts level and mode back, if a release has changed them. False: that failed, and the operator was told. */
export const endRelease = () => (ending ??= putBack().finally(() => (ending = undefined)))

async function putBack() {
  const release = readRelease()
  if (!release) return true
  const { signal } = currentArm()
  if (!(await restoreCollisionLevel()) || signal.aborted) return false
  try {
    if (release.mode) await changeOperationalMode(release.mode)
  } catch (error) {
    tellFailure(error)
    return false
  }
  if (!signal.aborted) forgetRelease() // else it would be that of another arm
  return true
}

/** No program may move an arm that doesn't stop when it touches something. False: the arm is still like that. */
async function restoreCollisionLevel() {
  const { level } = readRelease() ?? {}
  if (!level) return true
  const isRestored = async () => {
    if (await config().getCollisionLevel()) return true // somebody has set another one
    return (await config().setCollisionLevel(level)) === 0
  }
  if (await isRestored().catch(() => false)) return true
  toast(t('The collision detection is still off. Please try again.'), 'error')
  return false
}

/** A page that is left can't wait for an answer, and one that is killed says nothing: the next start puts all back. */
function protectAtOnce() {
  const { level } = readRelease() ?? {}
  if (level) void config().setCollisionLevel(level)
}

export function serveCollisions() {
  const endUnlessReleasing = () => void (isReleasing() || endRelease())
  on('collisionRecover', endRelease)
  beforeLeaving(() => readRelease() && endRelease()) // the next device knows nothing of it
  globalThis.addEventListener?.('pagehide', protectAtOnce)
  watch(() => state.data.safetyModeTypeNow, askAgain)
  watch(openRequest, endUnlessReleasing) // however the operator has left the Move screen
  watch(
    () => state.ipConnect.controlWsRes && state.data.finishOperaMode,
    (isKnown) => isKnown && endUnlessReleasing(), // after a lost link or a reload
  )
  watch(
    () => state.data.runStatusNow === 'Running',
    (isRunning) => isRunning && restoreCollisionLevel(), // whoever has started it
  )
}
