import { pause } from '@/shared/waiting/pause'
import type { Arm } from './arm'
import { wayBack } from './arm-course'
import { Overlay, type Fault, type Offset } from './arm-offsets'
import { MAIN_TASK } from './lua/protocol'
import type { Caller } from './lua/run'
import { DISTURBED, refusalText, type Moves } from './program-moves'

const LOOK = 10 // ms between two looks whether a pause is over

const textOf = (fault?: Fault) =>
  fault instanceof Error ? fault.message : fault ? refusalText(fault) : DISTURBED

/** The offsets of a running program. They rest in a pause, and end with their node, a stop or an error. */
export class Offsets {
  /** The program's tasks share one; a sequence, which runs while that rests, has its own. */
  private overlays = new WeakMap<AbortSignal, Overlay>()
  private ofProgram?: Overlay
  private begun = new Map<unknown, { overlay: Overlay; offset: Offset }>()

  /** `fail` ends the run with a script error. */
  constructor(
    private arm: Arm,
    private moves: Moves,
    private fail: (text: string) => void,
  ) {}

  get areResting() {
    return !!this.ofProgram?.isResting && !this.ofProgram.isEmpty
  }

  /** `make` is called when the moves before have been gone. */
  async begin(caller: Caller, id: unknown, make: () => Offset) {
    const { arm, moves } = this
    if (moves.isBehind(caller.task)) await moves.finish(caller)
    while (moves.isHeld && caller.task >= MAIN_TASK) await pause(LOOK, caller.signal)
    caller.signal.throwIfAborted()
    if (arm.refusal) throw new Error(refusalText(arm.refusal))

    const [overlay, offset] = [this.overlayOf(caller), make()]
    this.begun.set(id, { overlay, offset })
    overlay.add(offset)
    this.lay(overlay)
  }

  /** A blended move is first gone to its end. */
  end(caller: Caller, id: unknown) {
    const { overlay, offset } = this.begun.get(id) ?? {}
    if (!overlay) return
    const end = () => {
      this.begun.delete(id)
      overlay.end(offset)
      this.arm.motion.update()
    }
    return this.moves.isBehind(caller.task) ? this.moves.finish(caller).finally(end) : end()
  }

  /** After a pause the arm first returns to where they left it. */
  async resume(isWanted: () => boolean) {
    const { arm } = this
    const overlay = this.ofProgram!
    const code = await arm.follow(() => ({ legs: wayBack(arm, overlay.joints) }))
    const hasArrived = !code && (await arm.motion.ended)
    if (!isWanted()) return
    if (hasArrived) this.lay(overlay)
    else this.fail(textOf(code))
  }

  private lay(overlay: Overlay) {
    overlay.isResting = false
    this.arm.motion.lay(overlay)
  }

  private overlayOf({ task, over }: Caller) {
    const known = this.overlays.get(over)
    if (known) return known

    const isOfProgram = task >= MAIN_TASK
    const overlay = new Overlay(this.arm, (fault) => {
      const isPause = isOfProgram && this.moves.isHeld
      if (fault || !isPause) this.fail(textOf(fault))
    })
    this.overlays.set(over, overlay)
    if (isOfProgram) this.ofProgram = overlay
    over.addEventListener('abort', () => {
      for (const [id, one] of this.begun) if (one.overlay === overlay) this.begun.delete(id)
      overlay.end()
      this.arm.motion.update()
    })
    return overlay
  }
}
