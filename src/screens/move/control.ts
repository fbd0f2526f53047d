import { computed, shallowReactive } from 'vue'
import { externalAxes } from '@/link/installation/external-axes'
import { WaypointMoveType } from '@/shared/robot/move-request'
import { openRequest } from '@/shell/navigation/move'
import { has } from '@/store/has'
import { movingGroup } from './axes/moves'

/** What the operator moves: the arm, a group of external axes, or both. */
export const control = shallowReactive({
  type: WaypointMoveType.RobotOnly as WaypointMoveType,
  groupId: '',
  /** Whose rows are shown while the arm and the axes can both be moved. */
  panel: 'robot' as 'robot' | 'externalAxis',
})

export const isRobotOnly = computed(
  () => control.type === WaypointMoveType.RobotOnly || !has.externalAxes,
)
export const isAxisOnly = computed(
  () => control.type === WaypointMoveType.ExternalAxisOnly && has.externalAxes,
)

export const axisGroup = computed(() =>
  externalAxes.groups.find(({ groupId }) => groupId === control.groupId),
)

/** Where the group's axes are when all stand so, in the group's own order. Nothing while one isn't known. */
export function groupPositions(positions: number[]) {
  const { names } = externalAxes
  const axes = axisGroup.value && movingGroup(axisGroup.value, { names, positions }, true).axes
  const own = axes?.map(({ position }) => position)
  return own?.every((position) => position !== undefined) ? own : undefined
}

/** A waypoint that was taught now would lack the axes that it is to take along. */
export const lacksAxes = computed(
  () =>
    has.externalAxesInPrograms &&
    !isRobotOnly.value &&
    (!externalAxes.isKnown || (!!control.groupId && !groupPositions(externalAxes.positions))),
)

/** The axes that Auto takes along to a waypoint, and where to. Those that the group lacks have no name. */
export const linkedAxes = computed(() => {
  const { targetExternalAxisPositions: positions = [] } = openRequest.value ?? {}
  if (!has.externalAxesInPrograms || isRobotOnly.value || !control.groupId) return []
  const axes = axisGroup.value?.children.filter(({ hasDefined = true }) => hasDefined)
  return positions.map((target, axis) => ({ name: axes?.[axis]?.name ?? '', target }))
})
