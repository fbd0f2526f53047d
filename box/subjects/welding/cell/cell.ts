/*
 * Connects the digital inputs and outputs of the box with the commands and lamps of a welding
 * cell. Rising edges become commands in a queue with a time limit, from which they are fetched one
 * at a time, while two of the buttons act for as long as they are held. Every port is looked up
 * through one method that yields no port while I/O control is off, so that setting governs buttons
 * and lamps alike. The look method has to be called repeatedly, as it finds the edges and puts out
 * lamps whose port has changed.
 */
import { randomUUID } from 'node:crypto'
import {
  CELL_INPUTS,
  CELL_LAMPS,
  NO_PORT,
  type WeldingControlConfig,
  type WeldingIoCommand,
} from '@/shared/wire/welding-cell'
import type { Box } from '../../../box'
import { handGuiding, watchEdges, type Held } from '../../io-actions/edges'

type Button = (typeof CELL_INPUTS)[number]
type Lamp = (typeof CELL_LAMPS)[number]

/**
 * Each command and the setting that holds its input port. The two held buttons are missing here,
 * because they never become commands.
 */
export const BUTTONS: Record<WeldingIoCommand['type'], Button> = {
  AirLine: 'add_empty_point',
  Line: 'add_direct_point',
  Arc: 'add_spot_point',
  StartProgram: 'start_port',
  StopProgram: 'stop_program_port',
  ResetProgram: 'reset_port',
  ArcSwitch: 'arc_switch_port',
  ClearError: 'clear_error_port',
}
const COMMANDS = Object.keys(BUTTONS) as WeldingIoCommand['type'][]

const wireFeed: Held = {
  isAllowed: ({ program }) => program.state === 'Stopped', // the wire is the run's otherwise
  // The returned function ends the feed. It keeps the pin it began with, so the right output goes
  // off even if the setting changes meanwhile. Without a port nothing is written and nothing is
  // returned.
  begin({ installation, io }) {
    const { wire_feed_output_port: pin = NO_PORT } = installation.data.weldCell
    if (pin === NO_PORT) return
    io.write('standard', 'output', pin, true)
    return () => io.write('standard', 'output', pin, false)
  },
}
const HELD: Partial<Record<Button, Held>> = {
  wire_feed_port: wireFeed,
  hand_guide_port: handGuiding,
}

/** The buttons and lamps beside the arm. They work while I/O control is on. */
export class WeldCell {
  private commands: { command: WeldingIoCommand; until: number }[] = []
  /** The outputs that are on, by their lamps. */
  private lit = new Map<Lamp, number>()
  /**
   * Does nothing at first, so the first answer can call it like any later one.
   */
  private endPulse = () => {}
  private lookForEdges

  constructor(private box: Box) {
    this.lookForEdges = watchEdges(
      box,
      () => this.readButtons(),
      ({ button }) => this.queue(button),
    )
  }

  look() {
    this.lookForEdges()
    this.light('hand_guide_led_port', this.box.arm.handGuide.isOn)
    // Changing a port or switching I/O control off makes the two pins differ, and the lamp goes
    // out at its old output.
    for (const [lamp, pin] of this.lit) if (pin !== this.pinOf(lamp)) this.light(lamp, false)
  }

  /** Hands each command out once. An old one is dropped: a late Start must never run. */
  takeCommand() {
    this.dropOld()
    return this.commands.shift()?.command ?? null
  }

  light(lamp: Lamp, isOn: boolean) {
    const [before, pin] = [this.lit.get(lamp), this.pinOf(lamp)]
    // The pin remembered from lighting is switched off, not the one set now, or a changed port
    // would leave the old output on.
    if (before !== undefined) this.box.io.write('standard', 'output', before, false)
    this.lit.delete(lamp)
    if (!isOn || pin === NO_PORT) return
    this.box.io.write('standard', 'output', pin, true)
    this.lit.set(lamp, pin)
  }

  /** Only one of the two answers shows at a time. */
  answer(isDone: boolean) {
    const lamp = isDone ? 'execution_successful' : 'execution_failed'
    // The earlier pulse is ended first, or its timer could put out the lamp that is lit below
    // before its time.
    this.endPulse()
    this.light(isDone ? 'execution_failed' : 'execution_successful', false)
    this.light(lamp, true)
    this.endPulse = this.box.timers.after(this.box.options.cellPulse, () => this.light(lamp, false))
  }

  private pinOf(port: Button | Lamp) {
    const config: WeldingControlConfig = this.box.installation.data.weldCell
    return config.control_enable ? config[port] : NO_PORT
  }

  private readButtons() {
    return CELL_INPUTS.filter((button) => this.pinOf(button) !== NO_PORT).map((button) => ({
      button,
      key: `${this.pinOf(button)} ${button}`,
      isHigh: this.box.io.read('standard', 'input', this.pinOf(button)),
      held: HELD[button],
    }))
  }

  private queue(button: Button) {
    // Held buttons have no command type and end here.
    const type = COMMANDS.find((one) => BUTTONS[one] === button)
    if (!type) return
    this.dropOld()
    this.commands.push({
      command: { type, uuid: randomUUID(), timestamp: Date.now() },
      until: performance.now() + this.box.options.cellCommandLife,
    })
  }

  private dropOld() {
    // The comparison is strict, so a command with a life of 0 is dropped at once. It uses the same
    // steady clock as the limit, which changes to the time of day do not affect.
    this.commands = this.commands.filter(({ until }) => until > performance.now())
  }
}
