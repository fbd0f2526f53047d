import type { RuntimeState } from '@/shared/robot/constants'
import { sdkErrorText } from '@/shared/messages/error-texts'
import { pause } from '@/shared/waiting/pause'
import type { Code, Joints } from '@/shared/wire/robot'
import type { ScriptFunctions } from '../subject'
import type { Arm } from './arm'
import { Refused } from './arm-codes'
import type { ScriptVariable } from './lua/protocol'
import { runScript } from './lua/run'
import { programFunctions } from './program-functions'
import type { Io } from './io'
import type { Registers } from './registers'
import type { Reports } from './reports'

export interface Robot {
  arm: Arm
  io: Io
  registers: Registers
  reports: Reports
}

const LOOK = 20 // ms between two looks whether a pause is over

/** The script in the box, and its run. */
export class Program {
  script = ''
  state: RuntimeState = 'Stopped'
  /** Of the node that runs, -1 without one. */
  line = -1
  readonly variables = new Map<string, ScriptVariable>()
  /** Where the arm stood when the program was paused. */
  pausedAt: Joints = []
  /** What scripts can call. */
  functions: ScriptFunctions
  private run?: ReturnType<typeof runScript>
  private over = new AbortController()
  private pauses = 0
  /** Resolves when the arm stands after an abort. */
  private standing?: Promise<unknown>

  constructor(private robot: Robot) {
    this.functions = programFunctions(robot, this)
    robot.arm.whenHalted = (isOff) => (isOff ? this.abort() : this.pause())
  }

  start(script: string): Code {
    if (this.state !== 'Stopped') return Refused.notStopped
    if (this.robot.arm.power.refusal) return this.robot.arm.power.refusal
    this.script = script
    this.state = 'Running'
    this.variables.clear()
    this.robot.reports.unheardError = undefined
    this.over = new AbortController()
    this.run = runScript(script, this.functions, (all) => this.report(all))
    void this.follow(this.run)
    return 0
  }

  pause(): Code {
    if (this.state !== 'Running' && this.state !== 'Stepping') return Refused.state
    void this.hold()
    return 0
  }

  resume(): Code {
    return this.goOn('Running')
  }

  /** Up to the next node. */
  step(): Code {
    return this.goOn('Stepping')
  }

  abort(): Code {
    if (this.state === 'Stopped' || this.state === 'Stopping') return 0
    this.state = 'Stopping'
    this.over.abort()
    this.standing = this.robot.arm.stop()
    void this.run?.stop()
    return 0
  }

  // What follows is for the functions that the script calls.

  /** Ends with the run. */
  get signal() {
    return this.over.signal
  }

  enter(line: number) {
    this.line = line
    if (this.state === 'Stepping') this.pause()
  }

  /** Moves the arm to the end of its way. After a pause it goes on from where it stands then. */
  async move(begin: () => Promise<Code>) {
    for (;;) {
      while (this.state === 'Pausing' || this.state === 'Paused') await pause(LOOK, this.signal)
      this.signal.throwIfAborted()
      const { pauses } = this
      const code = await begin()
      if (!code && (await this.robot.arm.motion.ended)) return
      if (code && code !== Refused.ignored) throw new Error(sdkErrorText(code) ?? `Error ${code}`)
      if (pauses === this.pauses) throw new Error('Something else moved the arm')
    }
  }

  private async hold() {
    this.pauses++
    this.state = 'Pausing'
    this.run?.pause()
    await this.robot.arm.stop()
    if (this.state !== 'Pausing') return
    this.pausedAt = this.robot.arm.joints
    this.state = 'Paused'
  }

  private goOn(state: 'Running' | 'Stepping') {
    if (this.state !== 'Paused') return Refused.notPaused
    if (this.robot.arm.power.refusal) return this.robot.arm.power.refusal
    this.state = state
    this.run?.resume()
    return 0
  }

  private async follow(run: ReturnType<typeof runScript>) {
    const error = await run.ended
    this.over.abort()
    await this.standing
    this.run = undefined
    this.line = -1
    this.state = 'Stopped'
    if (error) this.robot.reports.tellScriptError(error)
  }

  private report(variables: ScriptVariable[]) {
    for (const variable of variables) {
      const { name, type, value } = variable
      this.variables.set(name, variable)
      this.robot.reports.emit('ProgramScriptVariableChangeTopic', [name, type, value])
    }
  }
}
