/*
 * Moves one external axis by a single step in either direction. `stepAxis` hands `stepAxes` two
 * functions: one turns a list of positions into the next target list, the other turns such a list
 * into a move order. Both go through `axisAt`, which rebuilds the group around the list it is
 * given, so the names and the positions must keep the same order.
 */
import { externalAxes } from '@/link/installation/external-axes'
import { askPlace } from '@/link/motion/place'
import { arraysAlmostEqual } from '@/shared/formats/numbers'
import { isProgramMoving } from '@/store/getters'
import { has } from '@/store/has'
import { units } from '@/store/units'
import { axisGroup } from '../control'
import { stepsFrom } from '../jog/steps-from'
import { takeStep } from '../jog/take-step'
import { slideStep, steps } from '../steps'
import { isSlide, moveAxis, movingGroup, stepTarget } from './moves'

const ROUNDING = 1e-4 // m or rad

const stepAxes = stepsFrom(
  async () => (await askPlace({ withAxes: true })).axes,
  takeStep,
  (target) => isProgramMoving.value || arraysAlmostEqual(externalAxes.positions, target, ROUNDING),
)

/** An axis of the chosen group, if all stand at these positions. */
function axisAt(id: string, positions: number[]) {
  const { names } = externalAxes
  const group =
    axisGroup.value && movingGroup(axisGroup.value, { names, positions }, has.axisGroupMoves)
  return { group, axis: group?.axes.find((axis) => axis.id === id) }
}

export const stepAxis = (id: string, direction: -1 | 1) =>
  stepAxes(
    (positions) => {
      const { axis } = axisAt(id, positions)
      // Without a position `stepTarget` would reckon with NaN, so the list goes back unchanged.
      if (axis?.position === undefined) return positions
      const size = isSlide(axis) ? slideStep(units.value) : steps.joint
      const target = stepTarget(axis, direction * size)
      // At 0.50 with a step of 0.01 and a `maxDistance` of 0.505 the entry becomes 0.505; the
      // others are copied.
      return positions.with(externalAxes.names.indexOf(axis.name), target)
    },
    (target) => {
      const { group, axis } = axisAt(id, target)
      // The group was built from the target list, so `axis.position` is already the place to go
      // to.
      return axis && moveAxis(group!, axis, axis.position!)
    },
  )
