import { acceleration, angularAcceleration, angularSpeed, speed } from '@/shared/formats/units'

/** How forms show each speed and acceleration. */
export const SPEEDS = {
  jointSpeed: { caption: 'Joint Speed', quantity: angularSpeed, range: 'Speed range: ' },
  jointAcceleration: {
    caption: 'Joint Acceleration',
    quantity: angularAcceleration,
    range: 'Acceleration range:',
  },
  toolSpeed: { caption: 'Tool Speed', quantity: speed, range: 'Speed range: ' },
  toolAcceleration: {
    caption: 'Tool Acceleration',
    quantity: acceleration,
    range: 'Acceleration range:',
  },
} as const
