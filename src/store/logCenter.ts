import { lasting, ofBox } from './key'

/** Progress is in percent, 0 while nothing runs. Remaining times are texts, empty without an estimate. */
export const logCenter = {
  logReportCreating: lasting(false),
  exportingUSBVal: lasting(0),
  exportingUSBTime: lasting(''),
  reportDownloadingPadVal: lasting(0),
  logDownloadingPadVal: lasting(0),
  downloadingPadTime: lasting(''),
  isPadDownloading: ofBox<0 | 1 | 2>(0), // 1: the backend prepares the file, 2: it travels
}
