/*
 * Holds the conveyor records and the ways to read and change them. The factory set has one that is
 * ready, one without a calibration and one that is disabled. Lookups refuse an unknown id, and
 * changes go through the same lookup before a new list is handed to the installation. The device
 * lists offered for wiring are here too: the encoders are fixed, while the detection inputs come
 * from the current signals.
 */
import type { ConveyorDeviceType, ConveyorTrack } from '@/shared/wire/conveyors'
import { InterfaceType } from '@/shared/wire/io-setup'
import type { Box } from '../../box'
import { failureText } from '../../controller/failure'
import { Refusal } from '../../doors/refusal'
import { isDigital } from '../signals/table'
import { TRUTH } from './belt'

export interface ConveyorRecord extends ConveyorTrack {
  /** The count falls while the belt carries workpieces into the workspace. */
  countsDown: boolean
}

const toolAt = (y: number) => [0.45, y, 0.2, Math.PI, 0, 0]

const uncalibrated = (id: number): ConveyorRecord => ({
  id,
  type: 0,
  enable: true,
  hasDefined: false,
  xmlTagName: String(id + 1),
  silentLength: 0,
  startupLength: 0,
  workingLength: 0,
  workpieceLength: 0,
  responseOffset: 0,
  tickPerMeter: 1000,
  benchmarkSpeed: 0,
  encoderType: 0,
  encoderIo: '',
  detectionType: 0,
  detectionIo: '',
  actionTriggerType: 0,
  startupStartPose: [],
  startupEndPose: [],
  workingEndPose: [],
  countsDown: false,
})

/**
 * The poses have to agree with the lengths: from y = -0.24 the start window of 0.15 m ends at
 * -0.09 and the workspace of 0.5 m at 0.26.
 */
const calibrated = (id: number): ConveyorRecord => ({
  ...uncalibrated(id),
  hasDefined: true,
  silentLength: 0.2,
  startupLength: 0.15,
  workingLength: 0.5,
  workpieceLength: TRUTH.workpieceLength,
  tickPerMeter: TRUTH.countsPerMetre,
  benchmarkSpeed: 0.1,
  encoderIo: 0,
  detectionIo: TRUTH.sensorInput,
  startupStartPose: toolAt(-0.24),
  startupEndPose: toolAt(-0.09),
  workingEndPose: toolAt(0.26),
})

/** All three look at the one belt. */
export const factoryConveyors = [
  calibrated(0),
  uncalibrated(1),
  { ...calibrated(2), enable: false },
]

export const ENCODER_TYPES: ConveyorDeviceType[] = [
  {
    name: 'INCREASE_ENCODER',
    value: 0,
    ioList: [{ name: 'ENC00', value: 0, interfaceType: InterfaceType.standard, index: 0 }],
  },
]

const { standard, configurable, modbus } = InterfaceType
const DETECTING_TYPES: number[] = [standard, configurable, modbus]

/**
 * The `value` of an input is its place in the filtered list, so it shifts when signals come or go.
 * A record therefore keeps the name.
 */
export function detectionTypes({ signals }: Box): ConveyorDeviceType[] {
  const ioList = signals.all
    .filter(
      (one) =>
        one.side === 'input' && isDigital(one) && DETECTING_TYPES.includes(one.interfaceType),
    )
    .map(({ name, interfaceType, index }, value) => ({ name, value, interfaceType, index }))
  return [{ name: 'LASER_SENSOR', value: 0, ioList }]
}

/**
 * Ids count from 0, but messages count from 1: a missing id 7 is reported as conveyor 8.
 */
export function conveyorOf({ installation }: Box, id: number) {
  const record = installation.data.conveyors.find((one) => one.id === id)
  if (record) return record
  throw new Refusal(400, failureText('There is no conveyor {}', id + 1), `传送带 ${id + 1} 不存在`)
}

/**
 * Puts a new record in place of the old one and leaves the old object untouched. Code that holds
 * on to a record keeps the former values and has to look it up again.
 */
export function changeConveyor(box: Box, id: number, changes: Partial<ConveyorRecord>) {
  const old = conveyorOf(box, id)
  const conveyors = box.installation.data.conveyors.map((one) =>
    one === old ? { ...old, ...changes } : one,
  )
  box.installation.set({ conveyors })
  return true
}
