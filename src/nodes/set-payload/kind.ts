/*
 * Defines the node's fields, title and dependencies. A payload passed to the first callbacks
 * supplies name, mass and cog together; without one they start at '', 0 and [0, 0, 0].
 */
import { choice, float64, nameOf, numbers } from '@/program/model/fields'
import { kind } from '@/program/model/kind'
import { length, mass, show } from '@/shared/formats/units'

export default kind({
  type: { tree: 'SetPayloadNode', document: 'SetPayload' },
  icon: 'setPayload',
  tile: { tab: 'basic', order: 10, label: 'Payload ' },
  fields: {
    cog: numbers([0, 0, 0], { first: ({ payload }) => payload?.cog ?? [0, 0, 0] }), // m
    mass: float64(0, { first: ({ payload }) => payload?.mass ?? 0 }), // kg
    type: choice(['PAYLOAD_SELECTION', 'CUSTOM_PARAMETERS']),
    payload: nameOf('payload', { first: ({ payload }) => payload?.name ?? '' }),
  },
  title(v, { t, nameText, units }) {
    if (v.type === 'PAYLOAD_SELECTION') return t('SetPayload: ') + nameText(v.payload)
    const cog = v.cog.map((part) => Number(show(part, length, units)))
    return `${t('SetPayload: ')}${Number(show(v.mass, mass, units))}/[${cog.join(',')}]`
  },
  // Custom parameters refer to no named payload, so a name left over in the field creates no
  // dependency.
  needs: ({ type }) => (type === 'PAYLOAD_SELECTION' ? ['payload'] : []),
})
