import { gates, type Gate } from '@/shared/versions/gates'
import { checkVersion } from '@/shared/versions/versions'

/** What came with a later interface: an older box doesn't know these services, nor any that begins so. */
const newer: Partial<Record<Gate, string[]>> = {
  controllerClock: ['/api/settings/preferences/get-time-interVal'],
  logPages: ['/api/log/recent-db-log', '/api/log/query-db-log'],
  currentRobotConfig: ['/api/robot/current-robot-config'],
  logExport: ['/api/import/getDiskName'],
  fileReferences: ['/api/file/reference-files'],
  editProgramPolicy: ['/api/settings/preferences/edit-program-config'],
  fileAttributes: ['/api/file/file-attribute'],
  errorTexts: ['/api/robot/error-infos'],
  programSwitchByIo: ['/api/file/io-switch-program'],
  startupWaypoint: ['/api/installation/general/startup/v2'],
  ioActionList: ['/api/installation/general/io/action-list'],
  ioSignalTypes: ['/api/installation/general/io/query-list-for-keyboard'],
  externalAxes: ['/api/installation/general/external-axis'],
  programTree: ['/api/program-v2/'],
  pagedPickers: [
    '/api/program/assignment/search-by-keyword',
    '/api/installation/general/features/search-by-keyword',
    '/api/robot/search-by-keyword',
  ],
}

export const isKnown = (path: string, version: string) =>
  Object.entries(newer).every(
    ([gate, starts]) =>
      checkVersion(version, ...gates[gate as Gate]) ||
      !starts.some((start) => path.startsWith(start)),
  )
