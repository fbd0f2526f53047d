import {
  acceleration,
  angle,
  angularAcceleration,
  angularSpeed,
  length,
  speed,
} from '@/shared/formats/units'
import { ExternalAxisType } from '@/shared/wire/external-axes'

/** How an axis of each kind is named, drawn and measured. */
export const KINDS = {
  [ExternalAxisType.LINE]: {
    name: 'Linear Guide',
    text: 'Supports linear robot movement',
    icon: 'rail',
    position: length,
    speed,
    acceleration,
  },
  [ExternalAxisType.ROTATE]: {
    name: 'Positioner',
    text: 'Supports multi-angle rotational positioning',
    icon: 'positioner',
    position: angle,
    speed: angularSpeed,
    acceleration: angularAcceleration,
  },
} as const

/** Nothing for an axis whose kind isn't chosen. Of those that the controller lists it may come as text. */
export const kindOf = (type: number | string | null) =>
  type === null ? undefined : (KINDS[type as ExternalAxisType] as Kind | undefined)
export type Kind = (typeof KINDS)[ExternalAxisType]
