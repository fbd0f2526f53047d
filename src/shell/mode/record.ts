import { Unanswered } from '@/link/api/ask-backend'
import { $service } from '@/link/api/service'
import { currentBox } from '@/link/connection/connection'
import type { OperationalMode } from '@/shared/robot/constants'
import { preferencesApi } from '@/shared/paths'
import { poll } from '@/shared/waiting/pause'
import { queue } from '@/shared/waiting/queue'
import { has } from '@/store/has'

const AGAIN_AFTER = 1000 // ms
const inOrder = queue()

/**
 * The backend notes the mode that was chosen last: the arm is put into that whenever its link is back. Without an answer
 * it is told again.
 */
export function recordMode(mode: { operationalMode?: OperationalMode; linkMode?: boolean }) {
  if (!has.operationModel) return
  let silent = false // a failure is shown once
  const isAnswered = () =>
    $service(preferencesApi.setOperationModel, 'post', mode, { silent }).then(
      () => true,
      (error) => !(silent = error instanceof Unanswered),
    )
  const { signal } = currentBox()
  inOrder(() => poll(isAnswered, AGAIN_AFTER, Boolean, signal)).catch(() => {}) // the box was left
}

/** Resolves when no choice is left that the backend doesn't know. */
export const modeRecorded = () => inOrder(() => {})
