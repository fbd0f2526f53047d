import type { EditWeldParam } from '@/shared/wire/welding-crafts'
import type { Box } from '../../../box'
import { failure } from '../../../controller/failure'
import { countWelding } from '../records/statistics'
import type { Travel } from './travel'

const amperes = (stored: number) => stored / 1000

/** Gas, arc and crater of one run, and what it has welded. In a simulation only their times pass. */
export class Torch {
  /** From the strike to the end of the crater. */
  isLit = false
  /** Since it was last asked. */
  private hasBurnt = false
  private uncounted = { length: 0, seconds: 0, isVertical: false }

  constructor(
    private box: Box,
    private travel: Travel,
    private isReal: boolean,
  ) {}

  private get welder() {
    return this.isReal ? this.box.welder : undefined
  }

  /** Resolves when the arc burns with the weld's values. After a pause it begins again with the gas. */
  async strike(craft: EditWeldParam) {
    const { welder: values } = craft
    while (!this.isLit) {
      await this.travel.untilFree()
      this.welder?.gas(true)
      if (!(await this.lasts(values.delivery_time, craft))) continue
      this.welder?.strike(amperes(values.arc_current), values.arc_voltage)
      this.isLit = true
      await this.lasts(values.starting_arc_time, craft)
    }
    this.keep(craft)
  }

  /** While it welds: with this craft it has gone so far, in so many s. Throws when the arc is out. */
  keep({ welder: values, motion }: EditWeldParam, length = 0, seconds = 0) {
    if (!this.isLit) return
    this.demandArc()
    this.welder?.give(amperes(values.current), values.voltage)
    this.add(motion.weld_type !== 0, length, seconds)
  }

  /** False: a pause came between. */
  async lasts(seconds: number, { motion }: EditWeldParam) {
    const isWhole = await this.travel.wait(seconds, () => this.demandArc())
    if (isWhole && this.isLit) this.add(motion.weld_type !== 0, 0, seconds)
    return isWhole
  }

  /** The crater, and the gas after it. A pause cuts both short: the bead is done. */
  async finish(craft: EditWeldParam) {
    const { welder: values } = craft
    if (!this.isLit) return
    this.welder?.give(amperes(values.off_current), values.off_voltage)
    if (!(await this.lasts(values.arc_extinguishing_time, craft))) return
    this.putOut()
    await this.lasts(values.delivery_time, craft)
    this.welder?.gas(false)
  }

  /** Arc, wire and gas, at once. */
  cut() {
    this.putOut()
    this.welder?.gas(false)
  }

  /** A seam counts once it is done, if anything of it has burnt. */
  countSeam() {
    if (this.hasBurnt) countWelding(this.box, { seams: 1 })
    this.hasBurnt = false
  }

  private demandArc() {
    if (this.isLit && this.welder?.isBurning === false) throw failure('The arc has failed')
  }

  private putOut() {
    this.welder?.putOut()
    this.isLit = false
    this.count()
  }

  private add(isVertical: boolean, length: number, seconds: number) {
    if (!this.isReal) return
    if (isVertical !== this.uncounted.isVertical) this.count()
    const before = this.uncounted
    this.uncounted = {
      isVertical,
      length: before.length + length,
      seconds: before.seconds + seconds,
    }
    this.hasBurnt = true
  }

  private count() {
    const { uncounted } = this
    if (uncounted.length || uncounted.seconds) countWelding(this.box, uncounted)
    this.uncounted = { ...uncounted, length: 0, seconds: 0 }
  }
}
