import { dot, lengthOf, minus, times, unit, type Vector } from '@/shared/geometry/frame'
import { failure } from '../../../controller/failure'

const AT_THE_END = 0.01 // m: from there on the sensor may look past the seam

export const NO_SEAM = 'The line laser sees no seam'

/** Keeps the tip on the joint along one straight line. The sensor looks ahead, so what it saw is used later. */
export class Tracker {
  private trail: { along: number; aside: Vector }[] = []
  private heading: Vector
  private length: number

  /** `look` gives the place of the joint that the sensor sees now. */
  constructor(
    private start: Vector,
    end: Vector,
    private look: () => Vector | undefined,
  ) {
    this.heading = unit(minus(end, start))
    this.length = lengthOf(minus(end, start))
  }

  /** How far the joint is from the line, so many m along it. Throws when the seam is lost. */
  asideAt(along: number): Vector {
    this.note()
    const [first] = this.trail
    const passed = this.trail.findLast((seen) => seen.along <= along)
    return passed?.aside ?? times(first.aside, along / first.along)
  }

  private note() {
    const [found, last] = [this.look(), this.trail.at(-1)]
    if (last && last.along >= this.length) return
    if (!found) {
      if (last && last.along >= this.length - AT_THE_END) return
      throw failure(NO_SEAM)
    }
    const fromStart = minus(found, this.start)
    const along = dot(fromStart, this.heading)
    if (!last || along > last.along)
      this.trail.push({ along, aside: minus(fromStart, times(this.heading, along)) })
  }
}
