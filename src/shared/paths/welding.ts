// `index.ts` doesn't pass these on: with it they would be part of every box's first load.

/** Sets of passes. */
export const weldingMultiPassApi = {
  multiPassAllNames: '/api/welding/multi-pass/names',
  multiPassAdd: '/api/welding/multi-pass/add-layers-name',
  multiPassRemove: '/api/welding/multi-pass/delete-layers-name',
  multiPassRename: '/api/welding/multi-pass/rename-layers-name',
  multiPassSetDefault: '/api/welding/multi-pass/default-layers',
  multiPassGetConfig: '/api/welding/multi-pass/basic-config',
  multiPassSetConfig: '/api/welding/multi-pass/basic-config',
  multiPassGetList: '/api/welding/multi-pass/layers-list',
  multiPassLayersEdit: '/api/welding/multi-pass/add-layers',
  multiPassLayersDelete: '/api/welding/multi-pass/delete-layers',
  multiPassChannelParameter: '/api/welding/multi-pass/channel-parameter',
} as const

/** Crafts and motion parameters. */
export const weldingCraftApi = {
  getMotionParams: '/api/welding/craft/motion-params',
  setMotionParam: '/api/welding/craft/motion-param',
  getCraftParams: '/api/welding/craft/craft-params',
  addWeldingParameter: '/api/welding/craft/add-welding-parameter',
  removeWeldingParameter: '/api/welding/craft/remove-welding-parameter',
  getDefaultName: '/api/welding/craft/default-name',
  addCraftName: '/api/welding/craft/add-craft-name',
} as const

/** The power source. What it is to do now goes to its own port. */
export const weldingWelderApi = {
  ioPing: '/api/welding/welder/ping/',
  welderCommunication: '/api/welding/welder/communication',
  welderParameter: '/api/welding/welder/parameter',
  ioList: '/api/welding/welder/ios',
  welderType: '/api/welding/welder/welder-type',
  welderCurve: '/api/welding/welder/welding-curve',
  welderCurveDelete: '/api/welding/welder/welding-curve/delete',
  welderCurveRename: '/api/welding/welder/welding-curve/rename',
} as const

/** The line laser. */
export const weldingLaserApi = {
  laserBrand: '/api/welding/line-laser/laser-brand',
  setLaser: '/api/welding/line-laser/set-laser',
  connectParams: '/api/welding/line-laser/connect-params',
  offset: '/api/welding/line-laser/offset',
  defaultParams: '/api/welding/line-laser/default-params',
  connect: '/api/welding/line-laser/connect',
  setJob: '/api/welding/line-laser/set-job',
  setCalibration: '/api/welding/line-laser/set-calibration',
  calibrationResult: '/api/welding/line-laser/calibration-result',
  calibrationProgress: '/api/welding/line-laser/progress',
  getSignalNames: '/api/welding/line-laser/signal-names',
} as const

/** Reference points, the cell's buttons and lamps, run options and torches. */
export const weldingReferencePointApi = {
  referencePointList: '/api/welding/reference-point/all',
  getControlConfig: '/api/welding/reference-point/get-control-config',
  saveControlConfig: '/api/welding/reference-point/save-control-config',
  getRunningStatus: '/api/welding/reference-point/get-running-status',
  saveRunningStatus: '/api/welding/reference-point/save-running-status',
  getExecutionStatus: '/api/welding/reference-point/get-cyclic-execution',
  saveExecutionStatus: '/api/welding/reference-point/save-cyclic-execution',
  updatePopupSignal: '/api/welding/reference-point/update-popup-signal',
  setErrorCode: '/api/welding/reference-point/set-error-code',
  sendStopParameters: '/api/welding/reference-point/send-stop-parameters',
  setIndicatorLight: '/api/welding/reference-point/set-indicator-light',
  getTorchParameters: '/api/welding/torch-dynamics/parameters/all',
  addTorchParameter: '/api/welding/torch-dynamics/parameters/add',
  removeTorchParameter: '/api/welding/torch-dynamics/parameters/remove',
  updateTorchParameter: '/api/welding/torch-dynamics/parameters/change',
  renameTorchParameter: '/api/welding/torch-dynamics/parameters/rename',
  setDefaultTorchParameter: '/api/welding/torch-dynamics/parameters/setDefault',
  applyTorchParameter: '/api/welding/torch-dynamics/parameters/apply',
  getTorchParameterNow: '/api/welding/torch-dynamics/parameters/now',
} as const

/**
 * The path is fixed and has no place for dates, so the range that the key speaks of must go into
 * the query or the body. Leave the string without a trailing slash or a placeholder: whatever is
 * appended to it would make another route.
 */
export const weldingStatsApi = {
  getProductionStatsByDateRange: '/api/welding/production-stats/list',
} as const

/**
 * This stands directly below `/api/welding/`, without a segment for a subject as in
 * `/api/welding/craft/`. Code that sorts welding requests by their third segment would see `about`
 * as a subject of its own.
 */
export const weldingAboutApi = {
  getAbout: '/api/welding/about',
} as const

/**
 * Here, too, nothing stands between `/api/welding/` and the last segment. The key speaks of a seam
 * but the path ends in `welding-name`, so a search for "seam" in the network log won't find the
 * request. It is a different route from `weldingCraftApi.getDefaultName`, which ends in
 * `craft/default-name`. Nothing is appended to it, unlike `weldingWelderApi.ioPing`, whose path
 * ends in a slash.
 */
export const weldingSeamNameApi = {
  getNewSeamName: '/api/welding/welding-name',
} as const
