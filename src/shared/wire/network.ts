export type NetworkMethod = 'DHCP' | 'Static Address' | 'Disabled network'

export const PortStatus = { CONNECTED: 1, NO_CABLE: 2, DISABLED: 3 } as const
export type PortStatus = (typeof PortStatus)[keyof typeof PortStatus]

/** What is set on a port. An address that is missing is an empty text. */
export interface PortSettings {
  interface: string
  networkMethod: NetworkMethod | ''
  ipAddress: string
  subnetMask: string
  defaultGateway: string
  preferredDnsServer: string
  alternativeDnsServer: string
}

/** A wired port of the control box. */
export interface NetworkPort extends PortSettings {
  mac: string
  ethernetPortName: string
  ethernetPortStatus: PortStatus
}

export const Detection = { GATEWAY: 1, UPDATE_SERVER: 2, INTERNET: 3 } as const
export type Detection = (typeof Detection)[keyof typeof Detection]

declare global {
  interface BoxApi {
    'GET /api/network/getNetwork': () => Partial<NetworkPort>[]
    'POST /api/network/setNetwork': (port: PortSettings) => void
    /** True: no other device has the address. */
    'POST /api/network/check-ip-available': (address: { ip: string }) => boolean
    'POST /api/network/network-detection': (what: {
      networkDetectionType: Detection
      gateway?: string
    }) => boolean | 0 | 1

    'GET /api/network/network-cable-connected': () => boolean
    /** Without `ssid` there is no access point. `wlans` are the adapters. */
    'GET /api/network/get-wireless-config': () => {
      ssid?: string
      passwd?: string
      status?: boolean
      wlans?: string[]
    } | null
    'PUT /api/network/start-wireless': (accessPoint: { status: boolean }) => void
    'PUT /api/network/set-wireless-config': (accessPoint: {
      ssid: string
      passwd: string
      networkCardName: string
    }) => boolean
  }
}

/** The least and the most characters of the access point's password. */
export const WIFI_PASSWORD = { min: 8, max: 16 }
