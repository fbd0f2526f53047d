import { lengthOf } from '@/shared/geometry/frame'
import {
  rowsOf,
  SLOTS,
  type Content,
  type SlotNumber,
  type SlotRow,
} from '@/shared/profinet/layout'
import type { Box } from '../../box'
import { boolRegister, wordRegister } from '../signals/registers'

// A mode travels as its place in its list.
const ROBOT_MODES =
  'Disconnected ConfirmSafety Booting PowerOff PowerOn Idle BrakeReleasing BackDrive Running Maintaince Error PowerOffing'
const SAFETY_MODES =
  'Undefined Normal ReducedMode Recovery Violation ProtectiveStop SafeguardStop SystemEmergencyStop RobotEmergencyStop Fault'
const OPERATION_MODES = 'Disabled Automatic Manual'
const placeIn = (modes: string, mode: string) => modes.split(' ').indexOf(mode)

const degrees = (angle: number) => (angle * 180) / Math.PI

/** What each row carries now, in the row's unit. */
export function contentsOf(box: Box): Record<Content, (index: number) => number | boolean> {
  const { arm, io, topics } = box
  const { pose, joints } = arm
  const currents = topics.actual_current!()
  const voltages = topics.actual_joint_voltage!()
  const temperatures = topics.joint_temperatures!()
  return {
    configurableInput: (pin) => io.read('configurable', 'input', pin),
    configurableOutput: (pin) => io.read('configurable', 'output', pin),
    linkOutput: (pin) => io.read('link', 'output', pin),
    digitalInput: (pin) => io.read('standard', 'input', pin),
    digitalOutput: (pin) => io.read('standard', 'output', pin),
    toolIo: (pin) => io.read('tool', 'input', pin) || io.read('tool', 'output', pin),
    toolOutput: (pin) => io.read('tool', 'output', pin),
    position: (axis) => pose[axis],
    rotation: (axis) => degrees(pose[3 + axis]),
    jointAngle: (joint) => degrees(joints[joint]),
    jointCurrent: (joint) => currents[joint] * 1000,
    jointVoltage: (joint) => voltages[joint],
    jointTemperature: (joint) => temperatures[joint],
    eventId: () => 0,
    heartbeat: () => Math.floor((performance.now() - box.startedAt) / 1000) % 0x8000,
    speedRatio: () => arm.motion.speedFraction * 100,
    tcpSpeed: () => lengthOf(topics.actual_TCP_speed!().slice(0, 3)) * 1000, // mm/s
    robotMode: () => placeIn(ROBOT_MODES, arm.power.mode),
    safetyMode: () => placeIn(SAFETY_MODES, arm.power.safety),
    operationMode: () => placeIn(OPERATION_MODES, box.operating.name),
    boolOutput: (index) => boolRegister(box, 'output', index).read(),
    boolInput: (index) => boolRegister(box, 'input', index).read(),
    register: (index) => wordRegister(box, index).read(),
    command: () => 0, // the simulated master gives none
  }
}

export function encode(slot: SlotNumber, contents: ReturnType<typeof contentsOf>) {
  const view = new DataView(new ArrayBuffer(SLOTS[slot].length))
  function put({ originalType, rowOffset = 0, bitOffset = 0 }: SlotRow, value: number) {
    if (originalType === 'Float') view.setFloat32(rowOffset, value)
    else if (originalType === 'Short') view.setUint16(rowOffset, Math.round(value))
    else view.setUint8(rowOffset, view.getUint8(rowOffset) | (value << bitOffset))
  }
  for (const row of rowsOf(slot))
    if (row.content) put(row, Number(contents[row.content](row.index)))
  return new Uint8Array(view.buffer)
}
