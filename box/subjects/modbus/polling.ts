import { IoType } from '@/shared/robot/constants'
import { InterfaceType } from '@/shared/wire/io-setup'
import {
  isModbusOutput,
  isModbusRegister,
  ModbusSignalType,
  type ModbusSignal,
} from '@/shared/wire/modbus'
import type { Box } from '../../box'
import type { SignalSource } from '../signals/table'
import { portNamed } from './serial-ports'
import { setupOf, WORD } from './setup'

const NO_ANSWER = -1
const NO_SUCH_ADDRESS = 2

/** A signal that a device brings with it, and that no installation holds. Without a value: the device is silent. */
export interface DeviceSignal {
  name: string
  value?: number
}

/** The controller as a client of its units. */
export class ModbusPolling {
  /** A signal whose device falls silent keeps its last value. */
  private lastValues = new WeakMap<ModbusSignal, number>()
  private lastOfDevices = new Map<string, number>()
  /** What brings signals of its own, each giving those that it has now. */
  readonly devices: (() => DeviceSignal[])[] = []

  constructor(private box: Box) {}

  /** As the controller lists and streams them: those of the installation first. */
  get all() {
    const own = setupOf(this.box).signals.map((signal) => ({
      name: signal.name,
      value: this.read(signal),
      error: this.errorOf(signal),
    }))
    const brought = this.devices
      .flatMap((signalsOf) => signalsOf())
      .map(({ name, value }) => {
        if (value !== undefined) this.lastOfDevices.set(name, value)
        const error = value === undefined ? NO_ANSWER : 0
        return { name, value: this.lastOfDevices.get(name) ?? 0, error }
      })
    return [...own, ...brought]
  }

  private deviceOf({ device_name }: ModbusSignal) {
    const { fieldDevices } = this.box
    const unit = setupOf(this.box).units.find(({ name }) => name === device_name)
    if (unit?.unit_mode === 'TCP') return fieldDevices.atAddress(unit.ip, unit.port)
    return unit && fieldDevices.atSerialPort(portNamed(unit.serial_port))
  }

  /** 0: none. */
  errorOf(signal: ModbusSignal) {
    const device = this.deviceOf(signal)
    if (!device) return NO_ANSWER
    return device.has(signal.signal_address) ? 0 : NO_SUCH_ADDRESS
  }

  read(signal: ModbusSignal) {
    const value = this.deviceOf(signal)?.read(signal.signal_type, signal.signal_address)
    if (value !== undefined) this.lastValues.set(signal, value)
    return this.lastValues.get(signal) ?? 0
  }

  /** For the table of all signals. One without a type holds its name there, but is offered nowhere. */
  sources(): SignalSource[] {
    return setupOf(this.box).signals.map((signal, index) => {
      const { name, signal_type: type, signal_address: address } = signal
      return {
        defaultName: name,
        side: isModbusOutput(type) ? 'output' : 'input',
        interfaceType: InterfaceType.modbus,
        index,
        ...(isModbusRegister(type)
          ? { type: IoType.INTEGER, view: 'Integer Register', range: { min: 0, max: WORD } }
          : { type: IoType.DIGITAL, view: type === ModbusSignalType.none ? undefined : 'Digital' }),
        read: () => this.read(signal),
        write: (value) => this.deviceOf(signal)?.write(type, address, value),
        isFailing: () => this.errorOf(signal) !== 0,
      }
    })
  }
}
