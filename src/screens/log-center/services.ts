import { on } from '@/store/bus'

declare global {
  interface BusEvents {
    /** One of the log center's dialogs, wanted over the screen that is shown. */
    openLogCenterDialog: 'exportUSBDrive' | 'downloadDevice' | 'createReport'
    /** The operator is sent home: the dialogs go, and what they have started goes on. */
    clearLogViewEleDlg: undefined
  }
}

const serveLogCenter = () =>
  on('openLogCenterDialog', async (name) => {
    const { openLogCenterDialog } = await import('./overlay')
    openLogCenterDialog(name)
  })

export default [serveLogCenter]
