import { Arm } from './arm'
import type { WiredAxis } from './axes'
import { Program } from './program'
import { Io } from './io'
import { OperatingMode } from './mode'
import { Registers } from './registers'
import { Reports } from './reports'

/** The controller's own part of the box: all that its SDK reaches. `pace`: how much faster than real time all goes. */
export function bootRobot(pace: number, axes?: WiredAxis[]) {
  const reports = new Reports()
  const registers = new Registers()
  const arm = new Arm(reports, pace, axes)
  const io = new Io()
  return {
    reports,
    registers,
    arm,
    io,
    operating: new OperatingMode(reports),
    program: new Program({ arm, io, registers, reports }),
  }
}
