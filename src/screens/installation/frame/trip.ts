import { nextTick } from 'vue'
import type { Action } from '@/link/actions'
import { currentInstallation } from '@/link/installation/current'
import { stopProgram } from '@/link/motion/stop-program'
import type { MovePageRequest } from '@/shared/robot/move-request'
import { isAt, router } from '@/shell/navigation/go'
import { mayOpenMove, takeTaught, teach } from '@/shell/navigation/move'
import { mayLeaveSafety } from '@/shell/safety/apply'
import type { Host } from './host'

export interface TripOptions {
  /** Tells the Move screen what the pose is for, such as "WaypointTeach". */
  jumpReason?: string
  /** The Move screen opens also while the arm can't move. */
  inAnyMode?: boolean
  /** A program that runs isn't stopped for it. */
  keepsProgram?: boolean
}

const untilMoveIsLeft = () =>
  new Promise<void>((resolve) => {
    const stop = router.afterEach(() => {
      if (isAt('Move')) return
      stop()
      resolve()
    })
  })

/** To the Move screen and back. Nothing after Cancel, by way of a third screen, or into another installation. */
export async function visitMoveScreen(
  action: Action,
  host: Host,
  request: MovePageRequest,
  options: TripOptions = {},
) {
  const { jumpReason, inAnyMode, keepsProgram } = options
  const { page } = host
  if (!page || host.isAway || !(inAnyMode || mayOpenMove())) return
  const from = currentInstallation.value

  host.isAway = true
  try {
    if (!keepsProgram && !(await stopProgram('Installation page called.'))) return
    const origin = { name: page.key, navMenuList: `navMenu${page.section}` }
    sessionStorage.setItem('installation_page_info', JSON.stringify(origin))
    sessionStorage.setItem('installation_com_info', JSON.stringify({ jumpReason }))

    takeTaught() // one that nobody has fetched
    await teach(action, request, { inAnyMode })
    if (isAt('Move')) await untilMoveIsLeft()
    await nextTick() // the page is shown again, and has begun to read
    if (!isAt('Installation')) return
    const taught = takeTaught()
    return currentInstallation.value === from ? taught : undefined
  } finally {
    sessionStorage.removeItem('installation_page_info')
    sessionStorage.removeItem('installation_com_info')
    host.isAway = false
    if (!isAt('Installation')) {
      // The way to the Move screen was free, but nobody leaves unapplied safety settings without a word.
      if (host.isUnlocked && currentInstallation.value === from) void mayLeaveSafety()
      host.isUnlocked = false
    }
  }
}
