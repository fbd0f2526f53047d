import { EventEmitter } from 'node:events'
import type { RuntimeState } from '@/shared/robot/constants'
import type { Code, Joints } from '@/shared/wire/robot'
import type { Arm } from './arm'
import { Refused } from './arm-codes'
import type { Io } from './io'
import { MAIN_TASK, RUNTIME_NAMES, type ScriptError, type ScriptVariable } from './lua/protocol'
import { ScriptRun, type ScriptFunctions, type SharedVariables } from './lua/run'
import { programFunctions } from './program-functions'
import { Moves } from './program-moves'
import { Offsets } from './program-offsets'
import { Progress } from './program-progress'
import type { Registers } from './registers'
import type { Reports } from './reports'

export interface Robot {
  arm: Arm
  io: Io
  registers: Registers
  reports: Reports
}

interface Events {
  state: [state: RuntimeState]
  /** A node is about to run. */
  node: [line: number, title: string]
}

interface Run {
  script: ScriptRun
  progress: Progress
  isBreakpoint(line: number): boolean
  /** What has ended the run early. Pages are told when the arm stands. */
  error?: ScriptError
}

/** The script in the box, and its run. */
export class Program extends EventEmitter<Events> {
  script = ''
  state: RuntimeState = 'Stopped'
  /** Of the node that the main program runs, or of the breakpoint that has paused it; -1 without one. */
  line = -1
  /** Of the last run. */
  readonly variables = new Map<string, ScriptVariable>()
  /** What the variables held last, in whichever run. */
  readonly lastValues = new Map<string, unknown>()
  /** The lines before which a script pauses, unless it is started with breakpoints of its own. */
  readonly breakpoints = new Set<number>()
  /** Where the arm stood when the program was paused. */
  pausedAt: Joints = []
  /** The last run didn't come to its end. */
  wasAborted = false
  /** While this says so, no run starts or goes on. */
  isForbidden = () => false
  readonly moves: Moves
  readonly offsets: Offsets
  /** What scripts can call. */
  readonly functions: ScriptFunctions = {}
  /** The functions that not every script can call, each with who can: a program, or only its nodes. */
  readonly reserved = new Map<string, 'program' | 'node'>()
  shared: SharedVariables = { names: () => [], read() {}, write() {} }
  private run?: Run
  /** A change of state that waits for the arm or a sequence gives way to a later one. */
  private changes = 0

  constructor(private robot: Robot) {
    super()
    this.moves = new Moves(robot.arm)
    this.offsets = new Offsets(robot.arm, this.moves, (data) => {
      void this.end(false, { data, traceback: '' })
    })
    const { lua, luaOfProgram, luaOfNodes } = programFunctions(robot, this)
    this.addFunctions(luaOfProgram, 'program')
    this.addFunctions(lua)
    this.addFunctions(luaOfNodes, 'node')
    robot.arm.whenHalted = (isOff) => void (isOff ? this.end(false) : this.pause())
  }

  addFunctions(functions: ScriptFunctions = {}, onlyFor?: 'program' | 'node') {
    for (const [name, call] of Object.entries(functions)) {
      if (Object.hasOwn(this.functions, name))
        throw new Error(`The function "${name}" is given twice`)
      this.functions[name] = call
      if (onlyFor) this.reserved.set(name, onlyFor)
    }
  }

  /** What an operator can write in an expression or a script. */
  get functionNames() {
    const own = Object.keys(this.functions).filter((name) => this.reserved.get(name) !== 'node')
    return [...own, ...RUNTIME_NAMES.offered]
  }

  start(text: string, isBreakpoint = (line: number) => this.breakpoints.has(line)): Code {
    const { arm, reports } = this.robot
    if (this.state !== 'Stopped') return Refused.notStopped
    if (arm.power.refusal) return arm.power.refusal
    if (this.isForbidden()) return Refused.state
    this.script = text
    this.wasAborted = false
    this.variables.clear()
    reports.unheardError = undefined
    const progress = new Progress(reports)
    const script = new ScriptRun(text, {
      functions: this.functions,
      shared: this.shared,
      changed: (variables) => variables.forEach((one) => this.note(one, progress)),
      done: (task) => (task === MAIN_TASK ? this.finish() : progress.reach(task, -1)),
      failed: (error) => void this.end(false, error),
    })
    this.run = { script, progress, isBreakpoint }
    this.moves.reset()
    this.become('Running')
    return 0
  }

  pause(): Code {
    if (this.state !== 'Running' && this.state !== 'Stepping') return Refused.state
    void this.hold(this.run!)
    return 0
  }

  resume(): Code {
    return this.goOn('Running')
  }

  /** Up to the main program's next node. */
  step(): Code {
    return this.goOn('Stepping')
  }

  /** A second one ends the sequence after the stop as well. */
  abort(): Code {
    void this.end(!this.isEnding)
    return 0
  }

  /** A task of the script begins a node. */
  enter(task: number, line: number, title: string) {
    const { progress, isBreakpoint } = this.run!
    const isHit = task >= MAIN_TASK && isBreakpoint(line)
    if (task === MAIN_TASK || isHit) this.line = line
    progress.reach(task, line)
    this.emit('node', line, title)
    if (isHit || (task === MAIN_TASK && this.state === 'Stepping')) this.pause()
  }

  /** Gives whether the state is still the one that this has set. */
  private become(state: RuntimeState) {
    const change = ++this.changes
    if (state !== this.state) this.emit('state', (this.state = state))
    return () => change === this.changes
  }

  private async hold({ script, progress }: Run) {
    const isLatest = this.become('Pausing')
    script.hold()
    progress.reach(0, -1)
    await this.moves.hold()
    if (!isLatest()) return
    this.pausedAt = this.robot.arm.joints
    if (script.has('afterPause')) await script.runSequence('afterPause')
    if (isLatest()) this.become('Paused')
  }

  private goOn(state: 'Running' | 'Stepping') {
    if (this.state !== 'Paused') return Refused.notPaused
    if (this.robot.arm.power.refusal) return this.robot.arm.power.refusal
    if (this.isForbidden()) return Refused.state
    void this.release(this.run!, this.become(state))
    return 0
  }

  private async release({ script }: Run, isLatest: () => boolean) {
    if (script.has('beforeResume')) await script.runSequence('beforeResume')
    if (isLatest() && this.offsets.areResting) await this.offsets.resume(isLatest)
    if (!isLatest()) return
    this.moves.release()
    script.release()
  }

  private get isEnding() {
    return this.state === 'Stopping' || this.state === 'Aborting'
  }

  private finish() {
    if (this.isEnding) return
    this.abort()
    this.wasAborted = false
  }

  /** After an error, and without power, nothing more is run. */
  private async end(isOrderly: boolean, error?: ScriptError) {
    const { run } = this
    if (!run) return
    const { script, progress } = run
    this.wasAborted = true
    const hasSequence = isOrderly && script.has('afterStop')
    // Pages offer no Stop while the state is Stopping, and a sequence may move the arm.
    const isLatest = this.become(hasSequence ? 'Aborting' : 'Stopping')
    if (hasSequence) script.dropTasks()
    else script.end()
    run.error ??= error

    await this.moves.hold()
    if (hasSequence && isLatest()) await script.runSequence('afterStop')
    if (!isLatest()) return
    script.end()
    progress.end()
    this.run = undefined
    this.line = -1
    this.robot.arm.mount(this.robot.arm.activeTcp)
    this.become('Stopped')
    if (run.error) this.robot.reports.tellScriptError(run.error)
  }

  private note(variable: ScriptVariable, progress: Progress) {
    this.variables.set(variable.name, variable)
    this.lastValues.set(variable.name, variable.value)
    progress.change(variable)
  }
}
