/*
 * Defines the conveyor tracking node: its fields, first children, title, checks and reaction to
 * changes. The flags in the fields and the children describe the same choices, so afterChange adds
 * or removes a child whenever its field changes.
 */
import { bool, choice, int32 } from '@/program/model/fields'
import { kind } from '@/program/model/kind'
import { valuesOf } from '@/program/model/values'
import { makeFolder, makeStandby, partsOf, setFolder, setStandby } from './children'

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
  // These children match the defaults of standby_point_flag and stop_action_flag, which are both
  // true.
  firstChildren: (draft) => [
    makeStandby(draft),
    makeFolder(draft, 'Tracking Motion'),
    makeFolder(draft, 'Stop Action'),
  ],
  // Ids count from 0 but are shown from 1, so id 0 ends in 1. The default -1 shows the bare name.
  title: ({ conveyor_id: id }, { t }) =>
    id < 0 ? t('Conveyor') : `${t('Conveyor')}:${t('Conveyor_')}${id + 1}`,
  missing({ conveyor_id: id }, known, node) {
    // Only a plain false means that the conveyor is gone; an undefined answer is not reported.
    if (id < 0 || known.has('conveyor', String(id)) === false) return ['conveyor_id']
    return partsOf(node) ? [] : ['children']
  },
  afterChange(draft, { id, node }, changed) {
    const { standby_point_flag: hasStandby, stop_action_flag: hasStop } = changed
    if (hasStandby !== undefined) setStandby(draft, id, hasStandby)
    if (hasStop !== undefined) setFolder(draft, id, 'Stop Action', hasStop)
    if (!('start_action_queue_type' in changed || 'start_action_type' in changed)) return
    // The pair is read from the node, because changed may hold only one of the two. RESERVE_QUEUE
    // with ABANDON_TRACKING gives false, and ASK gives true whatever the other says.
    const { start_action_queue_type: queue, start_action_type: unfinished } = valuesOf(node)
    const mayResume =
      queue === 'ASK' || (queue === 'RESERVE_QUEUE' && unfinished === 'CONTINUE_TRACKING')
    setFolder(draft, id, 'Resume Action', mayResume)
  },
})
