import { watch, type WatchSource } from 'vue'
import { showBusy } from '@/kit/busy-control'
import type { DialogLook } from '@/kit/dialogs/look'
import { dialogs } from '@/kit/dialogs/open'
import { toast } from '@/kit/toast'
import { Handled } from '@/shared/waiting/handled'
import { pause } from '@/shared/waiting/pause'
import { state } from '@/store'
import { t } from '@/texts'
import { currentArm } from './connection/connection'
import { onOtherInstallation } from './installation/current'
import { hearing } from './sdk/heard'
import { WAITS } from './waits'

const LOOK_EVERY = 250 // ms

/** What a tap has begun, until it takes effect. */
export interface Action {
  /** Ends when the world has moved on: what was tapped is not to be done any more. */
  readonly signal: AbortSignal
  /** Says that the action takes effect now: nothing calls it off any more. */
  done(): void
}

/** Why an action ends without its effect. What the operator can't see is told. */
const ENDS = {
  operator: () => '', // he has tapped or chosen something else, or pressed Stop
  late: () => t('The control box has not answered in time. Please tap again.'),
  program: () => t('A program has started meanwhile. Your last tap was not carried out.'),
  installation: () =>
    t('Another installation was opened meanwhile. Your last tap was not carried out.'),
}

let end: ((why: keyof typeof ENDS) => void) | undefined

/** Calls off what a tap has begun. */
export const endAction = () => end?.('operator')

/** A tap means what was chosen when it was made: what it has begun ends when this changes. */
export const endActionWith = (chosen: WatchSource) => watch(chosen, endAction, { flush: 'sync' })

endActionWith(() => state.data.isStopPressed)
onOtherInstallation(() => end?.('installation'))
watch(
  () => state.data.runStatusNow === 'Running',
  (isRunning) => isRunning && end?.('program'),
  { flush: 'sync' },
)

/**
 * Does what was tapped, for as long as the tap still means that. Call it before the first wait: whatever moves the
 * arm, starts a program or leads to another screen wants the action. One is under way at a time. What asks the operator
 * nothing can have a limit of its own: `expectedFor` is in ms.
 */
export async function beginAction<Result>(
  work: (action: Action) => Promise<Result>,
  expectedFor?: number,
) {
  endAction()
  const [reason, waiting] = [new AbortController(), new AbortController()]
  const { signal } = waiting

  function endMine(why: keyof typeof ENDS) {
    if (signal.aborted) return
    waiting.abort()
    reason.abort(new Handled(`What was tapped was called off: ${why}`))
    const text = ENDS[why]()
    if (text) toast(text, 'warning', 5000)
  }
  end = endMine
  showBusy(signal)
  currentArm().signal.addEventListener('abort', endAction, { signal })
  untilLate(signal, expectedFor).then(
    () => endMine('late'),
    () => {},
  )

  const action: Action = {
    signal: reason.signal,
    done() {
      waiting.abort()
      if (end === endMine) end = undefined
    },
  }
  try {
    return await work(action)
  } finally {
    action.done()
  }
}

/**
 * A silence of the controller ends the wait: what comes after it comes too late. Who is asked something takes his time.
 * What was open before the tap doesn't count, nor a warning of a late stop.
 */
async function untilLate(signal: AbortSignal, expectedFor?: number) {
  const before = dialogs.value
  const isLinked = state.ipConnect.controlWsRes // else the operator knows, and the page works without it
  let [left, isHeard] = [expectedFor ?? WAITS.tap, hearing()]
  while (left > 0) {
    await pause(LOOK_EVERY, signal)
    left -= LOOK_EVERY
    const isSilent = isLinked && !isHeard(LOOK_EVERY)
    const asked = dialogs.value.filter(({ props }) => !(props as DialogLook).staysOnTop)
    const isAsked = !expectedFor && asked.some((dialog) => !before.includes(dialog))
    if (isAsked) [left, isHeard] = [WAITS.tap, hearing()]
    else if (isSilent) return
  }
}
