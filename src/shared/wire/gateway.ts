// The industrial communication module keeps its settings in named values of the controller.

/** The code of the message that says "Connected" while the module reaches its main station. */
export const GATEWAY_LINK = 40

export const GATEWAY_PROCESS = 'vuro_icm'
/** The id of a process that isn't there. */
export const NO_PROCESS = 1

/** All are texts. They are written in this order, and `confirm` after them. */
export const GATEWAY_SETTINGS = {
  method: '__internal.icm_server.modbus_mode',
  serialPort: '__internal.icm_server.serial_port',
  tcpPort: '__internal.icm_server.tcp_port',
  protocol: '__internal.icm_server.protocol_type',
  ip: '__internal.icm_server.ip',
  subnetMask: '__internal.icm_server.subnet_mask',
  gateWay: '__internal.subnet_mask.gate_way',
  controlRobot: '__internal.subnet_mask.control_robot',
} as const
export type GatewaySettings = Record<keyof typeof GATEWAY_SETTINGS, string>
export const GATEWAY_KEYS = Object.keys(GATEWAY_SETTINGS) as (keyof GatewaySettings)[]

export const GATEWAY_SERVICE = {
  /** A boolean: whether the service runs. */
  connected: '__internal.icm_server.connected',
  version: '__internal.icm_server.version',
  // Orders, which take effect when "1" is written.
  start: '__internal.icm_server.start',
  stop: '__internal.icm_server.stop',
  confirm: '__internal.icm_server.data_confirm',
} as const

declare global {
  interface BoxApi {
    'GET /api/health/process-id': (query: { processName: string }) => {
      pid?: number | string
    } | null
  }
}
