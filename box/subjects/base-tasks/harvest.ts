import { distanceBetween } from '@/plugins/mobile-base/curves'
import { LIFT_AXIS } from '@/shared/robot/lift'
import type { Box } from '../../box'
import { failure } from '../../controller/failure'
import type { ScriptFunctions } from '../../subject'
import { placeIn, type Grid } from '../pallets'
import { tripTo } from './trips'
import { stationOf } from './ways'

const IN_VIEW = 1 // m from the middle of the base
const LIFT_ACCELERATION = 1.5 // m/s²

export function harvest(box: Box): ScriptFunctions {
  const { arm, baseLog, bin, orchard, program, vehicle } = box
  const fruitInView = () =>
    orchard.fruit.find((fruit) => distanceBetween(fruit, vehicle.truePose) <= IN_VIEW)

  return {
    /** In m and m/s. */
    async liftColumn(height: number, speed: number) {
      const { axes } = arm
      const place = axes.placeOf(LIFT_AXIS)
      if (place < 0) throw failure('There is no axis "{}"', LIFT_AXIS)
      await program.moves.goAxes(this, () => axes.move([height], LIFT_ACCELERATION, speed, [place]))
    },

    isFruitInView: () => !!fruitInView(),

    /** The joints with the last one at this angle. */
    cutterJoints: (angle: number) => arm.onWay.with(-1, angle),

    cutFruit() {
      const cut = fruitInView()
      orchard.fruit = orchard.fruit.filter((fruit) => fruit !== cut)
    },

    /** The bin has as many places as the node says that last used it. */
    isBinFull(places: number) {
      bin.places = places
      return bin.filled >= places
    },

    /** Between the corners, or at the height `z`. */
    nextBinPlace(grid: Grid, z?: number) {
      const place = placeIn(grid, bin.filled + 1)
      return place.with(2, z ?? place[2])
    },

    fillBin() {
      bin.filled++
      baseLog.add(`Bin: place ${bin.filled} of ${bin.places} is filled`)
    },

    /** Gives whether it has brought the bin to the station. */
    async deliverIfFull(name: string) {
      const station = stationOf(name)
      if (!bin.filled || bin.filled < bin.places) return false
      await tripTo(box, vehicle.pose, station)(this)
      return !this.signal.aborted
    },

    replaceBin() {
      bin.filled = 0
      baseLog.add('Bin: replaced')
    },
  }
}
