/** The ports of a control box. */
export const PORTS = {
  http: 8090,
  socket: 8091,
  rpc: 9012,
  topics: 9013,
  script: 30003,
  description: 9090,
  appStore: 8010,
  logCenter: 8011,
  plugInIcons: 9050,
  agvDashboard: 8180,
  agvMap: 8185,
  agvSocket: 8186,
  welder: 30302,
} as const
