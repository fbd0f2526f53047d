import type { RobotModeType, SafetyModeType } from '@/shared/robot/constants'
import { pause } from '@/shared/waiting/pause'
import type { Code } from '@/shared/wire/robot'
import { Refused } from './arm-codes'

/** ms that the arm stays in a mode on its way to the last one. */
const ways: Record<'on' | 'start' | 'off', [mode: RobotModeType, ms: number][]> = {
  on: [
    ['PowerOn', 700],
    ['Booting', 1800],
    ['Idle', 0],
  ],
  start: [
    ['BrakeReleasing', 1200],
    ['Running', 0],
  ],
  off: [
    ['PowerOffing', 600],
    ['PowerOff', 0],
  ],
}

const forbidden: Partial<Record<SafetyModeType, Code>> = {
  ProtectiveStop: Refused.protectiveStop,
  RobotEmergencyStop: Refused.robotEmergencyStop,
  SystemEmergencyStop: Refused.systemEmergencyStop,
  SafeguardStop: Refused.safetyMode,
}

/** Bits of what can press the emergency stop. */
export const StopSource = { controlBox: 1, teachPendant: 2, handle: 4, safetyInput: 8 } as const
const BUTTONS = StopSource.controlBox | StopSource.teachPendant | StopSource.handle

/** The arm's power and its safety system. */
export class ArmPower {
  mode: RobotModeType = 'PowerOff'
  emergencyStopSource = 0
  /** The kind of the safeguard stop that holds the arm. */
  safeguardStop?: string
  /** Why the arm is in reduced mode, such as "input" or "plane". */
  readonly reducedBy = new Set<string>()
  /** Called when the arm enters or leaves reduced mode. */
  whenReduced = () => {}
  private isProtectiveStop = false
  private changes = 0

  /** `halt` lets the arm stand, for good when its power goes. */
  constructor(
    private pace: number,
    private halt: (isOff: boolean) => Promise<void>,
  ) {}

  /** The gravest of all that holds. */
  get safety(): SafetyModeType {
    if (this.emergencyStopSource & BUTTONS) return 'RobotEmergencyStop'
    if (this.emergencyStopSource) return 'SystemEmergencyStop'
    if (this.isProtectiveStop) return 'ProtectiveStop'
    if (this.safeguardStop) return 'SafeguardStop'
    return this.isReduced ? 'ReducedMode' : 'Normal'
  }

  /** Also true during a stop, which `safety` tells first. */
  get isReduced() {
    return this.reducedBy.size > 0
  }

  /** The arm has booted, and what hangs on it has power too. */
  get isUp() {
    return ['Idle', 'BrakeReleasing', 'Running'].includes(this.mode)
  }

  /** 0: the arm may move. */
  get refusal(): Code {
    return forbidden[this.safety] ?? (this.mode === 'Running' ? 0 : Refused.notRunning)
  }

  on() {
    if (this.mode !== 'PowerOff') return Refused.notOff
    return forbidden[this.safety] ?? this.pass('on')
  }

  start() {
    if (this.mode !== 'Idle') return Refused.state
    return forbidden[this.safety] ?? this.pass('start')
  }

  off() {
    if (this.mode === 'PowerOff' || this.mode === 'PowerOffing') return 0
    this.changes++
    this.mode = 'PowerOffing' // from here on no order is taken
    void this.halt(true).then(() => this.pass('off'))
    return 0
  }

  pressEmergencyStop(source: number = StopSource.controlBox) {
    this.emergencyStopSource |= source
    this.isProtectiveStop = false
    this.off()
  }

  releaseEmergencyStop(sources = BUTTONS) {
    this.emergencyStopSource &= ~sources
  }

  protectiveStop() {
    this.isProtectiveStop = true
    void this.halt(false)
  }

  unlock() {
    this.isProtectiveStop = false
    return 0
  }

  /** Without a kind the stop is over. */
  setSafeguardStop(kind?: string) {
    const begins = kind && !this.safeguardStop
    this.safeguardStop = kind
    if (begins) void this.halt(false)
  }

  /** The arm is in reduced mode while any reason holds. */
  reduce(reason: string, isOn: boolean) {
    const wasReduced = this.isReduced
    if (isOn) this.reducedBy.add(reason)
    else this.reducedBy.delete(reason)
    if (this.isReduced !== wasReduced) this.whenReduced()
  }

  restartBoard() {
    return this.off()
  }

  private pass(way: keyof typeof ways) {
    void this.change(ways[way])
    return 0
  }

  private async change(way: [RobotModeType, number][]) {
    const change = ++this.changes
    for (const [mode, ms] of way) {
      this.mode = mode
      if (ms) await pause(ms / this.pace)
      if (change !== this.changes) return
    }
  }
}
