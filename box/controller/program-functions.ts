/*
 * Builds the tables of functions that a script's calls are looked up in, split by which scripts
 * may use them. Each call runs with its caller as `this`, which carries the task and its abort
 * signals. Moves pass through `moves`, which handles pauses and stops, while questions wait on a
 * register for the operator's answer. What a function throws reaches the script as an error, and a
 * promise keeps only the calling task waiting.
 */
import { toScriptLiteral } from '@/shared/program/lua'
import type { ControllerLogLevel } from '@/shared/robot/constants'
import type { Joints, Pose } from '@/shared/wire/robot'
import { armConfiguration } from './arm-configuration'
import { failure } from './failure'
import type { Caller, ScriptFunctions } from './lua/run'
import type { Program, Robot } from './program'

const { v_joint_default, a_joint_default } = armConfiguration.Joint
const { v_tool_default, a_tool_default } = armConfiguration.Tool
const { sin, cos, tan, asin, acos, atan2, sqrt, abs, floor, ceil } = Math

/** How the page shows a message of a program. */
const Popup = { message: 0, translated: 1, boolean: 2, integer: 3, number: 4, text: 5 } as const
type Told = 'message' | 'translated'

const shown = (value: unknown) => (typeof value === 'string' ? value : toScriptLiteral(value))

/** What a script can call. Lengths in m, angles in rad, times in s. */
export function programFunctions(robot: Robot, program: Program) {
  const { arm, io, registers, reports } = robot
  const { moves } = program

  /** A page can't be told to close a question, so it stays even when a watched condition fails. */
  const ask = ({ over }: Caller, level: ControllerLogLevel, args: unknown[], register: string) =>
    reports.ask(level, args.map(shown), () => {
      over.throwIfAborted()
      return registers.next(register, over)
    })
  // Returns a plain `function`, because an arrow function would not receive the caller as `this`.
  const askFor = (kind: Exclude<keyof typeof Popup, Told>) =>
    function (this: Caller, question: string) {
      return ask(this, 'INFO', ['Operator', question, Popup[kind]], '_operator_value')
    }
  /** Goes on when the operator says so, or ends the program. */
  const popup = (kind: Told) =>
    async function (
      this: Caller,
      title: string,
      text: unknown,
      level: ControllerLogLevel = 'INFO',
    ) {
      const isToGoOn = await ask(this, level, [title, text, Popup[kind]], '_popup_continue_or_stop')
      if (!isToGoOn) program.abort()
    }

  /** What scripts in the background can't call. */
  const luaOfProgram: ScriptFunctions = {
    moveJoint(
      joints: Joints,
      acceleration: number = a_joint_default,
      speed: number = v_joint_default,
    ) {
      // The move is handed over as a function because `go` calls it again after a pause, from
      // wherever the arm then stands.
      return moves.go(this, () => arm.moveJoint(joints, acceleration, speed))
    },
    moveLine(pose: Pose, acceleration: number = a_tool_default, speed: number = v_tool_default) {
      return moves.go(this, () => arm.moveLine(pose, acceleration, speed))
    },
    // Needs no caller: it ends the running move of whichever task, and that task goes on behind
    // it.
    stopj: (deceleration?: number) => moves.stop(deceleration),
    stopl: (deceleration?: number) => moves.stop(deceleration),
    setSpeedFraction(fraction: number) {
      // Written as a negation so that NaN is refused too. A numeric string such as "0.5" passes
      // the comparison, hence the conversion below.
      if (!(fraction >= 0.01 && fraction <= 1)) throw failure('A fraction is from 0.01 to 1')
      arm.motion.speedFraction = Number(fraction)
    },

    popup: popup('message'),
    askBoolean: askFor('boolean'),
    askInteger: askFor('integer'),
    askNumber: askFor('number'),
    askText: askFor('text'),
  }

  const lua: ScriptFunctions = {
    halt() {
      // If the script has run ahead of the arm, the last move is finished first, since aborting at
      // once would cut it short. Should that move fail, `end` is not reached and the script gets
      // the error instead.
      const end = () => void program.abort()
      return moves.isBehind(this.task) ? moves.finish(this).then(end) : end()
    },

    getJointPositions: () => arm.joints,
    getTcpPose: () => arm.pose,
    getLastValue: (name: string) => program.lastValues.get(name),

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

  /** What only the lines that nodes write call. */
  const luaOfNodes: ScriptFunctions = {
    setLabel(line: number, title: string) {
      program.enter(this.task, Number(line), shown(title))
    },
    finishMoves() {
      // With no move left behind, this returns no promise, so the script is answered at once.
      if (moves.isBehind(this.task)) return moves.finish(this)
    },
    endOffset(id: number) {
      return program.offsets.end(this, id)
    },
    popupTranslated: popup('translated'),
  }

  return { lua, luaOfProgram, luaOfNodes }
}
