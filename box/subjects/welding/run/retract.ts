import type { Box } from '../../../box'
import { tell, Told } from './messages'
import type { SeamProgress } from './seam'

const braced = (values: readonly number[]) =>
  `{${values.map((value) => value.toFixed(6)).join(',')}}`

/** Where the last run was stopped, and whether the next one is to begin there. */
export class Retract {
  private stop?: { seam: string; progress: SeamProgress }
  /** In m. Not set: the next run begins at the beginning. */
  private distance?: number

  constructor(private box: Box) {}

  /** `seam` tells that seam from any other, and from itself after an edit. */
  remember(seam: string, progress: SeamProgress) {
    const { arm, reports } = this.box
    this.stop = { seam, progress }
    tell(reports, Told.retractPoint, `${braced(arm.pose)}|${braced(arm.joints)}`)
    tell(reports, Told.isRetractLocked, false)
  }

  /** False: there is no stop to go back to. */
  set(distance?: number) {
    if (distance !== undefined && !this.stop) return false
    this.distance = distance
    return true
  }

  /** Where a run of these seams begins, if not at their beginning. Either way the stop is forgotten. */
  take(seams: string[]) {
    const { stop, distance } = this
    this.stop = this.distance = undefined
    if (!stop || distance === undefined || !seams.includes(stop.seam)) return undefined
    const progress = { ...stop.progress, distance: Math.max(0, stop.progress.distance - distance) }
    return { seam: seams.indexOf(stop.seam), progress }
  }
}
