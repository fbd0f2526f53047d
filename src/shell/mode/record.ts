import { $service } from '@/link/api/service'
import { untilAnswered } from '@/link/api/until-answered'
import { currentBox } from '@/link/connection/connection'
import { getRobotProxy } from '@/link/sdk/sdk'
import { WAITS } from '@/link/waits'
import { OperationalMode } from '@/shared/robot/constants'
import { preferencesApi } from '@/shared/paths'
import { poll } from '@/shared/waiting/pause'
import { queue } from '@/shared/waiting/queue'
import { has } from '@/store/has'

interface Choice {
  operationalMode?: OperationalMode
  linkMode?: boolean
}

const inOrder = queue()

/**
 * The backend notes the mode that was chosen last: the arm is put into that whenever its link is back. Without an answer
 * it is told again, unless somebody has chosen another one meanwhile.
 */
export function recordMode(mode: Choice) {
  if (!has.operationModel) return
  const box = currentBox()
  const chosenAt = Date.now()
  async function tell(isAgain: boolean) {
    const isLate = Date.now() - chosenAt > WAITS.answer
    const ask = () => isStill(mode)
    if (isLate && !(await poll(ask, WAITS.resend, () => true, box.signal))) return
    await $service(preferencesApi.setOperationModel, 'post', mode, { silent: isAgain })
  }
  inOrder(() => untilAnswered(tell, box, Infinity)).catch(() => {}) // it was refused, or the box was left
}

async function isStill({ operationalMode, linkMode }: Choice) {
  const manage = getRobotProxy().getRobotManage()
  const [now, isLinked] = await Promise.all([
    manage.getOperationalMode(),
    manage.isLinkModeEnabled(),
  ])
  const wanted = operationalMode === OperationalMode.Manual ? 'Manual' : 'Automatic'
  return (!operationalMode || now === wanted) && (linkMode === undefined || isLinked === linkMode)
}

/** Resolves when no choice is left that the backend doesn't know. */
export const modeRecorded = () => inOrder(() => {})
