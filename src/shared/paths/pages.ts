// Paths that single pages ask. `index.ts` doesn't pass these on: with it they would be part of the first load.

export const ioApiPaths = {
  getIo: '/api/io/robot',
  getLinkIo: '/api/io/linkIoList',
  getModbusIo: '/api/installation/general/io/modbus',
} as const

/**
 * `installation.ts` exports a group of the same name. A module that used `export *` on both files
 * would get a name clash from TypeScript, so import the group by name from one of them.
 */
export const installationVariablesApi = {
  variablesAll: '/api/installation/general/variables/all',
  variablesAdd: '/api/installation/general/variables/add',
  variablesRename: '/api/installation/general/variables/rename',
  variablesEdit: '/api/installation/general/variables/edit',
  variableBatchDelete: '/api/installation/general/variables/batch-delete',
} as const

/**
 * These strings are copies and not references to the group in `installation.ts`. If the server
 * moves `drag-damping`, both files need the edit, and the compiler won't report one that was left
 * behind.
 */
export const installationDragDampingApi = {
  getdampingList: '/api/installation/general/drag-damping/get',
  updataDampingList: '/api/installation/general/drag-damping/set',
  dampingApply: '/api/installation/general/drag-damping/apply',
} as const

/**
 * A test mock has to look at the method or body as well as the URL here, because one address
 * serves both keys.
 */
export const installationHandleApi = {
  getHandle: '/api/installation/general/control-handle',
  setHandle: '/api/installation/general/control-handle',
} as const

/**
 * Turning a path back into a key is ambiguous for this pair: `indicator-light` matches both
 * `getPilotLamp` and `setPilotLamp`.
 */
export const installationIndicatorLightApi = {
  getPilotLamp: '/api/installation/general/indicator-light',
  setPilotLamp: '/api/installation/general/indicator-light',
} as const

export const safetyJointLimitsApi = {
  getJointLimits: '/api/installation/safety/joint-limits',
  jointLimitsUpdate: '/api/installation/safety/joint-limits',
} as const

export const safetyHomeApi = {
  getSafeHome: '/api/installation/safety/safety-home',
  safeHomeUpdate: '/api/installation/safety/safety-home',
} as const

/**
 * `safetySsbApi.getThreePosition` has the same key name but a different path, with `/ssb` at the
 * end. Check which object a call reads from before moving it.
 */
export const safetyThreePositionApi = {
  getThreePosition: '/api/installation/safety/three-position',
  threePositionUpdate: '/api/installation/safety/three-position',
} as const

export const safetyRobotLimitsApi = {
  getRobotLimits: '/api/installation/safety/robot-limits',
  robotLimitsUpdate: '/api/installation/safety/robot-limits',
} as const

/**
 * `collisionApply` is local to collision; `safety/apply` is a different address, held by
 * `safetyApplyApi` in `installation.ts`.
 */
export const safetyCollisionApi = {
  getCollision: '/api/installation/safety/collision/all',
  collisionUpdate: '/api/installation/safety/collision/setCollision',
  getLevelPower: '/api/installation/safety/collision/get-collision-force-info',
  collisionApply: '/api/installation/safety/collision/apply',
  getLevelPowerOem: '/api/installation/safety/collision/get-collision-force-info-oem',
} as const

/**
 * Mostly the base paths of the safety groups above with `/ssb` added as plain text. Changing
 * `safety/robot-limits` in `safetyRobotLimitsApi`, for example, leaves `robotLimits` here on the
 * old base.
 */
export const safetySsbApi = {
  robotLimits: '/api/installation/safety/robot-limits/ssb',
  position: '/api/installation/safety/joint-limits/ssb/position',
  speed: '/api/installation/safety/joint-limits/ssb/speed',
  safeIo: '/api/installation/safety/io/ssb',
  safeHome: '/api/installation/safety/safety-home/ssb',
  getThreePosition: '/api/installation/safety/three-position/ssb',
  getPlaneSsb: '/api/installation/safety/safety-plane/ssb',
  getObstacleSsb: '/api/installation/safety/obstacle-marker/ssb',
  getToolPositionSsb: '/api/installation/safety/tool-position/ssb',
  toolPosition: '/api/installation/safety/three-position/ssb',
} as const

/**
 * Single and batch creation differ: one entry goes to `modbus/new`, several signals to
 * `modbus/batch-add`, and an RTU unit to `modbus/new-rtu-unit`. `updateSignal` also exists in
 * `ethernetIpApi` with another path, so the object name matters at the call site.
 */
export const modbusApi = {
  getModbus: '/api/installation/feildbus/modbus/all',
  getSerialPort: '/api/installation/feildbus/modbus/ports',
  getSlave: '/api/installation/feildbus/modbus/modbus-slave',
  modbusAdd: '/api/installation/feildbus/modbus/new',
  modbusDel: '/api/installation/feildbus/modbus/del',
  updateUnit: '/api/installation/feildbus/modbus/update-unit',
  updateSignal: '/api/installation/feildbus/modbus/update-signal',
  batchAddSignal: '/api/installation/feildbus/modbus/batch-add',
  rtuUnitAdd: '/api/installation/feildbus/modbus/new-rtu-unit',
  updateTcpSlave: '/api/installation/feildbus/modbus/modbus-tcp-slave',
  updateRtuSlave: '/api/installation/feildbus/modbus/modbus-rtu-slave',
  getSerialPortV2: '/api/installation/feildbus/modbus/serial-ports',
  serialConfig: '/api/settings/serial-config',
  testTcp: '/api/installation/feildbus/modbus/test-tcp',
} as const

/**
 * `getNetwork` and `setNetwork` also exist in `networkApi`, where they lead to `/api/network`. The
 * ones here address the PROFINET `network-interface` path, so destructuring both groups in one
 * scope needs renamed variables.
 */
export const profinetApi = {
  getProcessIDByName: '/api/health/process-id',
  getPnTable: '/api/installation/feildbus/profinet/getPnTable',
  setPnTable: '/api/installation/feildbus/profinet/setPnTable',
  getPnOpenState: '/api/installation/feildbus/profinet/getPnOpenState',
  setPnOpenState: '/api/installation/feildbus/profinet/setPnOpenState',
  getNetwork: '/api/installation/feildbus/profinet/network-interface',
  setNetwork: '/api/installation/feildbus/profinet/network-interface',
} as const

export const ethernetIpApi = {
  getSlaveStatus: '/api/installation/feildbus/ethernet-ip/slave-status',
  getServiceSetting: '/api/installation/feildbus/ethernet-ip/query-slave-settings',
  updateServiceSetting: '/api/installation/feildbus/ethernet-ip/change-slave-settings',
  getSignalList: '/api/installation/feildbus/ethernet-ip/all',
  addSignal: '/api/installation/feildbus/ethernet-ip/new-signal',
  delSignals: '/api/installation/feildbus/ethernet-ip/delete-signals',
  updateSignal: '/api/installation/feildbus/ethernet-ip/update-signal',
} as const

/**
 * Stopping a script and deleting it are different addresses, and nothing here makes one follow the
 * other. A caller that needs both has to send both in its own order.
 */
export const backgroundScriptApi = {
  getBackgroundScriptAll: '/api/installation/general/background-script/all',
  setBackgroundScriptAdd: '/api/installation/general/background-script/add',
  setBackgroundScriptDelete: '/api/installation/general/background-script/delete',
  setBackgroundScriptRun: '/api/installation/general/background-script/run',
  setBackgroundScriptStop: '/api/installation/general/background-script/stop',
  setChangeAutoRun: '/api/installation/general/background-script/change-auto-run',
} as const

/**
 * `addAxisGroup` and `addAxisGroupV2` differ by path, `add-axis` and `add-axis-v2`, so the version
 * is chosen by key and not by a parameter. `queryAllFromControl` and `queryAll` are likewise two
 * addresses and not one list with a filter.
 */
export const externalAxisApi = {
  queryAllFromControl: '/api/installation/general/external-axis/query-all-from-control',
  queryAll: '/api/installation/general/external-axis/query-all',
  update: '/api/installation/general/external-axis/update',
  deleteAxis: '/api/installation/general/external-axis/group/delete-axis',
  deleteAxisFromAll: '/api/installation/general/external-axis/group/delete-axis-from-all',
  newAxisGroup: '/api/installation/general/external-axis/group/new',
  addAxisGroup: '/api/installation/general/external-axis/group/add-axis',
  addAxisGroupV2: '/api/installation/general/external-axis/group/add-axis-v2',
  updateAxisGroupName: '/api/installation/general/external-axis/group/update-name',
  deleteAxisGroup: '/api/installation/general/external-axis/group/delete',
  updateAxisGroupConfig: '/api/installation/general/external-axis/group/update-config',
} as const

/**
 * Free drive is read and set through one preferences path. Other `/api/settings/preferences` paths
 * are spread over `securityApi`, `accessControlApi` and `updateApi`, so a change to that prefix
 * touches all four groups.
 */
export const systemSettingsApi = {
  getFreeDrive: '/api/settings/preferences/free-drive',
  setFreeDrive: '/api/settings/preferences/free-drive',
} as const

/**
 * `getPlugin` is the bare prefix of `startPlugin`, so a route handler that matches by prefix has
 * to test the longer path first.
 */
export const pluginApi = {
  getPlugin: '/api/plugin',
  startPlugin: '/api/plugin/start-plugin',
} as const

/**
 * The key `restoreSetting` sounds milder than its path, `restore-factory-settings`. Don't use it
 * for undoing a single changed setting.
 */
export const securityApi = {
  restoreSetting: '/api/settings/preferences/restore-factory-settings',
} as const

/**
 * One key covers this address and its name carries no verb, so a call site shows whether it reads
 * or writes only through the method or body it uses.
 */
export const accessControlApi = {
  accessControl: '/api/settings/preferences/access-control',
} as const

/**
 * `getCleanUp` goes to `disk-layout`, so despite its name it asks for the layout; the cleaning
 * request is `deleteFiles`, at `cleanup-file`.
 */
export const diskCleanupApi = {
  getCleanUp: '/api/disk-cleanup/disk-layout',
  deleteFiles: '/api/disk-cleanup/cleanup-file',
} as const

/**
 * `modifyCustomization` and `getCustomization` share one string, while users and roles have a
 * separate path per action. The endings aren't uniform: `delUser` goes to `del-user`, but
 * `delRole` goes to `delete-role`, so neither can be derived from the other.
 */
export const authorityApi = {
  modifyRole: '/api/authority/modify-role',
  getRoleList: '/api/authority/role-list',
  addUser: '/api/authority/add-user',
  getUserList: '/api/authority/user-list',
  modifyUser: '/api/authority/modify-user',
  delUser: '/api/authority/del-user',
  delRole: '/api/authority/delete-role',
  addRole: '/api/authority/add-role',
  modifyCustomization: '/api/authority/customization',
  getCustomization: '/api/authority/customization',
  resetDefaultConfig: '/api/authority/reset-default-config',
  unlock: '/api/authority/unlock-user',
  limitPasswd: '/api/authority/passwd-length-limit',
} as const

/**
 * The `Batch` in `timerDeleteBatch` and `timerSetBatch` appears only in the keys; the paths end in
 * plain `delete` and `update`. Renaming has its own path apart from `timer/update`.
 */
export const timerApi = {
  timerAll: '/api/program/timer/all',
  timerAdd: '/api/program/timer/add',
  timerRename: '/api/program/timer/rename',
  timerDeleteBatch: '/api/program/timer/delete',
  timerSetBatch: '/api/program/timer/update',
} as const

/**
 * Loops have no list or rename path here, unlike timers, so generic code over both groups can rely
 * only on add, delete and update.
 */
export const loopApi = {
  loopAdd: '/api/program/loop/add',
  loopDeleteBatch: '/api/program/loop/delete',
  loopSetBatch: '/api/program/loop/update',
} as const

export const threadApi = {
  threadAdd: '/api/program/thread/add',
  threadDeleteBatch: '/api/program/thread/delete',
  threadSetBatch: '/api/program/thread/update',
} as const

/**
 * `subprogSetBatch` goes to `subprog/batch`, whereas the timer, loop and thread counterparts go to
 * `update`. Code that builds the path from the node type plus `/update` would miss this one.
 */
export const subprogApi = {
  subprogAll: '/api/program/subprog/all',
  subprogAdd: '/api/program/subprog/add',
  subprogRename: '/api/program/subprog/rename',
  subprogDeleteBatch: '/api/program/subprog/delete',
  subprogSetBatch: '/api/program/subprog/batch',
  subprogClone: '/api/program/subprog/clone',
} as const

export const setNodeApi = {
  setTest: '/api/program/set/test',
} as const

/**
 * `aliveStatus` and `connect` are separate addresses, so asking for the status doesn't itself send
 * a connect request. These paths have their own root, `/api/visual-localization`, apart from the
 * `/api/program/visual` paths in `visualApi`.
 */
export const visualLocalizationApi = {
  getFeature: '/api/visual-localization/feature',
  aliveStatus: '/api/visual-localization/alive',
  connect: '/api/visual-localization/connect',
  visualRecord: '/api/visual-localization/record',
  getPicture: '/api/visual-localization/picture',
} as const

/**
 * `getCameraType` is the one entry outside `/api/program/visual`: it goes to the installation
 * camera path `pose-reference-type`. `updateCodeVariable` and `renameVisual` differ too, the first
 * ending in `update-variable` and the second in `rename-variable`.
 */
export const visualApi = {
  addVisual: '/api/program/visual/add',
  renameVisual: '/api/program/visual/rename-variable',
  getBasePoint: '/api/program/visual/base-point',
  getCameraType: '/api/installation/general/camera/pose-reference-type',
  updateCodeVariable: '/api/program/visual/update-variable',
  switchVariable: '/api/program/visual/switch-variable',
} as const

/**
 * `mechIsConnect` goes to `has-connect`, so the connection can be queried without using `connect`
 * or `disconnect`. Image and pose are fetched from two paths, so a caller that needs both sends
 * two requests.
 */
export const mmVisionApi = {
  mechConnect: '/api/mm-vision/connect',
  mechDisconnect: '/api/mm-vision/disconnect',
  mechIsConnect: '/api/mm-vision/has-connect',
  getmechImg: '/api/mm-vision/image',
  getmechPose: '/api/mm-vision/pose',
} as const

export const safetyDataCheckApi = {
  verifyInsLimit: '/api/installation/safety/verify-data-available',
  updateInsLimit: '/api/installation/safety/make-data-available',
} as const

/**
 * `checkIPAvailable` and `networkDetection` are different requests, as are `setWirelessConfig` and
 * `setStartWireless`: sending a wireless configuration doesn't also send the start request.
 */
export const networkApi = {
  getNetwork: '/api/network/getNetwork',
  setNetwork: '/api/network/setNetwork',
  getNetworkCableConnected: '/api/network/network-cable-connected',
  getWirelessConfig: '/api/network/get-wireless-config',
  setWirelessConfig: '/api/network/set-wireless-config',
  setStartWireless: '/api/network/start-wireless',
  networkDetection: '/api/network/network-detection',
  checkIPAvailable: '/api/network/check-ip-available',
} as const

/**
 * Download and install are separate stages, each with a progress path: `download` with
 * `downloadProgress`, `install` with `installProgress`. Three removals are easy to confuse:
 * `unInstall` goes to `uninstall`, `delCurrentVersion` to `delete-version` and `deleteSoftware` to
 * `delete`. The two pre-release entries lie under `/api/settings/preferences`, outside the
 * `/api/update` prefix.
 */
export const updateApi = {
  getSoftWare: '/api/update/getCloudSoftware',
  install: '/api/update/install',
  unInstall: '/api/update/uninstall',
  getVersionList: '/api/update/getVersionList',
  downloadSoftware: '/api/update/download',
  delCurrentVersion: '/api/update/delete-version',
  deleteSoftware: '/api/update/delete',
  changeVersion: '/api/update/changeVersion',
  downloadProgress: '/api/update/downloadProgress',
  installProgress: '/api/update/installProgress',
  exitdownload: '/api/update/exitDownload',
  uploadLoacl: '/api/update/uploadSoftware',
  fileExists: '/api/update/file-exists',
  concatFile: '/api/update/merge-file',
  uploadFilePath: '/api/update/file-upload-list',
  uploadFilePathV2: '/api/update/file-upload-list-v2',
  diskAvailSpace: '/api/update/disk-avail-space',
  getPatchLogs: '/api/update/patch-update-logs',
  getPreReleaseStatus: '/api/settings/preferences/get-pre-release',
  setPreReleaseStatus: '/api/settings/preferences/set-pre-release',
  getCacheSoftware: '/api/update/get-cache-software',
  checkSystemMemory: '/api/update/check-system-memory',
} as const

/**
 * Three similar keys lead to three addresses: `firmwareProcess` to `firmware-process`,
 * `firmwareStatus` to `firmware-status` and `firmwareUpdateStatus` to `firmware-process-status`.
 * The last is about the process despite its key, so check the path before swapping one for
 * another.
 */
export const firmwareApi = {
  getFirmware: '/api/firmware',
  updateFirmware: '/api/firmware/update-firmware',
  firmwareProcess: '/api/firmware/firmware-process',
  firmwareStatus: '/api/firmware/firmware-status',
  checkDiskSpace: '/api/firmware/check-disk-space',
  firmwareVersion: '/api/firmware/firmware-version',
  firmwareUpdateStatus: '/api/firmware/firmware-process-status',
} as const

/**
 * Packing can start from ids or from a rule, through two start paths, but there is one progress
 * path, `zipReportProcess`, for both. The USB export has its own start and progress pair, so don't
 * poll `compress-process` for it.
 */
export const reportExportApi = {
  getExportRuleList: '/api/report/export-rule',
  zipReportStartByIds: '/api/report/compress-reports',
  zipReportStartByRule: '/api/report/compress-reports-by-rule',
  zipReportProcess: '/api/report/compress-process',
  renameAndDownload: '/api/report/rename-download-file',
  toUSBReportStart: '/api/report/export-reports',
  toUSBReportProcess: '/api/report/export-progress',
  generateAttachmentUrl: '/api/report/assemble-attachment',
  insertLog: '/api/log/insert-log',
} as const
