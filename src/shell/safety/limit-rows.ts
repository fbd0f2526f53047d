import * as quantities from '@/shared/formats/units'
import type { TextKey } from '@/texts/rows'

/** The robot's limits, in the order of a profile's lists. The page that edits them shows only some. */
export const limitRows: { title: TextKey; quantity: quantities.Quantity; isEdited?: true }[] = [
  { title: 'Power', quantity: quantities.power, isEdited: true },
  { title: 'Momentum', quantity: quantities.momentum },
  { title: 'Stopping Time', quantity: quantities.millisecond },
  { title: 'Stopping Distance', quantity: quantities.length },
  { title: 'Tool Speed', quantity: quantities.speed, isEdited: true },
  { title: 'Tool Force', quantity: quantities.force },
  { title: 'Elbow(joint3) Speed', quantity: quantities.speed },
  { title: 'Elbow(joint3) Force', quantity: quantities.force },
]
