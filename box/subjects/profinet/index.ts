import { nameOfByte, SLOT_NUMBERS, SLOTS } from '@/shared/profinet/layout'
import { readTable, writeTable, type TableSettings } from '@/shared/profinet/table'
import { PortStatus } from '@/shared/wire/network'
import { PN_SERVER, PROFINET_BYTE } from '@/shared/wire/profinet'
import type { Box } from '../../box'
import { Refusal } from '../../doors/refusal'
import { subject, type Routes } from '../../subject'
import { networkPortsOf } from '../network'
import { contentsOf, encode } from './image'
import { profinetSignals, storeTable, tableOf } from './signals'

declare module '../../subject' {
  interface InstallationData {
    profinet: { isOn: boolean; table: TableSettings }
  }
  interface Settings {
    profinetPort: string
  }
  interface LastingState {
    profinetMaster: { isConnected: boolean }
  }
  interface Switches {
    /** The master writes by `setInput`: "PN_BoolIn03", "PN_WordIn05", or the name of the row. */
    connectProfinetMaster(isConnected: boolean): void
  }
}

const CYCLE = 100 // ms

/** The one in use comes first. */
function portsOf(box: Box) {
  const isInUse = (port: { interface: string }) => port.interface === box.settings.now.profinetPort
  return networkPortsOf(box)
    .filter((port) => port.ethernetPortStatus !== PortStatus.DISABLED)
    .sort((a, b) => Number(isInUse(b)) - Number(isInUse(a)))
}

/** A byte is read as it was last told, so that a read and the messages after it always agree. */
function exchangeImage(box: Box) {
  const slots = SLOT_NUMBERS.map((slot) => ({ slot, told: new Uint8Array(SLOTS[slot].length) }))
  for (const { slot, told } of slots)
    told.forEach((_, byte) => box.registers.provide(nameOfByte(slot, byte), () => told[byte]))

  box.timers.every(CYCLE, () => {
    const contents = box.installation.data.profinet.isOn ? contentsOf(box) : undefined
    for (const { slot, told } of slots) {
      const now = contents && encode(slot, contents)
      told.forEach((before, byte) => {
        told[byte] = now?.[byte] ?? 0
        if (told[byte] !== before)
          box.reports.send(PROFINET_BYTE, 'INFO', 'Profinet', slot, 1, byte, told[byte])
      })
    }
  })
}

function serve(box: Box) {
  const { registers, installation, profinetMaster } = box
  const port = () => portsOf(box)[0]
  registers.provide(
    PN_SERVER.connected,
    () => installation.data.profinet.isOn && profinetMaster.isConnected,
  )
  registers.provide(PN_SERVER.version, () => '1.4.2')
  registers.provide(PN_SERVER.ip, () => port().ipAddress || undefined)
  registers.provide(PN_SERVER.mask, () => port().subnetMask || undefined)
  registers.provide(PN_SERVER.gateway, () => port().defaultGateway || undefined)
  exchangeImage(box)
}

function routes(box: Box): Routes {
  const { installation, settings } = box
  return {
    'GET /api/installation/feildbus/profinet/getPnOpenState': () => installation.data.profinet.isOn,
    'POST /api/installation/feildbus/profinet/setPnOpenState'({ status }) {
      installation.set({ profinet: { ...installation.data.profinet, isOn: status } })
      return true
    },
    'GET /api/installation/feildbus/profinet/network-interface': () => portsOf(box),
    'POST /api/installation/feildbus/profinet/network-interface'({ networkInterface }) {
      if (!portsOf(box).some((port) => port.interface === networkInterface))
        throw new Refusal(400, `There is no port ${networkInterface}`, '该网口不存在')
      settings.set({ profinetPort: networkInterface })
      return true
    },
    'GET /api/installation/feildbus/profinet/getPnTable': () => ({
      Table: [writeTable(tableOf(box))],
    }),
    'POST /api/installation/feildbus/profinet/setPnTable'(table) {
      storeTable(box, readTable(table))
      return true
    },
  }
}

/** The Profinet slave service, and its simulated master. */
export default subject({
  installation: { profinet: { isOn: false, table: readTable() } },
  settings: { profinetPort: 'eth1' },
  lasting: () => ({ profinetMaster: { isConnected: false } }),
  routes,
  since: { profinetNetwork: ['/api/installation/feildbus/profinet/network-interface'] },
  signals: profinetSignals,
  on: (box) => ({ started: () => serve(box) }),
  switches: ({ profinetMaster }) => ({
    connectProfinetMaster: (isConnected) => void (profinetMaster.isConnected = isConnected),
  }),
})
