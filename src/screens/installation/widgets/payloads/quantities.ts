import { length, mass, type Quantity } from '@/shared/formats/units'

export const payloadMass: Quantity = (units) => ({
  ...mass(units),
  unit: mass(units).unit.toLowerCase(),
  digits: 3,
})

/** The backend's numbers are shown and typed as lengths are. */
export const inertia: Quantity = (units) => ({ ...length(units), unit: '' })

export const COG_NAMES = ['CX', 'CY', 'CZ']
