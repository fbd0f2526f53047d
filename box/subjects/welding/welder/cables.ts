/*
 * Links the box to the welding machine by one of two cables behind the same interface. What the
 * box wants goes out through switch and give, can be read back as the machine takes it through
 * isOn and wanted, and the machine's state returns through report. The bus cable remembers
 * switches and values itself and alters nothing on the way. The pin cable keeps no state of its
 * own: it reads and writes the box's io, and converts values by the calibration curves.
 */
import type {
  WelderCommConfig,
  WelderCurve,
  WelderIoConf,
  WelderSwitch,
} from '@/shared/wire/welder'
import type { Box } from '../../../box'
import { terminalsOf } from '../../signals/pins'
import type { Side } from '../../signals/table'
import { isWeldingBox } from '../edition'
import { along, covers, FEEDBACK_CURVE, SET_CURVE, type Measure } from './curves'
import { deliveredAt, DEVICE, feedbackSignal, SLAVE_NUMBER } from './power-source'

/** What the machine does. The values are 0 without an arc. */
export interface MachineState extends Record<Measure, number> {
  isReady: boolean
  isBurning: boolean
}

/** What lies between the box and the machine. */
export interface Cable {
  isConnected(): boolean
  /** False if it has no line for that. */
  switch(what: WelderSwitch, isOn: boolean): boolean
  isOn(what: WelderSwitch): boolean
  canGive(measure: Measure, value: number): boolean
  give(measure: Measure, value: number): void
  /** What the machine takes that for. */
  wanted(measure: Measure): number
  /** Carries the machine's state to the box, and gives it as it arrives there. */
  report(state: MachineState): MachineState
}

/** Values arrive as they are. */
export function busCable(box: Box, { id, ip, port }: WelderCommConfig['modbus_conf']): Cable {
  const on = new Set<WelderSwitch>()
  // Starts at 0, so before the first give the machine is asked for no current and no voltage.
  const given = { current: 0, voltage: 0 }
  return {
    // The slave number, the address and the port must all fit, and the device found there must be
    // the welder.
    isConnected: () =>
      id === SLAVE_NUMBER && box.fieldDevices.atAddress(ip, port)?.record.name === DEVICE.name,
    switch(what, isOn) {
      on[isOn ? 'add' : 'delete'](what)
      return true
    },
    isOn: (what) => on.has(what),
    // Infinity lies beyond the characteristic, whose level end then gives the machine's maximum:
    // 500 for current, 50 for voltage.
    canGive: (measure, value) => value >= 0 && value <= deliveredAt(measure, Infinity),
    give: (measure, value) => void (given[measure] = value),
    // give stores a value without a check, so the limits of the machine are applied here.
    wanted: (measure) => Math.min(Math.max(given[measure], 0), deliveredAt(measure, Infinity)),
    report: (state) => state,
  }
}

const FULL_SIGNAL = 10 // V

/** The machine hangs on whichever pins are assigned to it. Values travel as signals, by the calibration. */
export function ioCable(box: Box, pins: WelderIoConf, curves: WelderCurve): Cable {
  const { io } = box
  const { standard, analog } = terminalsOf(box.options)

  function digital(side: Side, pin?: number | null) {
    // Compares with null, as pin 0 is a valid pin that a plain truth test would drop. A number the
    // box has no terminal for counts as unassigned too.
    if (pin == null || !standard[side][pin]) return undefined
    return {
      read: () => io.read('standard', side, pin),
      write: (isOn: boolean) => io.write('standard', side, pin, isOn),
    }
  }

  /** A pin for 4 to 20 mA has a converter. */
  function signal(side: Side, pin?: number | null) {
    if (pin == null || !analog[pin]) return undefined
    // Maps the pin's own range to 0 to 10 V. With 4 to 20 mA, 12 mA reads as 10 * (12 - 4) / 16 =
    // 5 V, and writing 5 V gives 12 mA again.
    const { min, max } = analog[pin]
    const values = io.analog.standard[side]
    return {
      read: () => (FULL_SIGNAL * (values[pin] - min)) / (max - min),
      write: (volts: number) => void (values[pin] = min + ((max - min) * volts) / FULL_SIGNAL),
    }
  }

  const setSignal = (measure: Measure) => signal('output', pins[`given_${measure}_port`])

  function tell(pin: number | null | undefined, isOn: boolean) {
    // Returns what the box can know, not what the machine does: without an assigned pin the answer
    // is false.
    const input = digital('input', pin)
    input?.write(isOn)
    return !!input && isOn
  }

  function feedBack(measure: Measure, delivered: number) {
    // The machine turns its value into a signal by its own fixed curve, and the box reads that by
    // the calibration, which may differ. 180 A travels as 3 V, and a feedback curve up to 300 A
    // makes 90 A of it. Without a pin the curve is read at 0 V.
    const input = signal('input', pins[`feed_${measure}_port`])
    input?.write(feedbackSignal(measure, delivered))
    return along(curves[FEEDBACK_CURVE[measure]], input?.read() ?? 0)
  }

  return {
    isConnected: () => isWeldingBox(box) && !box.fieldDevices.named(DEVICE.name).isSilent,
    switch(what, isOn) {
      const output = digital('output', pins[what])
      output?.write(isOn)
      return !!output
    },
    isOn: (what) => !!digital('output', pins[what])?.read(),
    // Only the calibration counts here, not what the machine can deliver.
    canGive: (measure, value) => covers(curves[SET_CURVE[measure]], value),
    // Value to volts goes by the calibration, while wanted goes back by the machine's
    // characteristic. With a curve of 400 A at 10 V, 200 A is sent as 5 V, and the machine takes
    // that for 250 A.
    give: (measure, value) => setSignal(measure)?.write(along(curves[SET_CURVE[measure]], value)),
    wanted: (measure) => deliveredAt(measure, setSignal(measure)?.read() ?? 0),
    // On a box of another edition the input pins must stay untouched, since they belong to
    // something else there.
    report: (state) =>
      isWeldingBox(box)
        ? {
            isReady: tell(pins.weld_port, state.isReady),
            isBurning: tell(pins.arc_detection_port, state.isBurning),
            current: feedBack('current', state.current),
            voltage: feedBack('voltage', state.voltage),
          }
        : state,
  }
}
