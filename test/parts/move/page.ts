import { beginAction } from '@/link/actions'
import type { MovePageRequest } from '@/shared/robot/move-request'
import './config'
import '@/start/main'
import { installation } from '@/program/installation'
import { goTo } from '@/shell/navigation/go'
import { openRequest, takeTaught, teach } from '@/shell/navigation/move'
import { dispatch, state } from '@/store'

// The whole application, and what a screen does that asks for a pose.
const all = {
  dispatch,
  goTo,
  installation,
  openRequest,
  takeTaught,
  teach: (request: MovePageRequest) => beginAction((action) => teach(action, request)),
  state,
}
declare global {
  var caller: typeof all
}
globalThis.caller = all
