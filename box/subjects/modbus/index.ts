/*
 * Ties the Modbus parts into one subject of the box: its starting setup, the devices in the field,
 * the HTTP routes, the SDK calls and the streamed topics. Routes read and change the setup in the
 * installation, while values and errors come from the `ModbusPolling` in the live state, which
 * looks the setup up anew whenever it is asked. Changes to units, signals and slaves are handed to
 * their own modules, which refuse bad input by throwing.
 */
import { InterfaceType } from '@/shared/wire/io-setup'
import { MODBUS_SLAVE_VERSION, ModbusList, Parity } from '@/shared/wire/modbus'
import type { Box } from '../../box'
import { Refusal } from '../../doors/refusal'
import { subject, type Routes } from '../../subject'
import { byUnits } from './by-units'
import { DEVICES, FACTORY } from './factory'
import { ModbusPolling } from './polling'
import { serialPortsOf } from './serial-ports'
import { setupOf, type ModbusSetup } from './setup'
import { addBatch, addSignal, deleteSignal, updateSignal } from './signals'
import { updateRtuSlave, updateTcpSlave } from './slave'
import { addUnit, deleteUnit, updateUnit } from './units'

declare module '../../subject' {
  interface InstallationData {
    modbus: ModbusSetup
  }
  interface LiveState {
    modbus: ModbusPolling
  }
}

function routes(box: Box): Routes {
  // Wraps a change that returns nothing into a handler that answers `true`. A refusal thrown by
  // the change passes straight through, so `true` means that it was carried out.
  const changing =
    <Body>(change: (box: Box, body: Body) => void) =>
    (body: Body) => {
      change(box, body)
      return true as const
    }

  // The `type` of a GET is converted to a number before it is compared; that of a POST body is
  // compared strictly as it came.
  return {
    'GET /api/installation/feildbus/modbus/all': ({ type }) =>
      Number(type) === ModbusList.units ? setupOf(box).units : setupOf(box).signals,
    'POST /api/installation/feildbus/modbus/new': ({ type }) =>
      type === ModbusList.units ? addUnit(box, 'TCP') : addSignal(box),
    'POST /api/installation/feildbus/modbus/new-rtu-unit': () => addUnit(box, 'RTU'),
    'POST /api/installation/feildbus/modbus/del': ({ type, id }) =>
      type === ModbusList.units ? deleteUnit(box, id) : deleteSignal(box, id),
    'POST /api/installation/feildbus/modbus/update-unit': changing(updateUnit),
    'POST /api/installation/feildbus/modbus/update-signal': changing(updateSignal),
    'POST /api/installation/feildbus/modbus/batch-add': changing(addBatch),

    'GET /api/installation/general/io/modbus': ({ type }) => byUnits(box, Number(type)),

    'GET /api/installation/feildbus/modbus/modbus-slave'() {
      // Picks the two slave settings, so that units, signals and `lastId` stay out of the answer.
      const { rtu, tcp } = setupOf(box)
      return { rtu, tcp }
    },
    'POST /api/installation/feildbus/modbus/modbus-rtu-slave': changing(updateRtuSlave),
    'POST /api/installation/feildbus/modbus/modbus-tcp-slave': changing(updateTcpSlave),

    'GET /api/installation/feildbus/modbus/serial-ports': () => serialPortsOf(box),
    'GET /api/installation/feildbus/modbus/ports': () =>
      serialPortsOf(box).map(({ value }) => value),
    'GET /api/settings/serial-config': () => ({
      baudrate: 115200,
      parity: Parity.none,
      stopbits: 1,
    }),
  }
}

/**
 * Gives 0 when the value was written and -1 when it was refused, for instance for an unknown name.
 */
function setOutput({ signals }: Box, name: string, value: number) {
  try {
    // Comes before the write, so that an output of another interface, such as `DO00`, is left as
    // it is.
    if (signals.named(name).interfaceType !== InterfaceType.modbus) return -1
    signals.set(name, 'output', value)
    return 0
  } catch (error) {
    // Only refusals turn into -1; another error is a fault of the program and must surface.
    if (error instanceof Refusal) return -1
    throw error
  }
}

export default subject({
  installation: { modbus: FACTORY },
  fieldDevices: DEVICES,
  live: (box) => ({ modbus: new ModbusPolling(box) }),
  signals: ({ modbus }) => modbus.sources(),
  routes,
  since: { serialPortAliases: ['/api/installation/feildbus/modbus/serial-ports'] },

  sdk: (box) => ({
    getRegisterControl: {
      // Names, values and errors all map the same list. A client finds a signal's value by the
      // position of its name, so none of the three may filter or sort on its own.
      modbusGetSignalNames: async () => box.modbus.all.map(({ name }) => name),
      modbusSetOutputSignal: async (name, value) => setOutput(box, name, value),
    },
  }),
  topics: (box) => ({
    modbus_signals: () => box.modbus.all.map(({ value }) => value),
    modbus_signals_errors: () => box.modbus.all.map(({ error }) => error),
  }),
  on: ({ registers }) => ({
    started: () => registers.provide(MODBUS_SLAVE_VERSION, () => '1.2.0'),
  }),
})
