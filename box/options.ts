import { merge } from './gather'
import type { BoxOptions, Subject } from './subject'

declare module './subject' {
  interface BoxOptions {
    address: string
    name: string
    interfaceVersion: string
    controlBoxType: string
    robotType: string
    /** How much faster than a real arm this one moves and powers up. */
    pace: number
    /** How many clients can be connected at once. */
    clientLimit: number
    /** ms without any answer while it restarts. */
    restartTime: number
    /** Where its state is kept; without a folder it ends with the process. */
    folder?: string
    /** Begin as it left the factory. */
    isReset?: boolean
  }
}

const OWN = {
  address: '127.0.0.1',
  name: 'Simulated box',
  interfaceVersion: '1.42.0',
  controlBoxType: 'VB1',
  robotType: 'VR5',
  pace: 1,
  clientLimit: 1,
  restartTime: 3000,
}

export const defaultOptions = (subjects: Subject[]) =>
  merge<BoxOptions>('option', [OWN, ...subjects.map((one) => one.options)])
