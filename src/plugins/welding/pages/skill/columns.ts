/*
 * Builds the table of crafts: fixed columns for default, number, name and actions, with one
 * between them for each craft field that has a label.
 */
import type { Column } from '@/kit/controls/table'
import type { WeldCraftRecord } from '@/shared/wire/welding-crafts'
import { t, tr } from '@/texts'
import { CRAFT_FIELDS, CRAFT_KEYS, valuesOf, type CraftKey } from '../../crafts/fields'
import { cellOf, unitOf } from '../../crafts/summary'

function columnOf(key: CraftKey): Column<WeldCraftRecord> {
  // The heading falls back to the label, which is there because craftColumns filters out keys
  // without one.
  const { label, heading = label!, choices } = CRAFT_FIELDS[key]
  const text = (craft: WeldCraftRecord) => cellOf(valuesOf(craft), key)
  // Fields with choices get no unit and keep the default alignment.
  if (choices) return { key, text, caption: tr(heading), width: 150 }
  return { key, text, caption: `${tr(heading)} (${unitOf(key)})`, width: 140, align: 'right' }
}

export const craftColumns = (): Column<WeldCraftRecord>[] => [
  {
    key: 'hasDefault',
    caption: t('weldingNameSpace.Default'),
    width: 80,
    align: 'center',
    pin: 'left',
  },
  {
    key: 'number',
    caption: t('weldingNameSpace.ID'),
    // Counted from the row's place, so it isn't a lasting id of the craft.
    text: (_craft, index) => index + 1,
    width: 60,
    pin: 'left',
  },
  { key: 'name', caption: t('weldingNameSpace.Skill Name'), width: 150, pin: 'left' },
  ...CRAFT_KEYS.filter((key) => CRAFT_FIELDS[key].label).map(columnOf),
  { key: 'actions', caption: t('weldingNameSpace.Operate'), width: 128, pin: 'right' },
]
