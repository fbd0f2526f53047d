import { OperationalMode } from '@/shared/robot/constants'

/** What people set on the box, as it leaves the factory. */
export const factorySettings = {
  lang: 'en',
  unit: 'Metric',
  angleUnit: 'angle' as 'radian' | 'angle',
  operationModel: {
    operationalMode: OperationalMode.Manual as OperationalMode,
    linkMode: 0 as 0 | 1,
  },
  editRunningProgram: 'ask' as 'disable' | 'stop' | 'ask',
  loopForever: 0,
  speedInAutomatic: true,
  speedStep: 10, // %
  constrainedFreeDrive: 'close' as 'open' | 'close',
  primaryHmi: 'vistrel',
  /** By the kind of password; see `hashPassword`. */
  passwords: {} as Record<string, string | undefined>,
  /** The names that people gave to the arms, by the controller's names. */
  armNames: {} as Record<string, string | undefined>,
  robotNumber: 'VR050000000001',
  controlBoxNumber: 'VB010000000001',
  installedAt: '2025-01-15 08:00:00',
  freeDisk: 74, // %
  /** The open files, by their paths. */
  program: '/pick-and-place.pro',
  installation: '/default.ins',
}
export type Settings = typeof factorySettings
