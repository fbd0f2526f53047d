/** What the connected backend can do, by its interface version: see `checkVersion`. */
export const gates = {
  // the controller
  controllerClock: ['1.1.0'],
  serverId: ['1.2.0'],
  currentRobotConfig: ['1.8.0'],
  safeguardStopType: ['1.12.0'],
  hotRestart: ['1.15.0'],
  hardwareVersion: ['1.15.0'], // the backend tells it and the number of joints
  robotRunTime: ['1.15.4', '1.20.0'],
  errorTexts: ['1.16.0'],
  warranty: ['1.20.0'],

  // settings and modes
  expertMode: ['1.1.0'],
  loopPreference: ['1.1.0'],
  runScreenPreference: ['1.1.0'],
  operationModel: ['1.2.0'], // the backend keeps it
  editProgramPolicy: ['1.15.0'],
  skillMode: ['1.15.4', '1.20.0'],
  speedStep: ['1.15.4', '1.20.0'],
  teachPendantChoice: ['1.15.5', '1.21.0'],
  robotPreferences: ['1.1.0'],
  factoryReset: ['1.2.0'],
  networkDetection: ['1.9.0'],
  handGuidePreference: ['1.13.0'],
  addressCheck: ['1.15.2', '1.17.0'], // whether another device has it
  pluginList: ['1.15.4', '1.20.0'],
  keyboardPosition: ['1.15.6', '1.22.0'],
  accessControl: [...Array.from({ length: 13 }, (_, later) => `1.${15 + later}.11`), '1.28.0'],

  // files, logs and updates
  compressedDownload: ['1.3.0'],
  expertFiles: ['1.3.0'],
  logExport: ['1.4.0'],
  diskSpace: ['1.6.0'],
  logPages: ['1.8.0'],
  logPagesById: ['1.10.4', '1.15.2', '1.17.0'],
  integrationCheck: ['1.10.1', '1.11.0'],
  previousFirmwareUpdate: ['1.10.4', '1.15.4', '1.19.0'],
  usbDrives: ['1.13.0'],
  deliveryLog: ['1.14.0'], // it takes a line about an exported report
  fileReferences: ['1.14.0'],
  firmwareVersion: ['1.15.0'],
  fileAttributes: ['1.15.4', '1.19.0'],
  fileAttributesOfPlugins: ['1.15.4', '1.20.0'],
  hostLogs: ['1.15.13', '1.29.1', '1.30.0'],
  firmwareSpaceCheck: ['1.1.0'],
  usbPackages: ['1.1.0'], // extensions, patches and OEM packages are kinds of files
  versionRemoval: ['1.3.0'],
  preReleases: ['1.5.0'],
  patches: ['1.6.0'],
  oemUpload: ['1.6.0'],
  preReleasePreference: ['1.8.0'],
  cachedPackages: ['1.10.0'], // and it sorts its versions
  serialNumberClearing: ['1.10.0'],
  firmwareTexts: ['1.10.2', '1.11.0'], // they arrive translated
  fileKindLists: ['1.15.6', '1.22.0'], // for uploads and USB drives
  controlBoxConfigName: ['1.15.6', '1.22.0'],
  storageCheck: ['1.15.14', '1.29.2', '1.32.0'],
  backendLog: ['1.33.7', '1.38.1', '1.39.0'],

  // programs
  programStatusReport: ['1.2.0'],
  runLog: ['1.4.0'],
  moveLimits: ['1.6.0'],
  waitTimeout: ['1.7.0'],
  waypointsInBulk: ['1.10.3', '1.15.2', '1.17.0'],
  expressionCheck: ['1.9.0'], // the backend judges a condition
  scriptByPath: ['1.15.0'], // a node's script file is loaded by its path
  modbusTimeout: ['1.27.0'],
  incrementExpression: ['1.33.2', '1.35.0'],
  palletLines: ['1.6.0'], // a single row or column needs fewer corners
  palletLayers: ['1.14.0'],
  palletClone: ['1.15.3', '1.18.0'],
  palletCorrection: ['1.15.10', '1.27.0'],
  waypointBulk: ['1.10.3', '1.15.2', '1.17.0'], // it tells many poses at once
  subProgramClone: ['1.9.0'],
  forceNode: ['1.15.2', '1.17.0'],
  visionNode: ['1.15.9', '1.25.0'],
  insertion: ['1.15.9', '1.25.0'], // a process of an assembly
  conveyorNode: ['1.33.2', '1.35.0'],
  assemblyNode: ['1.34.0'],
  partTurns: ['1.10.2', '1.11.0'], // of a circle
  typedOffsets: ['1.14.0'],
  flangeOffsets: ['1.18.0'],
  toolContact: ['1.15.2', '1.17.0'],
  programStep: ['1.11.0'],
  startupWaypoint: ['1.15.2', '1.17.0'],
  programSwitchByIo: ['1.15.6', '1.22.0'],
  trajectoryPoints: ['1.33.2', '1.35.0'],
  programTree: ['1.33.0'], // the backend can hold the program
  railMotionNodes: ['1.15.12', '1.29.0'], // of the mobile base: along a rail, and relocalization
  railAlignmentNode: ['1.15.14', '1.29.2', '1.32.0'],
  harvestNodes: ['1.15.17', '1.33.9', '1.38.3', '1.41.0'],
  pagedPickers: ['1.33.9', '1.38.3', '1.41.0'],

  // the installation
  safetyShapes: ['1.7.0'],
  limitCheck: ['1.12.0'],
  payloadByCurrent: ['1.15.0'],
  payloadPointCheck: ['1.15.2', '1.17.0'], // before the arm runs for it
  serialPortAliases: ['1.10.1', '1.11.0'],
  modbusPages: ['1.15.13', '1.29.1', '1.30.0'], // the newer ones
  handleStatus: ['1.15.2', '1.16.0'],
  sensorModel: ['1.15.3', '1.18.0'],
  rs485Diagnostics: ['1.15.6', '1.22.0'],
  rs485SensorStatus: ['1.15.7', '1.23.0'],
  forceWizardV2: ['1.15.7', '1.24.0'],
  sensorConnection: ['1.15.8', '1.24.0'],
  toolPositions: ['1.18.0'],
  gripperModel: ['1.30.0'],
  levelSlowDownRetired: ['1.1.0'], // the two actions that slow down at logic high
  invertedSlowDown: ['1.0.5', '1.7.0'],
  laterOutputActions: [...Array.from({ length: 8 }, (_, minor) => `1.${minor}.1`), '1.8.0'], // 10 to 12
  ioActionPreview: ['1.14.0'],
  waypointOutputs: ['1.35.0'],
  ioSignalTypes: ['1.31.0'],
  jointTorqueSensors: ['1.33.9', '1.38.4', '1.42.0'],
  ioActionList: [
    ...[2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12].map((patch) => `1.15.${patch}.2`),
    '1.15.13',
    '1.29.1',
    '1.30.0',
  ],

  // pages of the installation
  generalCollision: ['1.4.0'], // older ones have it among the safety settings
  collisionForces: ['1.1.0'],
  oemCollisionForces: ['1.10.3', '1.11.0'],
  safetyShapePages: ['1.6.0'],
  plugInPages: ['1.10.0'],
  cameras: ['1.15.6', '1.22.0'],
  cameraTest: ['1.15.9', '1.25.0'],
  cameraCalibration: ['1.15.9', '1.26.0'],
  backgroundScripts: ['1.15.7', '1.23.0'],
  conveyors: ['1.15.11', '1.28.0'],
  benchmarkSpeedVersion: ['1.33.5', '1.37.0'],
  grippers: ['1.30.0'],
  gripperUseCheck: ['1.33.1', '1.35.0'],
  plainGripperNames: ['1.33.6', '1.38.0'], // older controllers know them escaped
  threePosition: ['1.15.16', '1.33.8', '1.35.0'],
  icmGateway: ['1.15.8', '1.17.0'],
  profinet: [...[2, 3, 4, 5, 6, 7].map((patch) => `1.15.${patch}.1`), '1.15.8', '1.17.0'],
  profinetNetwork: ['1.33.9', '1.38.3', '1.41.0'],
  etherNetIp: ['1.31.0'],
  variableTypes: ['1.13.0'],
  persistentVariables: ['1.15.1', '1.16.0'],
  waypointVariables: ['1.15.15', '1.33.3', '1.34.0'],
  tickPerMeterVersion: ['1.33.2', '1.35.0'],
  axisKindAtAdd: ['1.33.2', '1.35.0'],
  hasPrimaryAxisNameVersion: ['1.33.4', '1.36.0'],
  setZeroVersion: ['1.33.5', '1.37.0'],

  // the I/O screen
  ioPanels: ['1.13.0'], // older ones get the legacy view

  // moving
  moveOrders: ['1.3.0'], // the backend starts a move and keeps it alive
  timedMoveOrders: ['1.8.0'],
  handGuideSensors: ['1.13.0'],
  handGuideSensorForced: ['1.15.4', '1.20.0'],
  handGuideSensorChoice: ['1.15.8', '1.24.0'],
  handGuideParams: ['1.29.0'],
  handGuideMode: ['1.30.0'],
  externalAxes: ['1.33.1', '1.34.0'],
  externalAxesInPrograms: ['1.33.2', '1.35.0'],
  axisGroupMoves: ['1.33.9', '1.38.4', '1.42.0'],
} satisfies Record<string, readonly string[]>
export type Gate = keyof typeof gates
