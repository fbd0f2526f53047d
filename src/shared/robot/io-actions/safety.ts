import { CUSTOM_ACTIONS } from '.'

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

/** A row of the safety settings has its function in `actionEnum`, a channel of the I/O lists in `safety_action`. */
type Key = 'actionEnum' | 'safety_action'
type Item = Partial<Record<Key | 'action' | 'customAction', number>>

function nameIn(names: readonly string[], unknown: string, number: number | undefined, key: Key) {
  if (number === 0 && key !== 'actionEnum') return '- -'
  return names.find((_, place) => place === number) ?? `${unknown}${number}`
}

/** What a safety input does, in English. One without any function may serve the start-up. */
export function safetyInputName(item: Item, key: Key = 'actionEnum') {
  const { safety_action, action, customAction = 0 } = item
  if (safety_action === 0 && action === 0 && customAction > 0)
    return CUSTOM_ACTIONS[customAction] ?? nameIn(INPUTS, '', 0, key)
  return nameIn(INPUTS, 'Safety Input Action', item[key], key)
}

export const safetyOutputName = (item: Item, key: Key = 'actionEnum') =>
  nameIn(OUTPUTS, 'Safety Output Action', item[key], key)
