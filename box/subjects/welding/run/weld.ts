import { minus, plus, rotated, type Vector } from '@/shared/geometry/frame'
import type { Box } from '../../../box'
import { legOf, timeOf, tipAt, type Course } from '../../../controller/arm-course'
import type { OffsetStep } from '../../../controller/arm-offsets'
import { DISTURBED } from '../../../controller/program-moves'
import { beadsOf } from './beads'
import { pieceAt, type Piece, type Span, type Stretch } from './stretch'
import type { Torch } from './torch'
import { Tracker } from './tracking'
import type { Travel } from './travel'
import { weaveAt } from './weaving'

const HEADING_OVER = 0.003 // m to each side: at a corner the weave turns within them

export interface Tools {
  box: Box
  travel: Travel
  torch: Torch
  /** Tells the pages to which node the torch is on its way. */
  reach(line: number): void
}

/** A stretch while it is welded: bead by bead, with weaving and tracking on top of its way. */
export class Weld {
  private course: Course = { legs: [] }
  private bead?: Span
  private tracked?: { piece: Piece; tracker: Tracker }
  /** Of the joint, from the way. It stays after a tracking. */
  private aside: Vector = [0, 0, 0]

  /** `distance`: how far along the stretch the torch is, in m. */
  constructor(
    private tools: Tools,
    private stretch: Stretch,
    public distance: number,
  ) {}

  /** From where the torch stands on it to its end. */
  async run() {
    const { box, travel, torch } = this.tools
    const { way, pieces, tool } = this.stretch
    const offset = { tool, next: (step: OffsetStep) => [...this.shiftFor(step), 0, 0, 0] }
    await box.program.offsets.begin(travel.caller, this, () => offset)

    for (const { from, to } of beadsOf(pieces)) {
      if (to <= this.distance) continue
      await this.goOn(from)
      this.bead = { from: this.distance, to }
      await this.goOn(to)
      this.bead = undefined
      await torch.finish(pieces.find((piece) => piece.to >= to)!.craft)
    }
    await this.goOn(way.length)
    await box.program.offsets.end(travel.caller, this)
  }

  private async goOn(to: number) {
    const { box, travel, torch } = this.tools
    const { way, pieces } = this.stretch
    const { bead, distance: from } = this
    if (to <= from) return
    const { tool_speed, tool_acc } = travel.motion
    const legs = pieces
      .filter((piece) => piece.to > from && piece.from < to)
      .map((piece) => ({
        ...legOf(
          way,
          bead && !travel.isFast ? piece.craft.motion.welding_speed : tool_speed,
          tool_acc,
        ),
        from: Math.max(from, piece.from),
        to: Math.min(to, piece.to),
      }))
    const course = (this.course = { legs })

    // The course begins anew after each pause, once the arm is back where the arc went out.
    await box.program.moves.go(travel.caller, async () => {
      if (bead) await torch.strike(pieceAt(pieces, this.distance).craft)
      return box.arm.follow(() => course)
    })
    this.catchUp(0)
    travel.caller.signal.throwIfAborted()
    if (timeOf(course.legs) > 0) throw new Error(DISTURBED)
  }

  /** Takes note of how far the arm has come. */
  private catchUp(seconds: number) {
    const before = this.distance
    this.distance = this.course.legs[0]?.from ?? before
    const { craft } = pieceAt(this.stretch.pieces, before)
    this.tools.torch.keep(craft, this.distance - before, seconds)
  }

  private shiftFor({ seconds, onWay }: OffsetStep) {
    const { box, travel, reach } = this.tools
    if (box.arm.motion.isOnCourse) this.catchUp(seconds)
    const { distance, bead } = this
    const piece = pieceAt(this.stretch.pieces, distance)
    reach(piece.line)
    if (piece.isTracked) this.aside = this.trackerOf(piece).asideAt(distance - piece.from)
    if (!bead || travel.isFast || !piece.craft.motion.weave) return this.aside

    const place = {
      gone: distance - bead.from,
      left: bead.to - distance,
      heading: minus(this.tipAt(distance + HEADING_OVER), this.tipAt(distance - HEADING_OVER)),
      axis: rotated(onWay.rotation, [0, 0, 1]),
    }
    return plus(this.aside, weaveAt(place, piece.craft.motion))
  }

  private trackerOf(piece: Piece) {
    const { arm, lineLaser } = this.tools.box
    const look = () => lineLaser.locate(arm.joints)
    if (this.tracked?.piece !== piece)
      this.tracked = {
        piece,
        tracker: new Tracker(this.tipAt(piece.from), this.tipAt(piece.to), look),
      }
    return this.tracked.tracker
  }

  private tipAt(distance: number) {
    return tipAt(this.stretch.way.at(distance), this.stretch.tool)
  }
}
