export * from './agv-vision'
export * from './installation'
export * from './log-report'
export * from './program'
export * from './robot'
export * from './settings'

type UrlList = 'longRequestUrls' | 'patientUrls' | 'agvDashboardUrls' | 'agvMapUrls'
export const requestUrlLists: Record<UrlList, readonly string[]> = {
  /** Slow ones: the heartbeat rests while they are pending. */
  longRequestUrls: [
    '/api/log/download',
    '/api/file/save',
    '/api/update/getCloudSoftware',
    '/api/update/uninstall',
    '/api/program/waypoint/',
    '/api/update/uploadSoftware',
    '/api/disk-cleanup/disk-layout',
    '/api/disk-cleanup/cleanup-file',
    '/api/import/import-program',
    '/api/file/io-switch-program',
    '/api/file/load',
    '/api/file/simple-upload',
    '/api/file/upload',
    '/api/program-v2/save',
    '/api/program-v2/load',
    '/api/network/getNetwork',
  ],
  /** Nobody waits for these, and many are read at once: whatever else is asked goes first. */
  patientUrls: [
    '/api/system/runtime',
    '/api/robot/oem-infos',
    '/api/settings/preferences/dateTime',
    '/api/settings/preferences/get-time-interVal',
    '/api/settings/robot-component/serial-number',
    '/api/installation/safety/obstacle-marker/all',
    '/api/installation/safety/safety-plane/all',
    '/api/installation/safety/tool-position/get-all',
    '/api/installation/safety/verify-data-available',
    '/api/update/disk-avail-space',
    '/api/import/getDiskName',
    '/api/firmware/firmware-process-status',
  ],
  /** Served by the mobile base's dashboard. */
  agvDashboardUrls: [
    '/api/dashboard/connect',
    '/api/dashboard/disconnect',
    '/api/dashboard/has-connect',
    '/api/dashboard/feed',
    '/api/settings/robot-info',
    '/api/map/base64map',
    '/api/log/recent',
    '/api/log/before',
    '/api/log/after',
    '/api/map/stations',
    '/api/map/paths',
    '/api/map/default',
    '/api/map/build/start',
  ],
  /** Served by the mobile base's map service. */
  agvMapUrls: ['/api/agv/laser-point', '/api/agv/png-map', '/api/agv/relocation'],
}
