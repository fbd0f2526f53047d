import { $service } from '@/link/api/service'
import { networkApi } from '@/shared/paths'
import { queue } from '@/shared/waiting/queue'
import { PortStatus, type NetworkPort } from '@/shared/wire/network'
import { webConfig } from '@/store/web-config'
import { t } from '@/texts'

const PUBLIC_RESOLVERS = ['9.9.9.9', '149.112.112.112']

/** Fills in what the backend leaves out. */
function wholePort(port: Partial<NetworkPort>): NetworkPort {
  const [preferredDnsServer = '', alternativeDnsServer = ''] =
    webConfig().dnsServers ?? PUBLIC_RESOLVERS
  return {
    interface: '',
    mac: '',
    networkMethod: '',
    ipAddress: '',
    subnetMask: '',
    defaultGateway: '',
    preferredDnsServer,
    alternativeDnsServer,
    ethernetPortName: '',
    ethernetPortStatus: PortStatus.NO_CABLE,
    ...port,
  }
}

/** A port is saved as a whole: read while a change is on its way, its older address would come back with the next. */
const inTurn = queue()

export const readPorts = (signal: AbortSignal) =>
  inTurn(async () =>
    (await $service(networkApi.getNetwork, 'get', undefined, { signal })).map(wholePort),
  )

export function savePort(edited: NetworkPort) {
  const { mac: _mac, ethernetPortName: _name, ethernetPortStatus: _status, ...settings } = edited
  return inTurn(() => $service(networkApi.setNetwork, 'post', settings))
}

export const labelOf = (port: NetworkPort) => port.ethernetPortName || `LAN(${port.interface})`

export const methodTexts = () => ({
  DHCP: t('Automatic IP acquisition (DHCP)'),
  'Static Address': t('Manually fetching IP (Static IP)'),
  'Disabled network': t('Disabled'),
})

/** `missing` is said of one that a static port must have. */
export const ADDRESSES = [
  { key: 'ipAddress', caption: 'IP address:', missing: 'Please enter the IP address' },
  { key: 'subnetMask', caption: 'Subnet mask:', missing: 'Please enter the subnet mask' },
  { key: 'defaultGateway', caption: 'Gateway:', missing: 'Please enter the gateway' },
  {
    key: 'preferredDnsServer',
    caption: 'Preferred DNS server:',
    missing: 'Please enter the DNS server address',
  },
  { key: 'alternativeDnsServer', caption: 'Alternative DNS server:', missing: undefined },
] as const
export type PortAddress = (typeof ADDRESSES)[number]

/** What is wrong with an address of a static port, as far as the page can tell. */
export function addressFault(
  { key, missing }: PortAddress,
  port: NetworkPort,
  all: readonly NetworkPort[],
) {
  if (!port[key]) return missing && t(missing)
  if (key !== 'ipAddress') return undefined
  const other = all.find(
    (one) => one.interface !== port.interface && one.ipAddress === port.ipAddress,
  )
  return other && t('IP conflict, same as %1 IP', other.ethernetPortName || other.interface)
}
