/*
 * Turns a set of joint limits into two tables, one for positions and one for speeds, with a row
 * per joint and a column per limit list. The fixed layout gives titles, units and captions;
 * tablesOf translates them and fills in the values. Whether a column can be edited depends on
 * jointLimitFaults.
 */
import { angle, angularSpeed, type Quantity } from '@/shared/formats/units'
import {
  jointLimitBounds,
  withJointLimit,
  type JointLimitList,
  type JointLimitName,
} from '@/shared/robot/limit-entries'
import { jointLimitFaults } from '@/shared/robot/limit-faults'
import type { JointLimitSet } from '@/shared/wire/safety'
import { t } from '@/texts'
import type { TextKey } from '@/texts/rows'
import type { LimitColumn } from '../../widgets/limit-columns'

interface Table {
  title: TextKey
  quantity: Quantity
  note: string
  /**
   * The list comes first, then its captions: two in the position table, one in the speed table.
   */
  columns: [list: JointLimitList, ...captions: TextKey[]][]
}

const TABLES: Table[] = [
  {
    title: 'Position range',
    quantity: angle,
    note: '+2°/-2°',
    columns: [
      ['jointMinPositions', 'Range', 'Minimum'],
      ['jointMaxPositions', 'Range', 'Maximum'],
      ['normalMin', 'Normal Mode', 'Minimum'],
      ['normalMax', 'Normal Mode', 'Maximum'],
      ['reducedMin', 'Reduced Mode', 'Minimum'],
      ['reducedMax', 'Reduced Mode', 'Maximum'],
    ],
  },
  {
    title: 'Max Speed',
    quantity: angularSpeed,
    note: '-11°/s',
    columns: [
      ['jointMaxVelocity', 'Maximum'],
      ['speedlimitNormal', 'Normal Mode'],
      ['speedlimitReduced', 'Reduced Mode'],
    ],
  },
]

export function tablesOf(set: JointLimitSet) {
  const faults = jointLimitFaults(set)
  // A list without a key in the faults gets no entry, so its column only shows values.
  const isEdited = (list: JointLimitList): list is JointLimitName => list in faults

  // The first column's list sets the number of rows; place 0 is titled Joint1.
  return TABLES.map(({ title, quantity, note, columns }) => ({
    title: t(title),
    note,
    rows: set[columns[0][0]].map((_, place) => ({ place, title: t('Joint%1', place + 1) })),
    columns: columns.map(([list, ...captions]): LimitColumn<JointLimitSet> => ({
      captions: captions.map((caption) => t(caption)),
      values: set[list],
      quantity: () => quantity,
      entry: isEdited(list)
        ? {
            faults: faults[list],
            bounds: (joint) => jointLimitBounds(set, list, joint),
            // Works on the stored set handed in, not on the one the table was built from.
            enter: (stored, joint, value) => withJointLimit(stored, list, joint, value),
          }
        : undefined,
    })),
  }))
}
