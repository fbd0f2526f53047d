/*
 * Simulates the EtherNet/IP slave service of the box and the master that may connect to it. The
 * service settings are part of the installation, while the presence of the master and a failing
 * start are separate state that tests or tools set through switches. Signals work on the shared
 * word registers, and the topics publish those same registers in blocks, so a written signal shows
 * up there.
 */
import { toInt16 } from '@/shared/formats/registers'
import { EIP_CONNECT_STATUS, EIP_TOPICS, type EipService } from '@/shared/wire/ethernet-ip'
import { PortStatus } from '@/shared/wire/network'
import type { Box } from '../../box'
import { Refusal } from '../../doors/refusal'
import { subject, type Routes } from '../../subject'
import { networkPortsOf } from '../network'
import { wordRegister } from '../signals/registers'
import { eipSignals, factorySignals, signalRoutes, type StoredSignal } from './signals'

declare module '../../subject' {
  interface InstallationData {
    eipService: EipService
    eipSignals: StoredSignal[]
  }
  interface LastingState {
    eip: { hasMaster: boolean; failsToStart: boolean }
  }
  interface Switches {
    /** The master writes by `setInput`, with the name of the signal. */
    connectEipMaster(isConnected: boolean): void
    failEipStart(fails: boolean): void
  }
}

/**
 * Must fit the names of the topics, such as 352 to 383.
 */
const REGISTERS_PER_TOPIC = 32

function serviceRoutes(box: Box): Routes {
  const { installation, eip } = box
  // Looked up at each call, so that a changed port is seen; undefined when no port has that name.
  const portNamed = (name: string) => networkPortsOf(box).find((port) => port.interface === name)

  return {
    'GET /api/installation/feildbus/ethernet-ip/slave-status': () =>
      installation.data.eipService.status,
    'GET /api/installation/feildbus/ethernet-ip/query-slave-settings'() {
      const { eipService } = installation.data
      // The address is not stored with the service but taken from its port, and is empty if that
      // port is gone.
      const ip = portNamed(eipService.netCard)?.ipAddress ?? ''
      return { ...eipService, ip, slaveVersion: '1.1.3' }
    },
    'POST /api/installation/feildbus/ethernet-ip/change-slave-settings'({ status, netCard }) {
      const port = portNamed(netCard)
      if (!port) throw new Refusal(400, `There is no port ${netCard}`, '该网口不存在')
      const canStart = !eip.failsToStart && port.ethernetPortStatus !== PortStatus.DISABLED
      // Only switching on can fail, with false as the answer and the old settings kept. Switching
      // off works on a disabled port too.
      if (status && !canStart) return false
      installation.set({ eipService: { status, netCard } })
      return true
    },
  }
}

/**
 * Returns a reader, so the registers are read when the topic is sent for, not when it is set up.
 * With first at 352, element 30 is register 382.
 */
const registersFrom = (box: Box, first: number) => () =>
  Array.from({ length: REGISTERS_PER_TOPIC }, (_, place) =>
    toInt16(wordRegister(box, first + place).read()),
  )

/** The EtherNet/IP slave service, and its simulated master. */
export default subject({
  installation: { eipService: { status: false, netCard: 'eth1' }, eipSignals: factorySignals },
  // Kept apart from the installation data, so changing the slave settings leaves the master as it
  // is.
  lasting: () => ({ eip: { hasMaster: false, failsToStart: false } }),
  routes: (box) => ({ ...serviceRoutes(box), ...signalRoutes(box) }),
  since: { etherNetIp: ['/api/installation/feildbus/ethernet-ip/'] },
  signals: eipSignals,
  topics: (box) =>
    Object.fromEntries(
      Object.entries(EIP_TOPICS).map(([topic, first]) => [topic, registersFrom(box, first)]),
    ),
  on: ({ registers, installation, eip }) => ({
    // The register gives 1 only while the service is on and a master is connected, otherwise 0.
    started: () =>
      registers.provide(EIP_CONNECT_STATUS, () =>
        Number(installation.data.eipService.status && eip.hasMaster),
      ),
  }),
  switches: ({ eip }) => ({
    // void drops the value of the assignment, as the switch is declared to return nothing.
    connectEipMaster: (isConnected) => void (eip.hasMaster = isConnected),
    failEipStart: (fails) => void (eip.failsToStart = fails),
  }),
})
