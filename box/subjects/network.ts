/*
 * Keeps the records of the wired ports and the wireless access point, and answers the network
 * pages from them. Stored settings say how a port was set; `networkPortsOf` combines them with the
 * plugged cables and the box's own address into what the port shows now. Routes, checks and the
 * `network_ports` table go through that function, so they agree with each other. Reachability is
 * decided by whether a simulated field device sits at a gateway's address.
 */
import { isValidIP } from '@/shared/formats/addresses'
import { modelFamily1, modelFamily4 } from '@/shared/robot/robot-models'
import {
  Detection,
  PortStatus,
  WIFI_PASSWORD,
  type NetworkPort,
  type PortSettings,
} from '@/shared/wire/network'
import type { Box } from '../box'
import { noAddress, Refusal } from '../doors/refusal'
import { subject, type Routes } from '../subject'

// All of this is records: the box keeps listening where it was, and sends no packet.

declare module '../subject' {
  interface Settings {
    /** As they were set; `networkPortsOf` tells how they are. */
    networkPorts: PortSettings[]
    accessPoint: { ssid: string; passwd: string; status: boolean }
  }
  interface LastingState {
    /** The ports that have one. */
    cables: Set<string>
  }
  // They change the cables while the box runs; the next request sees the result, since nothing
  // derived from them is stored.
  interface Switches {
    pullCable(port: string): void
    plugCable(port: string): void
  }
}

const OWN_PORT = 'eth0'
const DISABLED_PORT = 'eth2'
const ADAPTERS = ['wlan0']
const ROUTER = '127.0.0.254'
/**
 * Each of these becomes a field device below, which makes it a gateway that can be reached and an
 * address that a port can't take.
 */
const ROUTERS = [ROUTER, '192.168.1.1', '192.168.10.1']

/**
 * Spread over a port's settings, these blanks hide addresses left from an earlier static setting.
 * The DNS servers aren't among them and show as stored.
 */
const NO_ADDRESS = { ipAddress: '', subnetMask: '', defaultGateway: '' }
const unset = { ...NO_ADDRESS, preferredDnsServer: '', alternativeDnsServer: '' }
const factoryPorts: PortSettings[] = [
  { ...unset, interface: OWN_PORT, networkMethod: 'DHCP' },
  {
    interface: 'eth1',
    networkMethod: 'Static Address',
    ipAddress: '192.168.10.2',
    subnetMask: '255.255.255.0',
    defaultGateway: '192.168.10.1',
    preferredDnsServer: '192.168.10.1',
    alternativeDnsServer: '',
  },
  { ...unset, interface: DISABLED_PORT, networkMethod: 'Disabled network' },
]

/** Only the network of the box's own port hands out an address: the one that it listens at. */
function addressesOf({ options, cables }: Box, port: PortSettings) {
  // A static address shows even without a cable.
  if (port.networkMethod === 'Static Address') return port
  const hasLease = port.networkMethod === 'DHCP' && port.interface === OWN_PORT
  if (!hasLease || !cables.has(OWN_PORT)) return NO_ADDRESS
  // The lease is the address the box really listens at, so it follows the options and is not
  // stored.
  const lease = { ipAddress: options.address, subnetMask: '255.0.0.0', defaultGateway: ROUTER }
  return { ...lease, preferredDnsServer: ROUTER }
}

function statusOf({ cables }: Box, port: string) {
  // Comes before the look at the cables: plugging one into this port doesn't enable it.
  if (port === DISABLED_PORT) return PortStatus.DISABLED
  return cables.has(port) ? PortStatus.CONNECTED : PortStatus.NO_CABLE
}

/** The one table of the wired ports. */
export const networkPortsOf = (box: Box): NetworkPort[] =>
  box.settings.now.networkPorts.map((port, place) => ({
    ...port,
    ...addressesOf(box, port),
    mac: `02:00:5e:10:00:0${place + 1}`,
    ethernetPortName: `LAN${place + 1}`,
    ethernetPortStatus: statusOf(box, port.interface),
  }))

function checkAddresses({ fieldDevices }: Box, port: PortSettings, others: NetworkPort[]) {
  const { ipAddress, subnetMask, defaultGateway, preferredDnsServer, alternativeDnsServer } = port
  // Empty DNS servers are dropped here and so pass; the other three addresses must be filled in.
  const optional = [preferredDnsServer, alternativeDnsServer].filter(Boolean)
  if (![ipAddress, subnetMask, defaultGateway, ...optional].every(isValidIP)) throw noAddress()
  // `others` holds the addresses as shown, so a leased one counts as taken, and the old setting of
  // a port that now has none doesn't.
  if (fieldDevices.atAddress(ipAddress) || others.some((other) => other.ipAddress === ipAddress))
    throw new Refusal(400, 'The address is in use', '地址已被占用')
}

function wired(box: Box): Routes {
  const connected = () =>
    networkPortsOf(box).filter((port) => port.ethernetPortStatus === PortStatus.CONNECTED)
  // A gateway counts if its port has a cable and a device answers to its address. From the factory
  // that is the router of the lease on `eth0`; with that cable pulled the list is empty.
  const gateways = () =>
    connected()
      .map((port) => port.defaultGateway)
      .filter((gateway) => box.fieldDevices.atAddress(gateway))

  return {
    'GET /api/network/getNetwork': () => networkPortsOf(box),
    'GET /api/network/network-cable-connected': () => connected().length > 0,
    'POST /api/network/check-ip-available': ({ ip }) => !box.fieldDevices.atAddress(ip),
    'POST /api/network/setNetwork'(port) {
      const { networkPorts } = box.settings.now
      const place = networkPorts.findIndex((one) => one.interface === port.interface)
      // `findIndex` gives -1 for an unknown port. It must be refused before `toSpliced` and
      // `with`, which would count -1 from the end and hit the last port.
      if (place < 0 || port.interface === DISABLED_PORT || !port.networkMethod)
        throw new Refusal(400, "The port can't be set so", '无法这样设置该网口')
      // The port itself is taken out of the comparison, or saving it again with its own address
      // would be refused.
      if (port.networkMethod === 'Static Address')
        checkAddresses(box, port, networkPortsOf(box).toSpliced(place, 1))
      // `with` copies the list, so the stored array and the factory one aren't altered in place.
      box.settings.set({ networkPorts: networkPorts.with(place, port) })
      return true
    },
    'POST /api/network/network-detection'({ networkDetectionType, gateway = '' }) {
      if (networkDetectionType === Detection.GATEWAY) return gateways().includes(gateway)
      const isOnline = gateways().length > 0
      // Being online is enough for the internet check; the remaining kind also needs an update
      // server.
      return isOnline && (networkDetectionType === Detection.INTERNET || box.updates.hasServer)
    },
  }
}

function wireless({ settings, options }: Box): Routes {
  const hasWifi = [...modelFamily1, ...modelFamily4].includes(options.robotType)
  // Merges over what is stored: switching the status keeps name and password, and setting those
  // keeps the status.
  function change(changed: Partial<typeof settings.now.accessPoint>) {
    if (!hasWifi) throw new Refusal(400, 'There is no access point', '没有无线接入点')
    settings.set({ accessPoint: { ...settings.now.accessPoint, ...changed } })
    return true
  }

  return {
    'GET /api/network/get-wireless-config': () =>
      hasWifi ? { ...settings.now.accessPoint, wlans: ADAPTERS } : {},
    'PUT /api/network/start-wireless': ({ status }) => change({ status }),
    'PUT /api/network/set-wireless-config'({ ssid, passwd }) {
      // The limits are inclusive: a password of exactly `min` or `max` characters passes.
      if (!ssid || passwd.length < WIFI_PASSWORD.min || passwd.length > WIFI_PASSWORD.max)
        throw new Refusal(400, 'Name or password is not valid', '名称或密码无效')
      return change({ ssid, passwd })
    },
  }
}

export default subject({
  settings: {
    networkPorts: factoryPorts,
    accessPoint: { ssid: 'Simulated-box', passwd: '', status: false },
  },
  fieldDevices: ROUTERS.map((ip) => ({ name: `Router ${ip}`, ip })),
  // Made anew for each box, with a cable in `eth0` alone, so `eth1` starts with a static address
  // but no connection.
  lasting: () => ({ cables: new Set([OWN_PORT]) }),
  routes: (box) => ({ ...wired(box), ...wireless(box) }),
  tables: (box) => ({ network_ports: () => networkPortsOf(box).map((port) => ({ ...port })) }),
  since: {
    networkDetection: ['/api/network/network-detection'],
    addressCheck: ['/api/network/check-ip-available'],
  },
  // Works on the very set that `statusOf` reads. A cable plugged twice or pulled twice changes
  // nothing more.
  switches: ({ cables }) => ({
    pullCable: (port) => void cables.delete(port),
    plugCable: (port) => void cables.add(port),
  }),
})
