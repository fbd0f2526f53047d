import { angle, length } from '@/shared/formats/units'

/** The place of a pass. Its turns are in degrees, whatever poses are shown in. */
export const PLACES = [
  { key: 'y', label: 'Y', quantity: length },
  { key: 'z', label: 'Z', quantity: length },
  { key: 'a', label: 'A', quantity: angle },
  { key: 'b', label: 'B', quantity: angle },
] as const
