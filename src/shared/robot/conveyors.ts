import type { ConveyorDeviceType, ConveyorTrack, ConveyorWiring } from '../wire/conveyors'

/** A program can follow it. */
export const isUsable = ({ enable, hasDefined }: ConveyorTrack) => enable && hasDefined

/** Whether this level of the detection input means that a workpiece is at the sensor. */
export const isCovered = (isHigh: boolean, polarity: ConveyorWiring['actionTriggerType']) =>
  isHigh === (polarity === 0)

/** The inputs that a type offers. Its value is its place in the list. */
export const inputsOf = (types: readonly ConveyorDeviceType[], type: number | '') =>
  (type !== '' && types[type]?.ioList) || []

export const encoderInputOf = (types: readonly ConveyorDeviceType[], wiring: ConveyorWiring) =>
  inputsOf(types, wiring.encoderType).find(({ value }) => value === wiring.encoderIo)

export const detectionInputOf = (types: readonly ConveyorDeviceType[], wiring: ConveyorWiring) =>
  inputsOf(types, wiring.detectionType).find(({ name }) => name === wiring.detectionIo)
