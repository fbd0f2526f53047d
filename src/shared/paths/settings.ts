/**
 * Holds the request paths for the settings of the robot and its software, such as serial numbers,
 * preferences, passwords, updates and firmware. As with the program paths, these are constants
 * without behaviour, and the caller decides how to send the request. Several objects have the same
 * names as those in `settings-panels.ts`, some complete and some cut down to a few keys. An import
 * therefore has to name the right file, and a path that stands in both must be changed in both.
 * Where a read and a write share one string, the path alone doesn't say which is meant.
 */
export const serialNumberApi = {
  checkNumber: '/api/settings/robot-component/check ', // ends in a blank
  getAllNumber: '/api/settings/robot-component/serial-number',
  verifyType: '/api/settings/dev-ser-num/verify',
  saveNumber: '/api/settings/dev-ser-num/save',
  changeRobot: '/api/settings/dev-ser-num/update',
  queryRobotType: '/api/settings/dev-ser-num/robot-type',
  queryControlBoxType: '/api/settings/dev-ser-num/control-box-type',
  clearSerialNum: '/api/settings/dev-ser-num/clear',
  checkCtrlIntegrated: '/api/settings/dev-ser-num/control-box-integrated',
  queryControlBoxTypeV2: '/api/settings/dev-ser-num/control-box-type-v2',
} as const

/**
 * The version comes from the dashboard routes, not from `/api/settings/` or `/api/update/`.
 */
export const versionApi = {
  versions: '/api/dashboard/version',
} as const

/**
 * `fileApi` also uses the `/api/expert/` prefix, for opening and saving a file's text, so a change
 * to the prefix concerns both objects.
 */
export const expertApi = {
  getCustomConfig: '/api/expert/get-custom',
  setCustomConfig: '/api/expert/set-custom',
  getDatabase: '/api/expert/database',
  getTableData: '/api/expert/table-data',
  expertPwd: '/api/expert/login',
  getoemList: '/api/expert/oem-list',
  addOem: '/api/expert/add-oem',
  loadOem: '/api/expert/load-oem',
  delOem: '/api/expert/delete-oem',
  unInstallOem: '/api/expert/uninstall-oem',
} as const

/**
 * There are two styles of pair here. Language, units, date, run screen, names and
 * `ProgramStatusV2` read and write through one path, so a cache keyed by path alone would mix the
 * two requests. Default speed, loop and operation model have separate `get-` and `set-` paths. The
 * older program status pair differs in more than its verb: it reads `edit-program-status` and
 * writes `edit-stop-program`, so neither path can be derived from the other.
 */
export const preferencesApi = {
  getLanguage: '/api/settings/preferences/language',
  setLanguage: '/api/settings/preferences/language',
  getUnit: '/api/settings/preferences/unit',
  setUnit: '/api/settings/preferences/unit',
  getAngleUnit: '/api/settings/preferences/measure-unit',
  setAngleUnit: '/api/settings/preferences/measure-unit',
  getDateTime: '/api/settings/preferences/dateTime',
  setDateTime: '/api/settings/preferences/dateTime',
  customDateTime: '/api/settings/preferences/get-time-interVal',
  setSyncTime: '/api/settings/preferences/set-time-syn',
  getRunScreen: '/api/settings/preferences/run-screen',
  setRunScreen: '/api/settings/preferences/run-screen',
  getControlBoxName: '/api/settings/robot-name/controlbox',
  setControlBoxName: '/api/settings/robot-name/controlbox',
  getRobotArmName: '/api/settings/robot-name/arm',
  setRobotArmName: '/api/settings/robot-name/arm',
  getProgramStatus: '/api/settings/preferences/edit-program-status',
  setProgramStatus: '/api/settings/preferences/edit-stop-program',
  getProgramStatusV2: '/api/settings/preferences/edit-program-config',
  setProgramStatusV2: '/api/settings/preferences/edit-program-config',
  getDefaultSpeed: '/api/settings/preferences/get-default-speed',
  setDefaultSpeed: '/api/settings/preferences/set-default-speed',
  getProgramLoop: '/api/settings/preferences/get-loop-forever',
  setProgramLoop: '/api/settings/preferences/set-loop-forever',
  getOperationModel: '/api/settings/preferences/get-operation-model',
  setOperationModel: '/api/settings/preferences/set-operation-model',
  speedStep: '/api/settings/preferences/speed-step',
  primaryHmi: '/api/settings/preferences/primary-hmi',
  setPrimaryHmi: '/api/settings/preferences/set-primary-hmi',
  defaultPrimaryHmi: '/api/settings/preferences/primary-hmi-settings',
} as const

/**
 * Equal, key by key, to the `importApi` of `settings-panels.ts`. Using this one avoids pulling
 * that file into the importing bundle.
 */
export const importApi = {
  getDiskName: '/api/import/getDiskName',
  getDiskFile: '/api/import/disk-file',
  importDiskFile: '/api/import/import-disk-file',
  installUdisk: '/api/import/mount-disk',
  runPath: '/api/import/run-patch',
  extractPro: '/api/import/extract-program',
  importPro: '/api/import/import-program',
  getFileEnum: '/api/import/file-enum',
} as const

export const passwordApi = {
  findPwd: '/api/settings/password/findOne',
  verifyPwd: '/api/settings/password/verify',
  savePwd: '/api/settings/password/save',
} as const

export const systemRuntimeApi = {
  getSystemRuntime: '/api/system/runtime',
} as const

/**
 * The last segment has an underscore, unlike the hyphens of the other preference paths.
 */
export const keyboardPositionApi = {
  getKeyboardPosition: '/api/settings/preferences/keyboard_position',
} as const

/**
 * Only the free-drive pair is here. Remote control and the network change are found in the object
 * of the same name in `settings-panels.ts`. Both keys hold one path, so the request itself must
 * show whether it reads or writes.
 */
export const systemSettingsApi = {
  getFreeDrive: '/api/settings/preferences/free-drive',
  setFreeDrive: '/api/settings/preferences/free-drive',
} as const

/**
 * Enough to list and start plugins. `/api/plugin` is a complete path as well as the prefix of the
 * other one.
 */
export const pluginApi = {
  getPlugin: '/api/plugin',
  startPlugin: '/api/plugin/start-plugin',
} as const

/**
 * Restoring the settings is the only entry needed from the larger `securityApi`. The SSH paths
 * stay in `settings-panels.ts`.
 */
export const securityApi = {
  restoreSetting: '/api/settings/preferences/restore-factory-settings',
} as const

export const accessControlApi = {
  accessControl: '/api/settings/preferences/access-control',
} as const

export const diskCleanupApi = {
  getCleanUp: '/api/disk-cleanup/disk-layout',
  deleteFiles: '/api/disk-cleanup/cleanup-file',
} as const

/**
 * Repeats the object in `settings-panels.ts` in full, so a new route for users or roles has to be
 * added to both if callers of either are to see it. Deleting a user ends in `del-user` but
 * deleting a role in `delete-role`, so don't derive one from the other.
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
 * Two spellings live side by side, as in `getNetwork` and `get-wireless-config`. They are part of
 * the routes and not a matter of style here.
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
 * `deleteSoftware` and `delCurrentVersion` are easily swapped: the first ends in `/delete`, the
 * second in `/delete-version`. The pre-release pair belongs to the preferences routes. Both forms
 * of the upload list are kept as separate keys, so a caller chooses between them by key.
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
 * Three keys sound alike but ask different routes: `firmwareProcess` ends in `firmware-process`,
 * `firmwareStatus` in `firmware-status` and `firmwareUpdateStatus` in `firmware-process-status`.
 * `getFirmware` is the bare prefix.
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
