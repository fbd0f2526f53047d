import { JsBridgeMethods } from '@/host/methods'
import { toast } from '@/kit/toast'
import type { Action } from '@/link/actions'
import type { MovePageRequest } from '@/shared/robot/move-request'
import { t } from '@/texts'
import { openRequest, teach } from '../navigation/move'

/** Has the operator drive the arm somewhere, unless he is asked for something there already. */
export async function driveTo(action: Action, target: MovePageRequest) {
  if (openRequest.value?.controlBtnShow)
    toast(t('First tap "Finish" or "Cancel" on the Move screen.'), 'warning')
  else await teach(action, { type: 'move', ...target })
  void JsBridgeMethods.steeringJumpVistrel({ isErrorSource: false })
}
