/*
 * Turns the values of a craft or a set into short texts for tables, node rows and fact lists. A
 * craft first passes through `valuesOf`; then `cellOf` formats one field by its row in the table,
 * `reading` shortens it and adds the unit, and the summaries put several readings together. Units
 * and language are looked up at each call, so nothing is kept here, and a text has to be made
 * again after either changes.
 */
import { roundTo } from '@/shared/formats/numbers'
import { length, show } from '@/shared/formats/units'
import type { EditWeldParam, MultiPassBasicConfig } from '@/shared/wire/welding-crafts'
import { measured, units } from '@/store/units'
import { t, tr } from '@/texts'
import type { TextKey } from '@/texts/rows'
import { CRAFT_FIELDS, valuesOf, type CraftKey, type CraftValues } from './fields'

/**
 * Undefined for a field of choices, which has no quantity.
 */
export const unitOf = (key: CraftKey) => CRAFT_FIELDS[key].quantity?.(units.value).unit

/** A number with two decimals and without its unit, or the short name of a choice. */
export function cellOf(values: CraftValues, key: CraftKey) {
  const { quantity, choices, shortChoices = choices } = CRAFT_FIELDS[key]
  // A missing value becomes NaN, and false and true become 0 and 1, which then serve as indexes
  // into the choices.
  const value = Number(values[key])
  if (quantity) return Number.isNaN(value) ? '' : show(value, quantity, units.value)
  // With two choices, any value but 0 means the second, so a `weld_type` of 3 still gets a name. A
  // longer list is indexed as it is: a `weave` of 7 gives 'Unknow'.
  const isEitherOr = shortChoices!.length === 2
  return tr(shortChoices![isEitherOr && value ? 1 : value] ?? 'Unknow')
}

const WEAVES: TextKey[] = [
  'weldingNameSpace.Weaving Enum 0',
  'weldingNameSpace.Weaving Enum 1',
  'weldingNameSpace.Weaving Enum 2',
  'weldingNameSpace.Weaving Enum 3',
  'weldingNameSpace.Weaving Enum 4',
  'weldingNameSpace.Weaving Enum 5',
]
const weaveName = ({ weave }: CraftValues) => tr(WEAVES[weave] ?? 'Unknow')

/** Where a summary leaves out decimals that are zero. */
const BRIEF: CraftKey[] = ['current', 'voltage', 'frequency']

function reading(values: CraftValues, key: CraftKey) {
  const cell = cellOf(values, key)
  // The check of `cell` keeps a missing value empty, since Number('') would make it 0. Otherwise
  // '160.00' becomes '160' and '1.50' becomes '1.5'.
  const value = cell && BRIEF.includes(key) ? String(roundTo(Number(cell), 2)) : cell
  return { value, unit: unitOf(key) }
}

/** For a row of the node list: ["10.00mm/s 160A 20V", "Sine Weaving 1.5Hz 3.00mm"]. */
export function craftLines(craft: EditWeldParam) {
  const values = valuesOf(craft)
  // Only for fields with a quantity: for others `unitOf` gives undefined, which would end up in
  // the text.
  const line = (...keys: CraftKey[]) =>
    keys.map((key) => reading(values, key).value + unitOf(key)).join(' ')
  const weaving = `${weaveName(values)} ${line('frequency', 'amplitude')}`
  // A `weave` of 0 is no weaving, so the second line is left out whatever frequency and amplitude
  // are stored.
  return [line('welding_speed', 'current', 'voltage'), ...(values.weave ? [weaving] : [])]
}

/** For a `<fact-list>`. */
export function craftFacts(craft: EditWeldParam) {
  const values = valuesOf(craft)
  const fact = (caption: string, key: CraftKey) => ({ caption, ...reading(values, key) })
  // Drawn after the mode's name: 0 gives the even pattern, any other value the one that ends on a
  // weld.
  const pattern = values.intermittent_mode ? '| -- -- -|' : '| -- -- |'
  const hasGaps = values.is_intermittent_welding
  const weaving = [
    fact(t('weldingNameSpace.Frequency'), 'frequency'),
    fact(t('weldingNameSpace.Amplitupe'), 'amplitude'),
  ]
  const gaps = [
    { caption: t('Mode'), value: `${cellOf(values, 'intermittent_mode')} ${pattern}` },
    fact(t('weldingNameSpace.Weld length'), 'intermittent_weld_length'),
    fact(t('weldingNameSpace.Weld gap'), 'intermittent_non_weld_length'),
  ]
  // The rows for weaving and gaps appear only while each is on, so the length of the list varies;
  // their stored values remain in the craft.
  return [
    fact(t('weldingNameSpace.Speed'), 'welding_speed'),
    fact(t('Current'), 'current'),
    fact(t('Voltage'), 'voltage'),
    { caption: t('weldingNameSpace.Weaving'), value: weaveName(values) },
    ...(values.weave ? weaving : []),
    {
      caption: t('weldingNameSpace.Intermittent'),
      value: t(hasGaps ? 'weldingNameSpace.ON' : 'weldingNameSpace.OFF'),
    },
    ...(hasGaps ? gaps : []),
  ]
}

/** By `weld_type`. */
export const positionNames = () => [t('weldingNameSpace.PA'), t('weldingNameSpace.PB')]

/** For a `<fact-list>`. */
export const setFacts = ({ radius, weld_type }: Omit<MultiPassBasicConfig, 'name'>) => [
  { caption: t('weldingNameSpace.Fillet Radius'), ...measured(radius, length) },
  { caption: t('weldingNameSpace.Weld Types'), value: positionNames()[weld_type] ?? '' },
]
