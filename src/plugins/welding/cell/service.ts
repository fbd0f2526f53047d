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
const LONGEST_WAIT = 700 // then the next ask goes out: a Stop would expire behind one that hangs
const PATIENCE = 3000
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

/** Of failures in a row only the first is shown. */
async function pollCommands(signal: AbortSignal) {
  const take = commandTaker(signal)
  let [asked, ended, lastTaken, silent] = [0, 0, 0, false]

  /** Gives whether it has brought a command. */
  async function ask(round: number) {
    const options = { signal, silent, timeout: PATIENCE, overtakes: round > ended + 1 }
    const reply = await $service(api.updatePopupSignal, 'get', undefined, options).catch(
      (): typeof FAILED => FAILED,
    )
    ended++
    silent = reply === FAILED
    if (signal.aborted || reply === FAILED || !reply?.timestamp || !isNew(reply)) return false
    // A Start that was pressed before a Stop must not come after it.
    if (round > lastTaken || reply.type === 'StopProgram') take(reply)
    lastTaken = Math.max(lastTaken, round)
    return true
  }

  for (;;) {
    const mayBeMore = await Promise.race([ask(++asked), pause(LONGEST_WAIT, signal)])
    if (!mayBeMore) await pause(EVERY, signal)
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
