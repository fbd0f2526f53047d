// Only pages that are loaded late ask for these. One use at the start would bring the whole file into it.

export const installationRecordApi = {
  recordAll: '/api/installation/general/record/all',
  recordOne: '/api/installation/general/record/get',
  recordName: '/api/installation/general/record/nextName',
  recordSave: '/api/installation/general/record/save',
  recordUpdate: '/api/installation/general/record/update',
  recordDel: '/api/installation/general/record/del',
  recordRenameFile: '/api/installation/general/record/rename-file',
} as const

/**
 * Deleting one variable and deleting several are separate paths, and the key for several begins
 * with `variable`, not `variables`. `as const` keeps each path as a literal type, but it freezes
 * nothing at run time.
 */
export const installationVariablesApi = {
  variablesAll: '/api/installation/general/variables/all',
  variablesAdd: '/api/installation/general/variables/add',
  variablesRename: '/api/installation/general/variables/rename',
  variablesEdit: '/api/installation/general/variables/edit',
  variablesDelete: '/api/installation/general/variables/delete',
  variableBatchDelete: '/api/installation/general/variables/batch-delete',
} as const

/**
 * Setting the list and applying it are two requests with paths of their own, so a caller has to
 * choose which one it means, or send both.
 */
export const installationDragDampingApi = {
  getdampingList: '/api/installation/general/drag-damping/get',
  updataDampingList: '/api/installation/general/drag-damping/set',
  dampingApply: '/api/installation/general/drag-damping/apply',
} as const

/**
 * Reading and writing share one path. The key tells the reader which is meant, but the path
 * doesn't: the request itself has to make the difference, for example by its HTTP method. If the
 * path moves, both entries move together.
 */
export const installationHandleApi = {
  getHandle: '/api/installation/general/control-handle',
  setHandle: '/api/installation/general/control-handle',
} as const

/**
 * One path for both ways here too. The keys speak of a pilot lamp and the path of an indicator
 * light, so a search for one won't find the other.
 */
export const installationIndicatorLightApi = {
  getPilotLamp: '/api/installation/general/indicator-light',
  setPilotLamp: '/api/installation/general/indicator-light',
} as const

/**
 * Units, signals, TCP slaves and RTU slaves each have an update path of their own. `getSerialPort`
 * and `getSerialPortV2` lead to different paths, so one can't be swapped for the other without
 * checking what the caller expects back. `serialConfig` lies under the settings, outside the
 * prefix that the rest share, so the paths can't be built from one common base.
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
 * The table and the open state have separate paths for get and set, while the network interface
 * has a single one for both. `getNetwork` is also not the '/api/network/getNetwork' that
 * `longRequestUrls` names, so it doesn't count as slow by that entry. The process ID is asked of
 * the health paths.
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

/**
 * `updateSignal` is a key of `modbusApi` as well, with another path, so the group it is taken from
 * decides which bus is addressed. The keys say service setting where the paths say slave settings.
 */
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
 * A calibration is spread over several requests: its status, its result and the applying of that
 * result are separate, so asking for the status alone changes nothing in what is applied. `testIp`
 * lies under the health paths and names no camera in its path, unlike `testDriverConnect`.
 */
export const cameraApi = {
  getConfigList: '/api/installation/general/camera/config-list',
  getPoseReferenceType: '/api/installation/general/camera/pose-reference-type',
  getUserList: '/api/installation/general/camera/user-list',
  getNewCamera: '/api/installation/general/camera/new',
  setDeleteCamera: '/api/installation/general/camera/delete',
  setUpdateCamera: '/api/installation/general/camera/update',
  testIp: '/api/health/test-ip',
  testDriverConnect: '/api/installation/general/camera/test-driver-connect',
  takePhoto: '/api/installation/general/camera/take-photo',
  selectCameraCalib: '/api/installation/general/camera/select-camera-calib',
  getCameraExternalParam: '/api/installation/general/camera/get-camera-external-param',
  setFirstPoint: '/api/installation/general/camera/set-first-point',
  verifyPoseAvailable: '/api/installation/general/camera/verify-pose-available',
  startAutoCalib: '/api/installation/general/camera/start-auto-calib',
  queryCalibStatus: '/api/installation/general/camera/query-calib-status',
  stopCalib: '/api/installation/general/camera/stop-calib',
  queryCalibRes: '/api/installation/general/camera/query-calib-res',
  applyCalibRes: '/api/installation/general/camera/apply-calib-res',
} as const

/**
 * Running a script now and changing whether it runs by itself are different requests; stopping one
 * has its own path and is not the opposite setting of `setChangeAutoRun`.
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
 * Encoder and calibration each have a path for calculating, and only the calibration has one for
 * applying. Some keys differ from the end of their path: `setBenchmarkSpeed` leads to 'set-speed'
 * and `updateConveyor` to 'update', so look a path up by its value and not by its key.
 */
export const conveyorTrackApi = {
  getEncoderList: '/api/installation/general/conveyor-track/encoder-list',
  getSensorList: '/api/installation/general/conveyor-track/sensor-list',
  getConveyorTrackList: '/api/installation/general/conveyor-track/conveyor-track-list',
  getConveyorTrackInfo: '/api/installation/general/conveyor-track/conveyor-track-info',
  updateConveyor: '/api/installation/general/conveyor-track/update',
  startCalib: '/api/installation/general/conveyor-track/start-calib',
  setEncoder: '/api/installation/general/conveyor-track/set-encoder',
  setSensor: '/api/installation/general/conveyor-track/set-sensor',
  setSilentEncoderCount: '/api/installation/general/conveyor-track/set-silent-encoder-count',
  setPosition: '/api/installation/general/conveyor-track/set-position',
  calculaCalib: '/api/installation/general/conveyor-track/calcula-calib',
  applyCalib: '/api/installation/general/conveyor-track/apply-calib',
  calculaEncoder: '/api/installation/general/conveyor-track/calcula-encoder',
  setBenchmarkSpeed: '/api/installation/general/conveyor-track/set-speed',
} as const

/**
 * Again one path for reading and writing, told apart only by the request.
 */
export const safetyThreePositionApi = {
  getThreePosition: '/api/installation/safety/three-position',
  threePositionUpdate: '/api/installation/safety/three-position',
} as const

/**
 * Setting and applying are separate here as they are for the drag damping. The path of
 * `getLevelPower` is the beginning of that of `getLevelPowerOem`, so a test on how a path begins
 * would take the second for the first; compare them whole.
 */
export const safetyCollisionApi = {
  getCollision: '/api/installation/safety/collision/all',
  collisionUpdate: '/api/installation/safety/collision/setCollision',
  getLevelPower: '/api/installation/safety/collision/get-collision-force-info',
  collisionApply: '/api/installation/safety/collision/apply',
  getLevelPowerOem: '/api/installation/safety/collision/get-collision-force-info-oem',
} as const
