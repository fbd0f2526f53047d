import '../../src/start/main'
import { goTo } from '../../src/shell/go'
import { openRequest, takeTaught, teach } from '../../src/shell/move'
import { state } from '../../src/store'

// The whole application, and what a screen does that asks for a pose.
const all = { goTo, openRequest, takeTaught, teach, state }
declare global {
  var caller: typeof all
}
globalThis.caller = all
