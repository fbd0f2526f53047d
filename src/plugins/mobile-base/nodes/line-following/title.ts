/*
 * Builds the title of a line-following node. Outside the steering edition it names the target and
 * direction, and only once `move_to_command` is on. In the steering edition it shows the route
 * from its first station to the target, or "Not Planned".
 */
import type { Wording } from '@/program/model/world'
import type { ProgramNode } from '@/shared/program/vuro-program'
import { hasShortTitle } from '../common/titles'
import { ARROW, middleOf } from './route'

interface Shown {
  advanced_point: string
  path: string
  route_planning_stations: string
  direction: string
  move_to_command: boolean
}

export function titleOfRoute(v: Shown, wording: Wording, parent?: ProgramNode) {
  const { t, isSteering } = wording
  const target = v.advanced_point
  const direction = t(v.direction === 'backward' ? 'agv_ts_np.,backward' : 'agv_ts_np.,forward')

  if (!isSteering) {
    const goal = [t('agv_ts_np.:target station point'), target, direction].filter(Boolean).join(' ')
    return `${t('AMR')} ${t('agv_ts_np.Line Following')}${v.move_to_command ? goal : ''}`
  }

  const [first] = middleOf(v)
  // Without a middle station, any stored text makes the route start at its own target: `[]` with
  // target C gives `C->C`.
  const start = first ?? (v.route_planning_stations && target)
  // The short form needs a middle station. Path `A->B` with target C gives `A->C,backward`; a lone
  // target gives "Not Planned".
  const route = hasShortTitle(wording, parent)
    ? first && target && first + ARROW + target + direction
    : target && ` ${start && start + ARROW}${target} ${direction}`
  return `${t('AMR')} ${t('agv_ts_np.Line Following:')}${route || t('agv_ts_np.Not Planned')}`
}
