import { shallowReadonly, shallowRef, watch } from 'vue'
import type { Action } from '@/link/actions'
import type { MovePageAnswer, MovePageRequest } from '@/shared/robot/move-request'
import { dispatch, state } from '@/store'
import { goTo, isAt, router, type ScreenName } from './go'

const open = shallowRef<MovePageRequest>()
const answer = shallowRef<MovePageAnswer>()

/** What the Move screen was asked for and has not answered yet. */
export const openRequest = shallowReadonly(open)

/** An arm that can't move makes the frame say so. */
export function mayOpenMove() {
  if (state.data.robotStatusNow === 'Running') return true
  dispatch('data/cantMoveToast', true)
  return false
}

/** Sends the operator to the Move screen, if the arm can move and he still wants that. */
export async function openMove(
  { signal, done }: Action,
  request: MovePageRequest,
  { inAnyMode = false } = {},
) {
  signal.throwIfAborted()
  done()
  if (!inAnyMode && !mayOpenMove()) return
  const before = open.value
  open.value = request // the screen finds it as soon as it is shown
  await goTo('Move')
  if (!isAt('Move')) open.value = before
}

/**
 * Has the operator teach a pose, or with another `type` drive the arm somewhere, and come back. The answer waits for
 * `takeTaught`.
 */
export const teach = (
  action: Action,
  request: MovePageRequest,
  options?: { inAnyMode?: boolean },
) =>
  openMove(
    action,
    {
      type: 'edit',
      controlBtnShow: true,
      curPageOnly: true,
      fromPathName: String(router.currentRoute.value.name),
      ...request,
    },
    options,
  )

/** What the operator has brought back, once. Taken in an effect, it also reaches a screen already shown. */
export function takeTaught() {
  const taught = answer.value
  answer.value = undefined
  return taught
}

/** The request is answered, or given up: the operator goes back to where it came from. */
export async function closeRequest(taught?: MovePageAnswer) {
  const { fromPathName } = open.value ?? {}
  answer.value = taught
  open.value = undefined
  if (fromPathName) await goTo(fromPathName as ScreenName)
}

// Whoever leaves the screen drops its request.
router.afterEach(({ name }) => {
  if (name !== 'Move' && !isAt('Move')) open.value = undefined
})

// It was meant for that arm.
watch(
  () => [state.ipConnect.backendIP, state.ipConnect.selectRobotArmIndex],
  () => (open.value = undefined),
)

watch(open, (request) =>
  dispatch('data/disabledMenu', request?.curPageOnly ? ['I/O', 'Installation', 'Program'] : []),
)
