/**
 * Maps short keys to server request paths for installation, safety, I/O and fieldbus settings,
 * with one constant object per topic. Nothing here sends a request or holds state: a caller reads
 * one string and passes it on, while host, HTTP method and parameters come from elsewhere. Where a
 * read key and an update key share a string, as in the home pair, the method or body has to tell
 * the requests apart. `as const` gives readonly keys and literal types at compile time but freezes
 * nothing at run time. From `ioApiPaths` on, the groups also stand in `pages.ts` as separate
 * copies.
 */
export const installationHomeApi = {
  getHome: '/api/installation/general/home',
  homeUpdate: '/api/installation/general/home',
} as const

/**
 * The last segments mix two spellings, so a path can't be built from its key by rule:
 * `ioSetUpSetAction` gives `io/setAction`, while `ioActionPreview` gives `io/action-preview`. Keep
 * each string exactly as the server routes it.
 */
export const installationIoSetupApi = {
  getView: '/api/installation/general/io/view',
  ioSetUpRename: '/api/installation/general/io/rename',
  ioSetUpSetAction: '/api/installation/general/io/setAction',
  ioSetUpSetEnable: '/api/installation/general/io/setEnable',
  ioActionPreview: '/api/installation/general/io/action-preview',
  actionList: '/api/installation/general/io/action-list',
  ioListForKeyboard: '/api/installation/general/io/query-list-for-keyboard',
} as const

/**
 * `setLoadProgram` is the one entry outside `startup`: it goes to `general/io/set-load-program`,
 * so a prefix match on `general/startup` misses it. `getStartupV2` has a path of its own, so
 * moving a caller from `getStartup` to it changes the URL.
 */
export const installationStartupApi = {
  getStartup: '/api/installation/general/startup',
  startupUpdate: '/api/installation/general/startup',
  getStartupSelect: '/api/installation/general/startup/inputIos',
  getStartupV2: '/api/installation/general/startup/v2',
  addProgram: '/api/installation/general/startup/add-program',
  getProgramList: '/api/installation/general/startup/get-program-list',
  deleteProgram: '/api/installation/general/startup/delete-program',
  updateProgram: '/api/installation/general/startup/update-program',
  setLoadProgram: '/api/installation/general/io/set-load-program',
} as const

/**
 * The camel-case endings `setDefault` and `changeOffset` are part of the address. URL paths are
 * case-sensitive, so `tcp/setdefault` would name a different resource.
 */
export const installationTcpApi = {
  tcpAll: '/api/installation/general/tcp/all',
  tcpAdd: '/api/installation/general/tcp/add',
  tcpRemove: '/api/installation/general/tcp/remove',
  tcpRename: '/api/installation/general/tcp/rename',
  tcpSetDefault: '/api/installation/general/tcp/setDefault',
  tcpChangeOffset: '/api/installation/general/tcp/changeOffset',
} as const

/**
 * `payloadChange` and `payloadApply` are two addresses, so sending one request doesn't send the
 * other. The key `payloadIdentifyFile` drops the verb its path carries, `generate-identify-file`,
 * and so reads like a lookup at the call site although the address names a generating step.
 */
export const installationPayloadApi = {
  getPayloadList: '/api/installation/general/payload/all',
  payloadAdd: '/api/installation/general/payload/add',
  payloadRemove: '/api/installation/general/payload/remove',
  payloadRename: '/api/installation/general/payload/rename',
  payloadSetDefault: '/api/installation/general/payload/setDefault',
  payloadChange: '/api/installation/general/payload/change',
  payloadApply: '/api/installation/general/payload/apply',
  payloadNow: '/api/installation/general/payload/now',
  payloadIdentifyFile: '/api/installation/general/payload/generate-identify-file',
} as const

/**
 * `getToolIo` and `toolIoUpdate` are the same string, so a cache or mock keyed by path alone would
 * mix the read with the update. That string is also a prefix of every other path in the group:
 * compare it in full, not with `startsWith`.
 */
export const installationToolIoApi = {
  getToolIo: '/api/installation/general/toolIo',
  toolIoUpdate: '/api/installation/general/toolIo',
  getRs485List: '/api/installation/general/toolIo/rs485-sensor-list',
  getRs485Now: '/api/installation/general/toolIo/rs485-sensor-setting',
  setRs485Date: '/api/installation/general/toolIo/set-rs485-sensor',
  queryForceSensorChartSetting: '/api/installation/general/toolIo/query-force-sensor-chart-setting',
  setForceSensorChartSetting: '/api/installation/general/toolIo/set-force-sensor-chart-setting',
  startRecord: '/api/installation/general/toolIo/start-record',
  stopRecord: '/api/installation/general/toolIo/stop-record',
  getInnerSensorInfo: '/api/installation/general/toolIo/embedded-ft-sensor-info',
} as const

/**
 * `recordName` points to `nextName`, so it asks for a name to use next, not for the name of a
 * stored record. One record and the whole list have separate paths, `record/get` and `record/all`.
 */
export const installationRecordApi = {
  recordAll: '/api/installation/general/record/all',
  recordOne: '/api/installation/general/record/get',
  recordName: '/api/installation/general/record/nextName',
  recordSave: '/api/installation/general/record/save',
  recordDel: '/api/installation/general/record/del',
  recordRenameFile: '/api/installation/general/record/rename-file',
} as const

/**
 * Creation is split by shape: a point goes to `addPoint`, a line to `addLine` and a plane to
 * `addPlane`, so the caller has to choose the path by the kind of feature. Update, rename and
 * remove have one path each for all three kinds, so there the URL doesn't tell which kind is
 * meant.
 */
export const installationFeaturesApi = {
  featureAll: '/api/installation/general/features/all',
  featureGetByName: '/api/installation/general/features/getByName',
  featureAddPoint: '/api/installation/general/features/addPoint',
  featureAddLine: '/api/installation/general/features/addLine',
  featureAddPlane: '/api/installation/general/features/addPlane',
  featureUpdate: '/api/installation/general/features/update',
  featureRename: '/api/installation/general/features/rename',
  featureRemove: '/api/installation/general/features/remove',
  searchByKeyword: '/api/installation/general/features/search-by-keyword',
} as const

/**
 * `changeSetting` and `applySetting` are two addresses, so changing a setting and applying it are
 * requested separately. `checkGripperIsUsedByPro` asks `query-used-in-program`; a caller that
 * wants this answer before `delGripper` has to order the two requests itself, since nothing here
 * ties them together.
 */
export const installationGripperApi = {
  getAllGripper: '/api/installation/general/gripper/query-all',
  getGripperConfList: '/api/installation/general/gripper/get-conf-list',
  guessNextNewName: '/api/installation/general/gripper/guess-name',
  addGripper: '/api/installation/general/gripper/add',
  delGripper: '/api/installation/general/gripper/delete',
  updateSlaveId: '/api/installation/general/gripper/change-slave-id',
  updateGripper: '/api/installation/general/gripper/update',
  enableGripper: '/api/installation/general/gripper/enable',
  renameVariable: '/api/installation/general/gripper/rename-variable',
  changeSetting: '/api/installation/general/gripper/change-setting',
  applySetting: '/api/installation/general/gripper/apply-setting',
  checkGripperIsUsedByPro: '/api/installation/general/gripper/query-used-in-program',
} as const

/**
 * These paths lie under `installation/safety`, apart from the `installation/general/io` paths in
 * `installationIoSetupApi`. The two I/O groups therefore can't stand in for each other.
 */
export const safetyIoApi = {
  getIOList: '/api/installation/safety/io/list',
  getIOActionEnum: '/api/installation/safety/io/actionEnum',
  ioUpdate: '/api/installation/safety/io/update',
} as const

/**
 * `applyBtn` is the bare `safety/apply` path and no update key in the safety groups below shares
 * it, so an update and this apply are separate requests. Collision has another apply path of its
 * own, `safety/collision/apply`. The key `getSettingLimits` is broader than its path, which names
 * only joint and TCP limits.
 */
export const safetyApplyApi = {
  applyBtn: '/api/installation/safety/apply',
  checkCrc: '/api/installation/safety/check-crc',
  getSettingLimits: '/api/installation/safety/joint-tcp-limit',
} as const

/**
 * Automatic calibration is spread over several paths: `startAutoCalib` starts it,
 * `queryCalibStatus` asks how it stands, `queryCalibRes` asks for the result and `applyCalibRes`
 * applies it. The object doesn't enforce that order, so the caller has to keep it. `testIp` lies
 * at `/api/health/test-ip`, so a rule written for the camera prefix doesn't cover it, though it
 * does cover `testDriverConnect`.
 */
export const cameraApi = {
  getConfigList: '/api/installation/general/camera/config-list',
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
 * Calculating and applying a calibration have separate paths, `calcula-calib` and `apply-calib`.
 * The stem `calcula` stands in both keys and strings, but only the keys are checked by the
 * compiler: a changed string still compiles and shows up only when the request is sent.
 */
export const conveyorTrackApi = {
  getEncoderList: '/api/installation/general/conveyor-track/encoder-list',
  getSensorList: '/api/installation/general/conveyor-track/sensor-list',
  getConveyorTrackList: '/api/installation/general/conveyor-track/conveyor-track-list',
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
 * Edits are split over `update-calculate` and `update-attribute`, so the caller has to choose the
 * path by what it changes. `safetyPlaneApi` has the same five path endings under other key names,
 * so code shared by both groups needs a mapping from `obstacleAdd` to `planeAdd` and so on.
 */
export const safetyObstacleApi = {
  getObstacleList: '/api/installation/safety/obstacle-marker/all',
  obstacleAdd: '/api/installation/safety/obstacle-marker/new',
  obstacleDel: '/api/installation/safety/obstacle-marker/delete',
  obstacleUpdateCalc: '/api/installation/safety/obstacle-marker/update-calculate',
  obstacleUpdateAttr: '/api/installation/safety/obstacle-marker/update-attribute',
} as const

/**
 * The `ssb` path for planes isn't in this group but in `safetySsbApi.getPlaneSsb`. It repeats the
 * `safety/safety-plane` base as plain text, so a change to the base has to be made there too.
 */
export const safetyPlaneApi = {
  getPlaneList: '/api/installation/safety/safety-plane/all',
  planeAdd: '/api/installation/safety/safety-plane/new',
  planeDel: '/api/installation/safety/safety-plane/delete',
  planeUpdateCalc: '/api/installation/safety/safety-plane/update-calculate',
  planeUpdateAttr: '/api/installation/safety/safety-plane/update-attribute',
} as const

/**
 * Unlike obstacles and planes, tool positions have one update path: `toolPositionUpdateCalc` goes
 * to plain `update`, despite the `UpdateCalc` ending it shares with those groups.
 * `getToolPositionSsb` holds the same string as the key of that name in `safetySsbApi`, so a
 * changed route has to be edited in both.
 */
export const safetyToolPositionApi = {
  getToolPositionList: '/api/installation/safety/tool-position/get-all',
  toolPositionAdd: '/api/installation/safety/tool-position/add',
  toolPositionDel: '/api/installation/safety/tool-position/delete',
  toolPositionUpdateCalc: '/api/installation/safety/tool-position/update',
  getTcpById: '/api/installation/safety/tool-position/get-tcp-by-id',
  getToolTCP: '/api/installation/safety/tool-position/all-tcp',
  chooseTcp: '/api/installation/safety/tool-position/choose-tcp',
  getToolPositionSsb: '/api/installation/safety/tool-position/ssb',
} as const

/**
 * The entries span two prefixes: robot and link I/O lie under `/api/io`, Modbus I/O under
 * `/api/installation/general/io`. A proxy or permission rule for `/api/io` therefore matches two
 * of the three.
 */
export const ioApiPaths = {
  getIo: '/api/io/robot',
  getLinkIo: '/api/io/linkIoList',
  getModbusIo: '/api/installation/general/io/modbus',
} as const

/**
 * The group has no path for deleting a single variable; removal goes to `batch-delete`, whether
 * one variable or several are meant. Renaming and editing are separate addresses.
 */
export const installationVariablesApi = {
  variablesAll: '/api/installation/general/variables/all',
  variablesAdd: '/api/installation/general/variables/add',
  variablesRename: '/api/installation/general/variables/rename',
  variablesEdit: '/api/installation/general/variables/edit',
  variableBatchDelete: '/api/installation/general/variables/batch-delete',
} as const

/**
 * `updataDampingList` ends in `set` and `dampingApply` in `apply`, so setting the damping list and
 * applying it are two requests.
 */
export const installationDragDampingApi = {
  getdampingList: '/api/installation/general/drag-damping/get',
  updataDampingList: '/api/installation/general/drag-damping/set',
  dampingApply: '/api/installation/general/drag-damping/apply',
} as const

/**
 * Both keys have the same literal type as well as the same value. Passing `getHandle` where
 * `setHandle` is meant therefore compiles, and the type checker can't catch the swap.
 */
export const installationHandleApi = {
  getHandle: '/api/installation/general/control-handle',
  setHandle: '/api/installation/general/control-handle',
} as const

/**
 * The keys say `PilotLamp` but the path says `indicator-light`, so a search for the server's term
 * finds only the strings here. Follow the keys from this point to reach the callers.
 */
export const installationIndicatorLightApi = {
  getPilotLamp: '/api/installation/general/indicator-light',
  setPilotLamp: '/api/installation/general/indicator-light',
} as const

/**
 * The position and speed paths in `safetySsbApi` extend this string, for example to
 * `joint-limits/ssb/position`. A prefix match on `joint-limits` catches them as well.
 */
export const safetyJointLimitsApi = {
  getJointLimits: '/api/installation/safety/joint-limits',
  jointLimitsUpdate: '/api/installation/safety/joint-limits',
} as const

/**
 * The address is `safety/safety-home`, distinct from `general/home` in `installationHomeApi`, so
 * the two home settings are read and updated separately.
 */
export const safetyHomeApi = {
  getSafeHome: '/api/installation/safety/safety-home',
  safeHomeUpdate: '/api/installation/safety/safety-home',
} as const

/**
 * Two keys for one address let the read and update strings part later without a change at the call
 * sites.
 */
export const safetyThreePositionApi = {
  getThreePosition: '/api/installation/safety/three-position',
  threePositionUpdate: '/api/installation/safety/three-position',
} as const

/**
 * `safetySsbApi.robotLimits` is this path plus `/ssb`, written out in full and not built from it.
 * A new base has to be entered in both places.
 */
export const safetyRobotLimitsApi = {
  getRobotLimits: '/api/installation/safety/robot-limits',
  robotLimitsUpdate: '/api/installation/safety/robot-limits',
} as const

/**
 * Reading and updating don't share a string here: they use `collision/all` and
 * `collision/setCollision`. Force information has two paths, one ending in `-oem`, and the caller
 * has to choose, since nothing here selects between them.
 */
export const safetyCollisionApi = {
  getCollision: '/api/installation/safety/collision/all',
  collisionUpdate: '/api/installation/safety/collision/setCollision',
  getLevelPower: '/api/installation/safety/collision/get-collision-force-info',
  collisionApply: '/api/installation/safety/collision/apply',
  getLevelPowerOem: '/api/installation/safety/collision/get-collision-force-info-oem',
} as const

/**
 * Gathers `/ssb` paths from several safety topics. `position` and `speed` don't name their topic,
 * but both belong to joint limits. They are also the two entries where `ssb` isn't the last
 * segment, so a check such as `endsWith('/ssb')` misses them.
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
 * TCP and RTU slaves are updated through different paths, so the caller has to know the kind of
 * slave before it picks one. `getSerialPortV2` goes to `serial-ports`, with no version in the URL,
 * unlike `startup/v2`. `serialConfig` lies under `/api/settings`, outside the `feildbus` prefix
 * that the other entries share.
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
 * The open state and the table have separate get and set paths, while `getNetwork` and
 * `setNetwork` share `network-interface`. `getProcessIDByName` is a general health path, outside
 * the PROFINET prefix.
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
 * The keys say `ServiceSetting` where the paths say `slave-settings`, so both terms are needed to
 * trace a request. Deletion goes to the plural `delete-signals`, while adding goes to the singular
 * `new-signal`.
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
 * Running a script now and changing its automatic start are separate paths, `run` and
 * `change-auto-run`. The `set` in keys such as `setBackgroundScriptRun` isn't part of the address.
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
 * The keys for groups and for axes are easy to mix up: `newAxisGroup` goes to `group/new`, while
 * `addAxisGroup` goes to `group/add-axis`, which names an axis and not a group. Deletion has three
 * targets: `group/delete-axis`, `group/delete-axis-from-all` and `group/delete` for the group
 * itself.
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
 * Checking and changing are kept apart: `verifyInsLimit` goes to `verify-data-available`,
 * `updateInsLimit` to `make-data-available`. A caller that only wants to know the state should use
 * the first.
 */
export const safetyDataCheckApi = {
  verifyInsLimit: '/api/installation/safety/verify-data-available',
  updateInsLimit: '/api/installation/safety/make-data-available',
} as const
