/*
 * Runs a scan for device IDs and holds what can be shown of it. `start` lets the controller call
 * race against a promise that `stop` resolves, so a stopped scan ends at once. `stop` changes its
 * meaning on the way: during a scan it breaks off the wait, afterwards it hides the result early.
 */
import { onUnmounted, shallowReactive } from 'vue'
import { writeLog } from '@/host/log'
import { useScope } from '@/kit/scope'
import { toast } from '@/kit/toast'
import { t } from '@/texts'
import type { Page } from '../../frame/use-page'
import { callGripper } from './calls'

const SHOWN_FOR = 3000 // ms

/** Looks for the IDs of a model's devices on a port. The call can't be cancelled: a stop only drops its answer. */
export function useScan(page: Pick<Page<unknown>, 'holdOpen'>, first: string[]) {
  const scope = useScope()
  const scan = shallowReactive({ ids: first, isRunning: false, isShown: false })
  let stop = () => {}

  /** Gives what was found; nothing when it was stopped. */
  async function start(model: string, port: string) {
    // Ends an earlier scan or the display of its result first; its timer could otherwise hide the
    // new scan.
    stop()
    Object.assign(scan, { isRunning: true, isShown: true })
    const stopped = new Promise<'stopped'>((resolve) => {
      stop = () => {
        Object.assign(scan, { isRunning: false, isShown: false })
        resolve('stopped')
      }
    })
    const call = callGripper('gripperScanDevices', model, port)
    const answer = await page.holdOpen(Promise.race([stopped, call]))
    // The state is left alone here: `stop` has already reset it, and a newer scan may be using it
    // by now.
    if (answer === 'stopped') return undefined

    // A good answer is a pair of a list and code 0: [[1, 2], 0] gives '1' and '2'. Another shape
    // or code gives no IDs, and an empty list is reported as a failure too.
    const isGood = Array.isArray(answer) && Array.isArray(answer[0]) && answer[1] === 0
    const ids = isGood ? answer[0].map(String) : []
    Object.assign(scan, { ids, isRunning: false, isShown: ids.length > 0 })
    writeLog(`Scan for ${model} on ${port}: ${JSON.stringify(answer)}`, {
      level: ids.length ? 'INFO' : 'ERROR',
    })
    if (ids.length) toast(t('ID Scan Success'), 'success')
    else toast(t('ID Scan Failed. Check gripper connection.'), 'error')

    const keepShown = scope.after(SHOWN_FOR, () => (scan.isShown = false))
    stop = () => {
      keepShown()
      scan.isShown = false
    }
    return ids
  }

  onUnmounted(() => stop())
  // Wrapped in a function because `stop` is replaced during a scan; passing it directly would fix
  // the empty one from the beginning.
  return Object.assign(scan, { start, stop: () => stop() })
}
