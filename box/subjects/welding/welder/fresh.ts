/*
 * Provides the welder setup with which an installation starts: two calibrations, the chosen
 * parameters and the wiring. The parts refer to each other, as welder_type must name one of the
 * curves and the communication type must be among that curve's modes. The calibrations use the
 * machine's own points, so what is set is also what is delivered and read.
 */
import {
  Communication,
  type WelderCommConfig,
  type WelderCurve,
  type WelderCurvePoint,
  type WelderParameter,
} from '@/shared/wire/welder'
import { withSegments } from './curves'
import { CHARACTERISTIC, DEVICE, FEEDBACK, SLAVE_NUMBER } from './power-source'

export const IO_MODE = 'WelderCommMode_IO'

/**
 * The segments stay empty, as withSegments computes them.
 */
const table = (data_points: WelderCurvePoint[]) => ({ data_points, data_curves: [] })

/** Calibrated without an error. */
const welder = (welder_name: string, comm_modes: string[]) =>
  withSegments({
    welder_name,
    comm_modes,
    file_source_type: 'BUILTIN_FILE',
    mode: 'SEPARATE',
    sim_voltage_to_actual_voltage: table(FEEDBACK.voltage),
    sim_voltage_to_actual_current: table(FEEDBACK.current),
    actual_voltage_to_sim_voltage: table(CHARACTERISTIC.voltage),
    actual_current_to_sim_voltage: table(CHARACTERISTIC.current),
  })

/**
 * The second lists no IO mode, so choosing it while the communication is io is refused.
 */
export const welderCurves: WelderCurve[] = [
  welder('VW-500', [IO_MODE, 'WelderCommMode_ModbusTcp']),
  welder('VW-500 Bus', ['WelderCommMode_ModbusTcp', 'WelderCommMode_DeviceNet']),
]

export const welderParameter: WelderParameter = {
  weld_type: 0,
  welder_type: 'VW-500',
  communication_type: Communication.io,
  work_mode: 0,
  current: 150,
  voltage: 20,
}

/**
 * Pins 0 and 1 appear twice without a clash: the feed ports are analog inputs, the given ports
 * analog outputs.
 */
export const welderCommunication: WelderCommConfig = {
  // The digital pins below these are the cell's.
  io_conf: {
    weld_port: 10,
    arc_detection_port: 11,
    feed_current_port: 0,
    feed_voltage_port: 1,
    arc_port: 5,
    wire_port: 6,
    snag_port: 7,
    gas_port: 8,
    given_current_port: 0,
    given_voltage_port: 1,
  },
  modbus_conf: { id: SLAVE_NUMBER, ip: DEVICE.ip, port: DEVICE.port },
}
