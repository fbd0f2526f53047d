import { JsBridgeMethods } from '@/host/methods'
import type { MovePageRequest } from '@/shared/robot/move-request'
import { openRequest, teach } from '../navigation/move'

/** Has the operator drive the arm somewhere, unless he is asked for something there already. */
export async function driveTo(target: MovePageRequest) {
  if (!openRequest.value?.controlBtnShow) await teach({ type: 'move', ...target })
  void JsBridgeMethods.steeringJumpVistrel({ isErrorSource: false })
}
