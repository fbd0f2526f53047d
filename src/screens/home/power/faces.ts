import type { RobotModeType } from '@/shared/robot/constants'

export interface Look {
  face: 'PowerOnStyle' | 'PayloadStyle' | 'EnableStyle' | 'RunningStyle'
  /** The panel's buttons can't be pressed in this mode. */
  isLocked?: boolean
}

/** What the power panel shows in each robot mode. In those that are missing it stays as it was. */
export const robotModeStyleTable: Partial<Record<RobotModeType, Look>> = {
  NoController: { face: 'PowerOnStyle' },
  Disconnected: { face: 'PowerOnStyle' },
  PowerOff: { face: 'PowerOnStyle' },
  PowerOn: { face: 'PayloadStyle', isLocked: true },
  Booting: { face: 'PayloadStyle', isLocked: true },
  Idle: { face: 'EnableStyle' },
  BrakeReleasing: { face: 'EnableStyle', isLocked: true },
  Running: { face: 'RunningStyle' },
}
