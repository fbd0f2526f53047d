import { mass, type Quantity } from '@/shared/formats/units'

/** What the arm carries is shown to the gram. */
export const payloadMass: Quantity = (units) => ({
  ...mass(units),
  digits: 3,
  unit: units.system === 'IMPERIAL' ? 'lb' : 'KG',
})
