import { plus, times } from '@/shared/geometry/frame'

/** What the belt really is, which a calibration must find. In m, in the base. */
export const TRUTH = {
  /** Of the top of a workpiece whose middle is at the sensor. */
  sensorPlace: [0.45, -0.4, 0.2],
  direction: [0, 1, 0],
  countsPerMetre: 8000,
  workpieceLength: 0.08,
  /** High while a workpiece is at the sensor. */
  sensorInput: 'DI15',
  /** The standard output that lets the feeder lay workpieces. */
  feederPin: 15,
}

const LAID_BEFORE = 0.1 // m before the sensor
const FALLS_OFF = 1.2 // m from the sensor
const FEEDER_SPACING = 0.6 // m
const LONGEST_STEP = 0.05 // s: after a hang it goes on, as the arm does

/** The one belt of the cell. It moves whenever somebody looks, by the time that has passed. */
export class Belt {
  /** m/s */
  speed = 0.1
  /** Hears of the sensor at the very place where it switches, however fast the belt is. */
  whenSensed: (isCovered: boolean) => void = () => {}
  private travel = 0
  /** The travel at which the middle of each is at the sensor; the latest last. */
  private workpieces: number[] = []
  private movedAt = performance.now()

  constructor(private pace: number) {}

  get count() {
    return Math.round(this.travel * TRUTH.countsPerMetre)
  }

  /** Of the middle of the top of each workpiece; the latest last. */
  get places() {
    return this.workpieces.map((at) =>
      plus(TRUTH.sensorPlace, times(TRUTH.direction, this.travel - at)),
    )
  }

  /** On the side from which the belt comes. */
  lay() {
    this.workpieces.push(this.travel + (this.speed < 0 ? -LAID_BEFORE : LAID_BEFORE))
  }

  feed() {
    const last = this.workpieces.at(-1)
    if (last === undefined || Math.abs(this.travel - last) > FEEDER_SPACING - LAID_BEFORE)
      this.lay()
  }

  clear() {
    this.workpieces = []
    this.whenSensed(false)
  }

  catchUp() {
    const now = performance.now()
    const seconds = Math.min((now - this.movedAt) / 1000, LONGEST_STEP) * this.pace
    this.movedAt = now
    this.moveBy(this.speed * seconds)
  }

  moveBy(distance: number) {
    const [from, to, sense] = [this.travel, this.travel + distance, Math.sign(distance)]
    const half = TRUTH.workpieceLength / 2
    const edges = this.workpieces
      .flatMap((at) => [
        { at: at - half, isCovered: sense > 0 },
        { at: at + half, isCovered: sense < 0 },
      ])
      .filter(({ at }) => at > from !== at > to)
      .sort((a, b) => (a.at - b.at) * sense)
    for (const { at, isCovered } of edges) {
      this.travel = at
      this.whenSensed(isCovered)
    }
    this.travel = to
    this.workpieces = this.workpieces.filter((at) => Math.abs(to - at) < FALLS_OFF)
  }
}
