import type { Code, OperationalMode } from '@/shared/wire/robot'
import type { Reports } from './reports'

/** Who commands the arm: the operator beside it, a program, or another machine over the link. */
export class OperatingMode {
  name: OperationalMode = 'Manual'
  isLinked = false
  /** -1: a safety input holds the mode, -2: the switch of the control box does. */
  heldBy: 0 | -1 | -2 = 0
  onChange = () => {}

  constructor(private reports: Reports) {}

  change(name: OperationalMode): Code {
    if (this.heldBy) return this.heldBy
    if (name === this.name) return 0
    this.reports.send(30027, 'INFO', 'Robot', `OperationalModeType.${name}`)
    this.name = name
    this.onChange()
    return 0
  }

  link(isLinked: boolean): Code {
    if (this.heldBy) return this.heldBy
    if (isLinked !== this.isLinked) this.reports.send(30201, 'INFO', 'Robot', isLinked)
    this.isLinked = isLinked
    return 0
  }
}
