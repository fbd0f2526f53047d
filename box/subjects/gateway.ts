/*
 * Plays the gateway module: its settings and orders come in through registers, and its link to a
 * master goes out as a state report. A confirmed setting or a start or stop order changes the
 * box's settings; that change leads to `tellLink`, which compares the link with the last one told.
 * The link is up only if the module is installed, its service is on and the master is there.
 */
import {
  GATEWAY_KEYS,
  GATEWAY_LINK,
  GATEWAY_PROCESS,
  GATEWAY_SERVICE,
  GATEWAY_SETTINGS,
  NO_PROCESS,
  type GatewaySettings,
} from '@/shared/wire/gateway'
import type { Box } from '../box'
import { subject } from '../subject'

declare module '../subject' {
  interface Settings {
    gateway: GatewaySettings
    isGatewayOn: boolean
  }
  interface LastingState {
    gateway: { isInstalled: boolean; hasMaster: boolean }
  }
  interface Switches {
    setGatewayInstalled(isInstalled: boolean): void
    /** The master is there at first, and is reached while the service runs. */
    connectGatewayMaster(isConnected: boolean): void
  }
}

const PROCESS_ID = 2417

/**
 * `isGatewayOn` outlasts a removal of the module, so the service runs again as soon as the module
 * is back.
 */
const isRunning = ({ gateway, settings }: Box) => gateway.isInstalled && settings.now.isGatewayOn

function tellLink(box: Box) {
  const link = isRunning(box) && box.gateway.hasMaster ? 'Connected' : 'Disconnected'
  // With nothing told yet the link counts as disconnected, so a box that starts without one sends
  // no report.
  const [told = 'Disconnected'] = box.reports.states.get(GATEWAY_LINK)?.args ?? []
  if (link !== told) box.reports.sendState(GATEWAY_LINK, 'ICM', link)
}

/** What is written counts only once it is confirmed. */
function serve(box: Box) {
  const { registers, settings } = box
  // Only the text "1" gives the order; other values do nothing.
  const onOrder = (name: string, act: () => void) =>
    registers.onWrite(name, (value) => value === '1' && act())
  // Holds what was written until the confirm order lays it over the stored settings. Reading a
  // register meanwhile still gives the stored value, and keys that nobody wrote keep theirs.
  const written: Partial<GatewaySettings> = {}

  for (const key of GATEWAY_KEYS) {
    registers.provide(GATEWAY_SETTINGS[key], () => settings.now.gateway[key])
    registers.onWrite(GATEWAY_SETTINGS[key], (value) => (written[key] = String(value)))
  }
  registers.provide(GATEWAY_SERVICE.connected, () => isRunning(box))
  registers.provide(GATEWAY_SERVICE.version, () => '1.2.0')
  onOrder(GATEWAY_SERVICE.start, () => settings.set({ isGatewayOn: true }))
  onOrder(GATEWAY_SERVICE.stop, () => settings.set({ isGatewayOn: false }))
  onOrder(GATEWAY_SERVICE.confirm, () =>
    settings.set({ gateway: { ...settings.now.gateway, ...written } }),
  )
  // The service may be on from the start, without any change of settings that would tell the link.
  tellLink(box)
}

/** The industrial communication module. */
export default subject({
  settings: {
    isGatewayOn: false,
    gateway: {
      method: 'RTU',
      serialPort: '/dev/',
      tcpPort: '502',
      protocol: '1',
      ip: '192.168.20.2',
      subnetMask: '255.255.255.0',
      gateWay: '192.168.20.1',
      controlRobot: '0',
    },
  },
  lasting: () => ({ gateway: { isInstalled: true, hasMaster: true } }),
  routes: ({ gateway }) => ({
    'GET /api/health/process-id': ({ processName }) => ({
      pid: processName === GATEWAY_PROCESS && gateway.isInstalled ? PROCESS_ID : NO_PROCESS,
    }),
  }),
  on: (box) => ({ started: () => serve(box), settingsChanged: () => tellLink(box) }),
  switches: (box) => ({
    setGatewayInstalled(isInstalled) {
      box.gateway.isInstalled = isInstalled
      // The switches change the box's own state and not its settings, so they have to tell the
      // link themselves.
      tellLink(box)
    },
    connectGatewayMaster(isConnected) {
      box.gateway.hasMaster = isConnected
      tellLink(box)
    },
  }),
})
