/*
 * Turns a request and the pressed button into an event, an answer or neither, and leaves it to the
 * caller to act on them. `taught` is a function so that the result is built only where an answer
 * needs it.
 */
import type { MovePageAnswer, MovePageRequest, MovePageResult } from '@/shared/robot/move-request'

export type ClosingEvent = 'runProgram' | 'runStartUpScript' | 'resumeProgram' | 'collisionRecover'

interface Closing {
  /** Who waits for the arm, not for an answer. */
  event?: ClosingEvent
  answer?: MovePageAnswer
}

/** What becomes of a request when the operator finishes or cancels it. */
export function closingOf(
  request: MovePageRequest,
  button: 'confirm' | 'cancel',
  { isForTrack, taught }: { isForTrack: boolean; taught: () => MovePageResult },
): Closing {
  const { type, purpose, hasDefaultLua, needBtnType, curName } = request
  // Stands before the look at the button, because cancelling must give this event too.
  if (purpose === 'collision') return { event: 'collisionRecover' }
  if (button === 'confirm') {
    if (type === 'edit') return { answer: taught() }
    if (purpose === 'runProgram')
      return { event: hasDefaultLua ? 'runStartUpScript' : 'runProgram' }
    if (purpose === 'resumeProgram') return { event: 'resumeProgram' }
    if (type === 'move' && isForTrack) return { answer: { moveType: 'move' } }
  }
  if (!needBtnType) return { answer: undefined }
  // `curName` and `btnType` come last and win over taught ones.
  return { answer: { ...(button === 'confirm' && taught()), curName, btnType: button } }
}
