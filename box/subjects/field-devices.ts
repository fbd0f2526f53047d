import type { ModbusSignalType } from '@/shared/wire/modbus'
import type { LastingBox } from '../box'
import { Refusal } from '../doors/refusal'
import { subject } from '../subject'

// What stands around the box, on its network or at a serial port. All are records: no connection is opened.

declare module '../subject' {
  interface Subject {
    /** The devices that the subject adds to the one table of them. */
    fieldDevices?: DeviceRecord[]
  }
  interface LastingState {
    fieldDevices: FieldDevices
  }
  interface Switches {
    silenceDevice(name: string, isSilent: boolean): void
    setDeviceValue(name: string, type: ModbusSignalType, address: number, value: number): void
    getDeviceValue(name: string, type: ModbusSignalType, address: number): number
  }
}

export interface DeviceRecord {
  name: string
  ip?: string
  /** The one that it listens on. */
  port?: number
  serialPort?: string
  /** How many Modbus addresses it has of each type, from 0. */
  addresses?: number
  isSilent?: boolean
  /** What it holds at first, where that isn't 0. */
  values?: [type: ModbusSignalType, address: number, value: number][]
}

class FieldDevice {
  isSilent: boolean
  private values = new Map<string, number>()

  constructor(readonly record: DeviceRecord) {
    this.isSilent = !!record.isSilent
    for (const held of record.values ?? []) this.write(...held)
  }

  has = (address: number) => address < (this.record.addresses ?? 0)
  read = (type: ModbusSignalType, address: number) => this.values.get(`${type} ${address}`) ?? 0
  write(type: ModbusSignalType, address: number, value: number) {
    this.values.set(`${type} ${address}`, value)
  }
}

class FieldDevices {
  private all: FieldDevice[]

  constructor({ subjects }: LastingBox) {
    this.all = subjects
      .flatMap(({ fieldDevices = [] }) => fieldDevices)
      .map((record) => new FieldDevice(record))
  }

  named(name: string) {
    const device = this.all.find(({ record }) => record.name === name)
    if (device) return device
    throw new Refusal(400, `There is no device ${name}`, `设备 ${name} 不存在`)
  }

  /** The one that answers at an address; without a port, whatever answers a ping. */
  atAddress = (ip: string, port?: number) =>
    this.answering((record) => record.ip === ip && (port === undefined || record.port === port))

  atSerialPort = (port: string) => this.answering((record) => record.serialPort === port)

  private answering = (isMeant: (record: DeviceRecord) => boolean) =>
    this.all.find(({ record, isSilent }) => !isSilent && isMeant(record))
}

export default subject({
  lasting: (box) => ({ fieldDevices: new FieldDevices(box) }),
  routes: ({ fieldDevices }) => ({
    'GET /api/health/test-ip': ({ ip }) => !!fieldDevices.atAddress(ip),
    'POST /api/installation/feildbus/modbus/test-tcp': ({ ip, port }) =>
      !!fieldDevices.atAddress(ip, port),
  }),
  switches: ({ fieldDevices }) => ({
    silenceDevice: (name, isSilent) => void (fieldDevices.named(name).isSilent = isSilent),
    setDeviceValue: (name, type, address, value) =>
      fieldDevices.named(name).write(type, address, value & 0xffff),
    getDeviceValue: (name, type, address) => fieldDevices.named(name).read(type, address),
  }),
})
