export * from './agv-vision'
export * from './installation'
export * from './log-report'
export * from './program'
export * from './robot'
export * from './settings'

type UrlList = 'orderUrls' | 'longRequestUrls' | 'patientUrls' | 'agvDashboardUrls' | 'agvMapUrls'
export const requestUrlLists: Record<UrlList, readonly string[]> = {
  /** Orders that switch something on, or let a machine move or a program run. So do the `test` functions of nodes. */
  orderUrls: [
    '/api/program-v2/execute-script',
    '/api/program/set/test',
    '/api/installation/general/payload/apply',
    '/api/welding/torch-dynamics/parameters/apply',
    '/api/installation/general/gripper/enable',
    '/api/installation/general/gripper/apply-setting',
    '/api/installation/general/background-script/run',
    '/api/installation/general/camera/start-auto-calib',
    '/api/installation/general/toolIo',
    '/api/welding/line-laser/set-laser',
  ],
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
