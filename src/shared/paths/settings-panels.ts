// Only screens that are loaded late ask for these. One use at the start would bring the whole file into it.

export const systemSettingsApi = {
  getRemoteControl: '/api/settings/system/remote-control',
  setRemoteControl: '/api/settings/system/remote-control',
  changeNetwork: '/api/settings/system/network',
  getFreeDrive: '/api/settings/preferences/free-drive',
  setFreeDrive: '/api/settings/preferences/free-drive',
} as const

/**
 * `settings.ts` exports a smaller `pluginApi` with the first two keys only. Code that adds or
 * deletes plugins must import from here, and a changed path for the first two has to be changed in
 * both places.
 */
export const pluginApi = {
  getPlugin: '/api/plugin',
  startPlugin: '/api/plugin/start-plugin',
  addPlugin: '/api/plugin/add-plugin',
  deletePlugin: '/api/plugin/delete-plugin',
} as const

/**
 * The same name, keys and paths are exported by `settings.ts`. The two are separate objects, so an
 * edit to one doesn't reach the other.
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
 * The keys don't always echo the path: `installUdisk` leads to `mount-disk`. Search for the path
 * as well as the key when tracing a request.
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

/**
 * `delSSH` ends in a slash, so what identifies the key is appended to it. `restoreSetting` belongs
 * to the preferences routes and is the only entry that `settings.ts` repeats.
 */
export const securityApi = {
  getSercuritySetting: '/api/settings/security/getSSHConfig',
  setSShAccess: '/api/settings/security/setSSHAccess',
  addSSH: '/api/settings/security/addSecretKey',
  delSSH: '/api/settings/security/deleteKey/',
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
 * Reading and writing the customization use one path, so only the HTTP method or the rest of the
 * request can tell them apart.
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
