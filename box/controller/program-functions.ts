import { pause } from '@/shared/waiting/pause'
import type { ControllerLogLevel } from '@/shared/robot/constants'
import type { Joints, Pose } from '@/shared/wire/robot'
import { armConfiguration } from './arm-configuration'
import type { Program, Robot } from './program'

const { v_joint_default, a_joint_default } = armConfiguration.Joint
const { v_tool_default, a_tool_default } = armConfiguration.Tool
const { sin, cos, tan, asin, acos, atan2, sqrt, abs, floor, ceil } = Math

/** How the page shows a message of a program. */
const Popup = { message: 0, boolean: 2, integer: 3, number: 4, text: 5 } as const

/** What a script can call. Lengths in m, angles in rad, times in s. */
export function programFunctions({ arm, io, registers, reports }: Robot, program: Program) {
  const ask = (kind: Exclude<keyof typeof Popup, 'message'>) => (question: string) => {
    const answer = registers.next('_operator_value', program.signal)
    return reports.ask('INFO', ['Operator', question, Popup[kind]], answer)
  }

  return {
    /** Each node of the program begins with it. */
    setLabel: (line: number, _title: string) => program.enter(line),

    moveJoint: (
      joints: Joints,
      acceleration: number = a_joint_default,
      speed: number = v_joint_default,
    ) => program.move(() => arm.moveJoint(joints, acceleration, speed)),
    moveLine: (pose: Pose, acceleration: number = a_tool_default, speed: number = v_tool_default) =>
      program.move(() => arm.moveLine(pose, acceleration, speed)),
    getJointPositions: () => arm.joints,
    getTcpPose: () => arm.pose,

    sleep: (seconds: number) => pause(seconds * 1000, program.signal),

    /** Goes on when the operator says so, or ends the program. */
    async popup(title: string, text: string, level: ControllerLogLevel = 'INFO') {
      const answer = registers.next('_popup_continue_or_stop', program.signal)
      if (!(await reports.ask(level, [title, text, Popup.message], answer))) program.abort()
    },
    askBoolean: ask('boolean'),
    askInteger: ask('integer'),
    askNumber: ask('number'),
    askText: ask('text'),

    getDigitalInput: (pin: number) => io.read('standard', 'input', pin),
    getDigitalOutput: (pin: number) => io.read('standard', 'output', pin),
    setDigitalOutput: (pin: number, isOn: boolean) => io.write('standard', 'output', pin, isOn),

    sin,
    cos,
    tan,
    asin,
    acos,
    atan2,
    sqrt,
    abs,
    floor,
    ceil,
  }
}
