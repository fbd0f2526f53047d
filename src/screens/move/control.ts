import { computed, shallowReactive } from 'vue'
import { WaypointMoveType } from '@/shared/robot/move-request'
import { openRequest } from '@/shell/navigation/move'
import { has } from '@/store/has'
import { externalAxes } from '@/link/installation/external-axes'

/** What the operator moves: the arm, a group of external axes, or both. */
export const control = shallowReactive({
  type: WaypointMoveType.RobotOnly as WaypointMoveType,
  groupId: '',
  /** Whose rows are shown while both can be moved. */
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

export const groupName = computed(
  () => axisGroup.value?.groupName ?? openRequest.value?.externalAxisGroupName ?? '',
)

/** The axes that Auto takes along to a waypoint, and where to. Those that aren't known yet have no name. */
export const linkedAxes = computed(() => {
  const { targetExternalAxisPositions: positions = [] } = openRequest.value ?? {}
  if (!has.externalAxesInPrograms || isRobotOnly.value || !control.groupId) return []
  const axes = axisGroup.value?.children.filter(({ hasDefined = true }) => hasDefined)
  return positions.map((target, axis) => ({ name: axes?.[axis]?.name ?? '', target }))
})
