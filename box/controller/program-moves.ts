import { sdkErrorText } from '@/shared/messages/error-texts'
import { pause } from '@/shared/waiting/pause'
import type { Code } from '@/shared/wire/robot'
import type { Arm } from './arm'
import { Refused } from './arm-codes'
import { MAIN_TASK } from './lua/protocol'
import type { Caller } from './lua/run'

const LOOK = 10 // ms between two looks whether a pause is over
const DISTURBED = 'Something else moved the arm'

/** The moves of a running program. */
export class Moves {
  /** Only a sequence may move the arm. */
  private isHeld = false
  private holds = 0
  private stops = 0

  constructor(private arm: Arm) {}

  /**
   * Moves the arm to the end of its way. After a pause it goes on from where it stands then. When the caller gives the
   * move up, the arm brakes, and this resolves when it stands.
   */
  async go({ task, signal }: Caller, begin: () => Promise<Code>, deceleration?: number) {
    const { arm, stops } = this
    // After a pause or a stop the operator may have taken the arm.
    if (task < MAIN_TASK && !arm.motion.isSteady) throw new Error(DISTURBED)
    for (;;) {
      while (this.isHeld && task >= MAIN_TASK) await pause(LOOK, signal)
      if (signal.aborted || stops !== this.stops) return

      const { holds } = this
      const brake = () => void arm.stop(deceleration)
      signal.addEventListener('abort', brake)
      const code = await begin()
      const hasArrived = !code && (await arm.motion.ended)
      signal.removeEventListener('abort', brake)

      if (hasArrived || signal.aborted || stops !== this.stops) return
      if (code && code !== Refused.ignored) throw new Error(sdkErrorText(code) ?? `Error ${code}`)
      if (holds === this.holds) throw new Error(DISTURBED)
    }
  }

  /** Ends the move that runs, of whichever thread. That one goes on behind it. */
  async stop(deceleration?: number) {
    this.stops++
    await this.arm.stop(deceleration)
  }

  /** Resolves when the arm stands. */
  async hold() {
    this.isHeld = true
    this.holds++
    await this.arm.stop()
  }

  release() {
    this.isHeld = false
  }
}
