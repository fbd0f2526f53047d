import { key } from './key'

/** Progress is in percent, 0 while nothing runs. Remaining times are texts, empty without an estimate. */
export const logCenter = {
  logReportCreating: key(false),
  exportingUSBVal: key(0),
  exportingUSBTime: key(''),
  reportDownloadingPadVal: key(0),
  logDownloadingPadVal: key(0),
  downloadingPadTime: key(''),
  isPadDownloading: key<0 | 1 | 2>(0, 0), // 1: the backend prepares the file, 2: it travels
}
