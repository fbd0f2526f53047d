import { $service } from '@/link/api/service'
import { untilAnswered } from '@/link/api/until-answered'
import { currentBox } from '@/link/connection/connection'
import type { OperationalMode } from '@/shared/robot/constants'
import { preferencesApi } from '@/shared/paths'
import { queue } from '@/shared/waiting/queue'
import { has } from '@/store/has'

const inOrder = queue()

/**
 * The backend notes the mode that was chosen last: the arm is put into that whenever its link is back. Without an answer
 * it is told again.
 */
export function recordMode(mode: { operationalMode?: OperationalMode; linkMode?: boolean }) {
  if (!has.operationModel) return
  const box = currentBox()
  const tell = (isAgain: boolean) =>
    $service(preferencesApi.setOperationModel, 'post', mode, { silent: isAgain })
  inOrder(() => untilAnswered(tell, box, Infinity)).catch(() => {}) // it was refused, or the box was left
}

/** Resolves when no choice is left that the backend doesn't know. */
export const modeRecorded = () => inOrder(() => {})
