import {
  Communication,
  communicationOf,
  WelderRpcResultCode as Code,
  type WelderSwitch,
} from '@/shared/wire/welder'
import type { Box } from '../../../box'
import { failure } from '../../../controller/failure'
import { busCable, ioCable, type Cable, type MachineState } from './cables'
import type { Measure } from './curves'
import { IO_MODE } from './fresh'

/** What was started by hand ends so many ms after its start or the last ping, at whatever pace. */
const PATIENCE = 500
const DEAD: MachineState = { isReady: false, isBurning: false, current: 0, voltage: 0 }

const failureOf = (trouble: number) =>
  failure(
    trouble === Code.WelderUnconnected ? 'The welder is not connected' : 'The welder is not set up',
  )

/** The welding service: it works the machine for a hand on a key, or for the running program. */
export class Welder {
  /** The mains switch of the machine. */
  isSwitchedOn = true
  isArcFailing = false
  /** A program has it, from `begin` to `end`. */
  isWelding = false

  private cable?: Cable
  /** What the cable was laid for. */
  private setup = ''
  private switchedOn = new Set<WelderSwitch>()
  private byHand = { current: 0, voltage: 0 }
  private stopWaiting?: () => void

  constructor(private box: Box) {}

  private get curves() {
    const { welderCurves, welderParameter } = this.box.installation.data
    return welderCurves.find(({ welder_name }) => welder_name === welderParameter.welder_type)
  }

  get modes() {
    return this.curves ? (this.curves.comm_modes ?? [IO_MODE]) : []
  }

  /** Why the machine can't be reached, as a result code; 0 if it can. */
  get trouble() {
    const { welder_type, communication_type } = this.box.installation.data.welderParameter
    if (!welder_type) return Code.WelderNoObjectCreated
    if (!this.curves) return Code.WelderInvalidDeviceType
    if (communication_type === Communication.none) return Code.WelderUnknownMode
    if (!this.cable) return Code.WelderUnsupportedCommMode
    return this.cable.isConnected() ? Code.Successed : Code.WelderUnconnected
  }

  /** What the machine really does. */
  get state(): MachineState {
    const { cable } = this
    if (!cable?.isConnected() || !this.isSwitchedOn) return DEAD
    if (!cable.isOn('arc_port') || this.isArcFailing) return { ...DEAD, isReady: true }
    const [current, voltage] = [cable.wanted('current'), cable.wanted('voltage')]
    return { isReady: true, isBurning: true, current, voltage }
  }

  /** What the box learns of that. On I/O this sets its inputs. */
  readState = () => this.cable?.report(this.state) ?? DEAD

  isOn = (what: WelderSwitch) => !!this.cable?.isOn(what)

  /** After a change of the installation. With other pins or another welder all goes off first, where it went on. */
  followSetup() {
    const { box, curves } = this
    const { welderParameter, welderCommunication } = box.installation.data
    const { communication_type: way, current, voltage } = welderParameter
    this.byHand = { current, voltage }
    const setup = JSON.stringify([way, curves, welderCommunication])
    if (setup === this.setup) return
    this.switchAllOff()
    this.cable?.report(DEAD)
    this.setup = setup
    if (!curves || !this.modes.map(communicationOf).includes(way)) this.cable = undefined
    else if (way === Communication.io)
      this.cable = ioCable(box, welderCommunication.io_conf, curves)
    else this.cable = busCable(box, welderCommunication.modbus_conf)
  }

  // By hand. These give result codes.

  switchByHand(what: WelderSwitch, isOn: boolean) {
    if (this.isWelding) return isOn ? Code.Busy : Code.Successed
    if (!isOn) return this.switch(what, false)
    if (this.trouble) return this.trouble
    if (!this.state.isReady) return Code.ConditionNotMet
    if (what === 'arc_port') {
      // The installation may hold a value that was refused here. The most that the machine has is no stand-in for it.
      const { current, voltage } = this.byHand
      if (!this.cable!.canGive('current', current) || !this.cable!.canGive('voltage', voltage))
        return Code.WelderWrongValue
      this.give(current, voltage)
    }
    const code = this.switch(what, true)
    this.ping()
    return code
  }

  giveByHand(measure: Measure, value: number) {
    if (this.isWelding) return Code.Busy
    if (this.trouble) return this.trouble
    if (!this.cable!.canGive(measure, value)) return Code.WelderWrongValue
    this.byHand[measure] = value
    this.cable!.give(measure, value)
    return Code.Successed
  }

  ping() {
    if (this.isWelding || !this.switchedOn.size) return
    this.stopWaiting?.()
    this.stopWaiting = this.box.timers.after(PATIENCE, () => this.switchAllOff())
  }

  // For the running program. What these throw is its script error.

  /** Ends what a hand has started, and refuses hands until `end`. */
  begin() {
    if (this.trouble) throw failureOf(this.trouble)
    if (!this.state.isReady) throw failure('The welder is not ready')
    this.switchAllOff()
    this.isWelding = true
  }

  gas(isOn: boolean) {
    this.switchOrThrow('gas_port', isOn)
  }

  /** Arc and wire go on, with these values in A and V. `isBurning` says whether it has worked. */
  strike(current: number, voltage: number) {
    this.give(current, voltage)
    this.switchOrThrow('wire_port', true)
    this.switchOrThrow('arc_port', true)
  }

  give(current: number, voltage: number) {
    this.cable?.give('current', current)
    this.cable?.give('voltage', voltage)
  }

  get isBurning() {
    return this.state.isBurning
  }

  /** Arc and wire go off; the gas stays as it is. */
  putOut() {
    this.switchOrThrow('arc_port', false)
    this.switchOrThrow('wire_port', false)
  }

  /** All goes off. It never throws, and does nothing without a `begin`. */
  end() {
    if (this.isWelding) this.switchAllOff()
    this.isWelding = false
  }

  private switchOrThrow(what: WelderSwitch, isOn: boolean) {
    if (!this.isWelding) return // a late step of a run that has ended
    const code = this.switch(what, isOn)
    if (!code || !isOn) return
    throw this.trouble ? failureOf(code) : failure('The welder has no output for {}', what)
  }

  /** Off goes out whatever the trouble. */
  private switch(what: WelderSwitch, isOn: boolean) {
    if (isOn && this.trouble) return this.trouble
    const hasLine = this.cable?.switch(what, isOn)
    this.switchedOn[isOn && hasLine ? 'add' : 'delete'](what)
    this.readState()
    return this.trouble || (hasLine ? Code.Successed : Code.WelderIOWriteError)
  }

  private switchAllOff() {
    this.stopWaiting?.()
    for (const what of this.switchedOn) this.switch(what, false)
  }
}
