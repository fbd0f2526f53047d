import { computed, effectScope, onScopeDispose, watch } from 'vue'
import { $service } from '@/link/api/service'
import { weldingReferencePointApi as api } from '@/shared/paths/welding'
import { Handled } from '@/shared/waiting/handled'
import { pause } from '@/shared/waiting/pause'
import type { WeldingIoCommand } from '@/shared/wire/welding-cell'
import { commandTaker } from './commands'
import { cellControl, followControl } from './control'
import { followLamps } from './lamps'

const EVERY = 300 // ms
const PATIENCE = 5000 // a Stop waits behind an ask that hangs
const REMEMBERED = 50
const FAILED = 'failed'

/** A backend may hand a command out twice. */
let taken: string[] = []

function isNew({ uuid, timestamp }: WeldingIoCommand) {
  const identity = `${uuid} ${timestamp}`
  if (taken.includes(identity)) return false
  taken = [...taken.slice(-REMEMBERED), identity]
  return true
}

const askForCommand = (signal: AbortSignal, silent: boolean) =>
  $service(api.updatePopupSignal, 'get', undefined, { signal, silent, timeout: PATIENCE }).catch(
    (): typeof FAILED => FAILED,
  )

/** Of failures in a row only the first is shown. */
async function pollCommands(signal: AbortSignal) {
  const take = commandTaker(signal)
  let reply: WeldingIoCommand | null | typeof FAILED = null
  for (;;) {
    reply = await askForCommand(signal, reply === FAILED)
    signal.throwIfAborted()
    if (reply !== FAILED && reply?.timestamp && isNew(reply)) take(reply)
    else await pause(EVERY, signal) // not behind a command: another may wait
  }
}

/** While I/O control is on, the cell's buttons teach and run the job, and its lamps follow. */
export function serveCell() {
  onScopeDispose(followControl())
  // While it is read anew, or can't be, Stop must still be heard.
  const isControlOn = computed<boolean>(
    (before = false) => cellControl.value?.control_enable ?? before,
  )
  watch(
    isControlOn,
    (isOn, _before, onCleanup) => {
      if (!isOn) return
      const [life, lamps] = [new AbortController(), effectScope(true)]
      lamps.run(followLamps)
      pollCommands(life.signal).catch(() => {}) // it ends only with the signal
      onCleanup(() => {
        life.abort(new Handled('I/O control has ended'))
        lamps.stop()
      })
    },
    { immediate: true },
  )
}
