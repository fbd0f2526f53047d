import { JsBridgeMethods } from '../../host/methods'
import type { MovePageRequest } from '../../shared/move-request'
import { router } from '../go'
import { openMove, openRequest } from '../move'

/** Where the operator works now, for the way back from the Move screen. */
export const screenNow = () => String(router.currentRoute.value.name)

/** Has the operator drive the arm somewhere, unless he is asked for something there already. */
export async function driveTo(target: MovePageRequest) {
  const fromPathName = screenNow()
  const look = { controlBtnShow: true, curPageOnly: true, type: 'move' } as const
  if (!openRequest.value?.controlBtnShow) await openMove({ ...look, fromPathName, ...target })
  void JsBridgeMethods.steeringJumpVistrel({ isErrorSource: false })
}
