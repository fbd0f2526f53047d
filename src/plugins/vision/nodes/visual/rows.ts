/*
 * Decides which rows the vision form shows for a setup, and with which rules, units and first
 * values. The conditions match those by which the box script heeds a field, so a change here needs
 * the same change there.
 */
import type { NumberRules } from '@/kit/keyboard/number'
import { length, type Quantity } from '@/shared/formats/units'
import { units } from '@/store/units'
import { t } from '@/texts'

/** What decides which rows the form has. */
export interface Setup {
  isOwn: boolean
  isAbsolute: boolean
  givesOffset: boolean
}

/**
 * For a camera that isn't `isOwn`, both others must hold: an absolute one that gives a waypoint
 * shows no base pose.
 */
export const showsBasePose = ({ isOwn, isAbsolute, givesOffset }: Setup) =>
  isOwn || (isAbsolute && givesOffset)

/** A number that counts while its box is ticked. */
interface Limit {
  caption: string
  flag: 'auto_calibration_flag' | 'max_search_range_flag' | 'max_offset_flag'
  field: 'auto_calibration_attempts' | 'max_search_range' | 'max_offset'
  rules: NumberRules & { quantity?: Quantity }
  unit?: string
  /** What ticking the box gives it. */
  first: number
  isShown: boolean
}

/**
 * Converts from the unit on display to SI: with millimetres shown, 10,000 becomes 10 m.
 */
const lengthShownAs = (shown: number) => length(units.value).toSi(shown)

/**
 * A function and not a constant, so that texts and the length limit follow the current language
 * and unit at each call.
 */
const limits = ({ isOwn, givesOffset }: Setup): Limit[] => [
  {
    caption: t('Auto-calibration Count:'),
    flag: 'auto_calibration_flag',
    field: 'auto_calibration_attempts',
    rules: { onlyInteger: true, onlyPositive: true },
    unit: t('time(es)'),
    first: 2,
    isShown: isOwn,
  },
  {
    caption: t('Auto-Search Range:'),
    flag: 'max_search_range_flag',
    field: 'max_search_range',
    rules: { quantity: length },
    first: 0.1,
    isShown: isOwn,
  },
  {
    caption: t('Max Recognition Offset:'),
    flag: 'max_offset_flag',
    field: 'max_offset',
    rules: { quantity: length, min: 0, max: lengthShownAs(10_000), onlyPositive: true },
    first: 0.1,
    isShown: isOwn || givesOffset,
  },
]

export const limitsFor = (setup: Setup) => limits(setup).filter(({ isShown }) => isShown)
