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
  Violation: Refused.safetyMode,
  Fault: Refused.safetyMode,
}

/** The arm's power and its safety system. */
export class ArmPower {
  mode: RobotModeType = 'PowerOff'
  safety: SafetyModeType = 'Normal'
  /** Bits: control box, teach pendant, control handle, safety input. */
  emergencyStopSource = 0
  private changes = 0

  /** `halt` lets the arm stand, for good when its power goes. */
  constructor(
    private pace: number,
    private halt: (isOff: boolean) => Promise<void>,
  ) {}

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

  pressEmergencyStop(source = 1) {
    this.emergencyStopSource |= source
    this.safety = 'RobotEmergencyStop'
    this.off()
  }

  releaseEmergencyStop() {
    this.emergencyStopSource = 0
    if (this.safety === 'RobotEmergencyStop') this.safety = 'Normal'
  }

  protectiveStop() {
    this.safety = 'ProtectiveStop'
    void this.halt(false)
  }

  unlock() {
    if (this.safety === 'ProtectiveStop') this.safety = 'Normal'
    return 0
  }

  restartBoard() {
    if (this.safety === 'Violation' || this.safety === 'Fault') this.safety = 'Normal'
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
