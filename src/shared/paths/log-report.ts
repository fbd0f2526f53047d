/**
 * Supplies the server paths for reading, deleting and exporting logs and for packing and exporting
 * reports. Callers have to pair a start path with its progress path themselves, such as
 * `toUSBReportStart` with `toUSBReportProcess`, since nothing here links them.
 */
export const logApi = {
  getLogList: '/api/log/logList',
  delLogList: '/api/log/del',
  delAllLogList: '/api/log/clear',
  getLogDownloadUrl: '/api/log/download',
  getProcess: '/api/log/compress-process',
  exportUdisk: '/api/log/export-u-disk',
  exportStatus: '/api/log/export-status',
  recentLog: '/api/log/recent-db-log',
  nextLog: '/api/log/query-db-log-next',
  prveLog: '/api/log/query-db-log-past',
  nextLogById: '/api/log/query-db-log-next-by-id',
  prveLogById: '/api/log/query-db-log-past-by-id',
  addBackendLog: '/api/log/insert-to-backend-log',
} as const

export const logDownloadApi = {
  downloadZip: '/api/log/download-log-file',
} as const

/**
 * `insertLog` is the one entry outside `/api/report`. `zipReportProcess` ends like
 * `logApi.getProcess`, but its path belongs to reports.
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
