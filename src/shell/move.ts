import { shallowReadonly, shallowRef } from 'vue'
import type { MovePageRequest } from '../shared/move-request'
import { dispatch, state } from '../store'
import { goTo, isAt, router } from './go'

const open = shallowRef<MovePageRequest>()

/** What the Move screen was asked for and has not answered yet. */
export const openRequest = shallowReadonly(open)

/** Sends the operator to the Move screen. An arm that can't move makes the frame say so instead. */
export async function openMove(request: MovePageRequest) {
  if (state.data.robotStatusNow !== 'Running') return dispatch('data/cantMoveToast', true)
  await goTo('Move', request)
  if (isAt('Move')) open.value = request
}

// Whoever leaves the screen drops its request.
router.afterEach(({ name }) => {
  if (name !== 'Move') open.value = undefined
})
