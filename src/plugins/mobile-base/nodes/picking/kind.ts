/*
 * Defines the picking node: a bin of rows and columns with its taught points, the outputs for
 * cutter and bin change, and the cutting angle and delay. Rows and columns are texts and turn into
 * counts in `points.ts`, which also decides what has to be taught.
 */
import { bool, float64, int32, nameOf, text } from '@/program/model/fields'
import { kind } from '@/program/model/kind'
import { resultVariable, taughtPoint } from '../common/fields'
import { ofBase } from '../common/record'
import { neededPoints } from './points'

export default kind({
  ...ofBase('VuroVisionPick', 16, 'agv_ts_np.Picking', 'harvestNodes'),
  icon: 'visual-picking',
  fields: {
    rows: text('3'),
    cols: text('4'),
    item_spec: text(''),
    corner_pose_1: taughtPoint('corner_pose_1'),
    corner_pose_2: taughtPoint('corner_pose_2'),
    corner_pose_3: taughtPoint('corner_pose_3'),
    corner_pose_4: taughtPoint('corner_pose_4'),
    center_bottom_pose: taughtPoint('center_bottom_pose'),
    basket_count: text('1'),
    need_unload_flag_variable: resultVariable(),
    prune_io_channel: nameOf('signal'),
    prune_io_level: bool(false),
    prune_io_channel_2: nameOf('signal'),
    prune_io_level_2: bool(false),
    basket_change_io_channel: nameOf('signal'),
    basket_change_io_level: bool(false),
    enable_cut_waypoint: bool(false),
    cut_waypoint: taughtPoint('cut_waypoint', { isMadeLater: true }),
    cut_pose: float64(60), // degrees of the last joint
    cut_delay: int32(100, { key: 'Integer_cut_delay' }),
  },
  title: (_, { t }) => t('agv_ts_np.Picking'),
  // A needed point is asked for if it is unset or known to be untaught. If `isTaught` gives
  // anything but false, the point passes. A bin of 1 by 4 asks for corners 1 and 4 and the bottom.
  missing: (v, known) =>
    neededPoints(v, known.can?.('palletLines'))
      .map(({ field }) => field)
      .filter((field) => !v[field] || known.isTaught(v[field]) === false),
})
