/**
 * Maps short keys to the request paths for programs and the things in them, one constant object
 * per subject. No request is sent from here: a caller picks a key, gets a plain string and chooses
 * the HTTP method, query and body itself. `as const` makes the keys read-only to the compiler and
 * types them as exact strings, but does not freeze the objects at run time. The server matches on
 * the string, so a key can be renamed along with its callers, while a changed path must match a
 * route that the server has.
 */
export const programMiscApi = {
  variablesAll: '/api/program/variables',
  changeStatus: '/api/program/change-status',
  backtraceLog: '/api/log/backtrace',
  expressionValidation: '/api/program/expression-validation',
  getCoordinateWaypointVariableList: '/api/program/assignment/variables',
} as const

/**
 * These paths start with `/api/program-v2/`, apart from the three run-log ones under `/api/log/`.
 * A change of the prefix for the tree must therefore leave the logs alone.
 */
export const programTreeApi = {
  newProgram: '/api/program-v2/new-program',
  getProgramTree: '/api/program-v2/all-program',
  nodeOperation: '/api/program-v2/node-operation',
  undo: '/api/program-v2/undo',
  redo: '/api/program-v2/redo',
  focus: '/api/program-v2/set-focus',
  save: '/api/program-v2/save',
  load: '/api/program-v2/load',
  generate: '/api/program-v2/generate-script',
  setNodeExpandedAndPackUpedStatus: '/api/program-v2/set-fold-nodes',
  callNodeFunction: '/api/program-v2/call-node-func',
  getProgramTreeInfo: '/api/program-v2/get-program-base-info',
  search: '/api/program-v2/search',
  completionStatus: '/api/program-v2/completion-status',
  startWaypoint: '/api/program-v2/start-waypoint',
  executeScript: '/api/program-v2/execute-script',
  recentProgramRunLog: '/api/log/recent-program-run-log',
  queryProgramRunLogNext: '/api/log/query-program-run-log-next',
  queryProgramRunLogPast: '/api/log/query-program-run-log-past',
  queryNodeByLineNumber: '/api/program-v2/query-node-by-line-number',
  trajectoryPoints: '/api/program-v2/trajectory-points',
  stopTrajectoryCalculation: '/api/program-v2/stop-trajectory-calculation',
  ioSwitchProgram: '/api/program-v2/io-switch-program',
} as const

/**
 * `waypointGetByName` ends in a slash because the name follows it directly: "P1" gives
 * `/api/program/waypoint/P1`. A name holding "/" or "?" must be encoded first, or it no longer
 * stays one path segment.
 */
export const waypointApi = {
  waypointAll: '/api/program/waypoint/all',
  waypointGetByName: '/api/program/waypoint/',
  waypointAdd: '/api/program/waypoint/add',
  waypointRename: '/api/program/waypoint/rename',
  waypointSet: '/api/program/waypoint/set',
  waypointDeleteBatch: '/api/program/waypoint/delete',
  waypointSetBatch: '/api/program/waypoint/update',
  firstWaypoint: '/api/program/first-waypoint',
  waypointGetBulk: '/api/program/waypoint/bulk',
} as const

/**
 * Opening and saving a file's text go to `/api/expert/`, not `/api/file/`. `ioSwitchProgram` is
 * also a key of `programTreeApi` with another path, so merging the two objects would silently keep
 * only the later one.
 */
export const fileApi = {
  getFileList: '/api/file/file-list',
  upLoadFile: '/api/file/upload',
  onlyUpload: '/api/file/simple-upload',
  downloadFile: '/api/file/download',
  loadFile: '/api/file/load',
  renameFile: '/api/file/rename',
  deleteFile: '/api/file/batch-delete',
  saveFile: '/api/file/save',
  newFile: '/api/file/new',
  newProgramFile: '/api/file/new-program-file',
  currentInsFile: '/api/file/current-ins',
  resumeProgram: '/api/file/resume-program',
  getFilePath: '/api/file/filePath',
  isExistFile: '/api/file/isExistFile',
  programFileInfo: '/api/file/program-file-info',
  fileOperation: '/api/file/file-operation',
  readFileContent: '/api/expert/open',
  saveEditFile: '/api/expert/save',
  batchDownload: '/api/file/batch-download',
  referenceFiles: '/api/file/reference-files',
  fileAttr: '/api/file/file-attribute',
  ioSwitchProgram: '/api/file/io-switch-program',
} as const

/**
 * `assignmentGetByName` is a prefix that takes the name at its end, like `waypointGetByName`.
 * `programMiscApi` has one more path below `/api/program/assignment/`, which has to move along if
 * this prefix does.
 */
export const assignmentApi = {
  assignmentAll: '/api/program/assignment/all',
  assignmentGetByName: '/api/program/assignment/',
  assignmentAdd: '/api/program/assignment/add',
  assignmentRename: '/api/program/assignment/rename',
  assignmentDeleteBatch: '/api/program/assignment/delete',
  assignmentSetBatch: '/api/program/assignment/update',
  searchByKeyword: '/api/program/assignment/search-by-keyword',
} as const

/**
 * `addReferencePoint` is in camel case, while its update and delete partners use hyphens. Keep
 * each spelling, since paths are normally matched by case.
 */
export const palletApi = {
  palletAdd: '/api/program/pallet/add',
  palletDeleteBatch: '/api/program/pallet/delete',
  palletAddReferencePoint: '/api/program/pallet/addReferencePoint',
  palletSetBatch: '/api/program/pallet/update',
  palletUpdateReferencePoint: '/api/program/pallet/update-reference-point',
  palletDeleteReferencePoint: '/api/program/pallet/delete-reference-point',
  palletClone: '/api/program/pallet/clone',
  visualCorrectionVariableAll: '/api/program/pallet/visual-correction-variable',
} as const

/**
 * The path has no on or off in it, so the wanted state has to travel in the rest of the request.
 */
export const pluginTestApi = {
  enablePluginTest: '/api/settings/preferences/plugin',
} as const

/**
 * Not the same route as `programTreeApi.generate`, which ends in `program-v2/generate-script`.
 */
export const scriptApi = {
  previewScript: '/api/program/generate',
} as const

export const timerApi = {
  timerAll: '/api/program/timer/all',
  timerAdd: '/api/program/timer/add',
  timerRename: '/api/program/timer/rename',
  timerDeleteBatch: '/api/program/timer/delete',
  timerSetBatch: '/api/program/timer/update',
} as const

/**
 * Unlike `timerApi`, this has no path to list or to rename.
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
 * The batch change ends in `/batch` here, where timers, loops and threads use `/update`. Building
 * these paths from a shared pattern would miss that.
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

export const visualLocalizationApi = {
  getFeature: '/api/visual-localization/feature',
  aliveStatus: '/api/visual-localization/alive',
  connect: '/api/visual-localization/connect',
  visualRecord: '/api/visual-localization/record',
  getPicture: '/api/visual-localization/picture',
} as const

/**
 * `getCameraType` asks the installation routes, so it doesn't share the prefix of its neighbours.
 */
export const visualApi = {
  addVisual: '/api/program/visual/add',
  renameVisual: '/api/program/visual/rename-variable',
  getBasePoint: '/api/program/visual/base-point',
  getCameraType: '/api/installation/general/camera/pose-reference-type',
  updateCodeVariable: '/api/program/visual/update-variable',
  switchVariable: '/api/program/visual/switch-variable',
} as const
