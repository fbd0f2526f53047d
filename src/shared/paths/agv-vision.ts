/**
 * Paths for requests about the mobile base and about vision, held as constants; nothing is sent
 * from here. Several stand again as plain strings in `requestUrlLists`, such as
 * '/api/dashboard/feed' and '/api/agv/relocation', so a path changed here has to change there too.
 */
export const agvApi = {
  agvZOLMRefreshStation: '/api/agv/refresh-stations',
  agvConnect: '/api/dashboard/connect',
  agvDisconnect: '/api/dashboard/disconnect',
  agvIsConnect: '/api/dashboard/has-connect',
  agvFeed: '/api/dashboard/feed',
  agvCurMapAll: '/api/map/base64map',
  agvAllStations: '/api/map/stations',
  agvRelocation: '/api/agv/relocation',
  agvDetails: '/api/settings/robot-info',
  agvLaserPoint: '/api/agv/laser-point',
  agvRecentLogs: '/api/log/recent',
  agvPrevLogs: '/api/log/before',
  agvNextLogs: '/api/log/after',
  agvDisposition: '/api/sdk/remote-call',
  addVariable: '/api/openloop/visual/add-variable',
  addInspectionVariable: '/api/visioninspection/visual/add-variable',
  addPickVariable: '/api/visionpick/visual/add-variable',
} as const

/**
 * None of these is in `requestUrlLists`, so they get no special treatment from those lists.
 */
export const mmVisionApi = {
  mechConnect: '/api/mm-vision/connect',
  mechDisconnect: '/api/mm-vision/disconnect',
  mechIsConnect: '/api/mm-vision/has-connect',
  getmechImg: '/api/mm-vision/image',
  getmechPose: '/api/mm-vision/pose',
} as const
