/**
 * Turns the number of a safety action into an English name by its place in a list, so the order of
 * both lists must stay. A number past the end gets a made-up name: output 9 becomes "Safety Output
 * Action9".
 */
const INPUTS = [
  'Unassigned',
  'Emergency Stop',
  'Safeguard Stop',
  'Safeguard Reset',
  'Enable Device',
  'Operational Mode',
  'HandGuide',
  'Reduced Mode',
  'Auto Mode Safeguard Stop',
  'Auto Mode Safeguard Reset',
] as const

const OUTPUTS = [
  'Unassigned',
  'High when Internal Emergency Stop',
  'Low when Internal Emergency Stop',
  'Robot Moving',
  'Robot Not Moving',
  'Reduced Mode',
  'Not Reduced Mode',
  'Safe Home',
  'Robot Not Stopping',
] as const

export type SafetyActionName = (typeof INPUTS | typeof OUTPUTS)[number]

// What a safety input or output does, in English.
export const safetyInputName = (action: number): string =>
  INPUTS[action] ?? `Safety Input Action${action}`
export const safetyOutputName = (action: number): string =>
  OUTPUTS[action] ?? `Safety Output Action${action}`
