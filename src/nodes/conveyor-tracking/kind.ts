import { bool, choice, int32 } from '@/program/model/fields'
import { kind } from '@/program/model/kind'

export default kind({
  type: { tree: 'ConveyorTrackingNode', document: 'ConveyorTracking' },
  icon: 'conveyorTracking',
  tile: {
    tab: 'advanced',
    order: 11,
    label: 'Conveyor Tracking',
    gate: { tree: 'conveyorNode', document: false },
  },
  fields: {
    conveyor_id: int32(-1), // from 0
    conveyor_tracking_target: choice(['NEW_WORKPIECE', 'PREVIOUS_WORKPIECE'], { only: 'tree' }),
    standby_point_flag: bool(true),
    standby_point_ignore_flag: bool(false),
    stop_action_flag: bool(true),
    stop_action_ignore_flag: bool(false, { only: 'tree' }),
    start_action_queue_type: choice(['CLEAR_QUEUE', 'RESERVE_QUEUE', 'ASK']),
    start_action_type: choice(['', 'ABANDON_TRACKING', 'CONTINUE_TRACKING']),
  },
  firstChildren(draft) {
    const { t } = draft.world
    const standby = draft.make('Waypoint')
    const request = { name: `${t('Standby Point')}_`, configType: 'FIXED_POSITION' } as const
    draft.want({ id: standby.id, field: 'waypoint', sort: 'waypoint', request })
    return [
      draft.make('Move', {}, [standby]),
      draft.make('Folder', { folder_name: t('Tracking Motion') }),
      draft.make('Folder', { folder_name: t('Stop Action') }),
    ]
  },
  title: ({ conveyor_id: id }, { t }) =>
    id < 0 ? t('Conveyor') : `${t('Conveyor')}:${t('Conveyor_')}${id + 1}`,
  missing: ({ conveyor_id }) => (conveyor_id < 0 ? ['conveyor_id'] : []),
})
