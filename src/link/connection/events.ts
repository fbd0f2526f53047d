import type { MovePageRequest } from '@/shared/robot/move-request'

declare global {
  interface BusEvents {
    /** A socket to the control box ended, and nobody here had asked for that. */
    linkLost: undefined
    /** The shell goes there. */
    openScreen: 'Dashboard' | 'Program'
    /** The arm must be driven somewhere before the start-up program can run: a job for the Move screen. */
    openMove: MovePageRequest

    /** Checks and notices of the shell, by name. */
    callBootstrapFun:
      | { name: 'getDiskAvailSpace' | 'getUSBdriveList' | 'getPrevFirmwareUpdateStatus' }
      | { name: 'clearEleMsgBox' }
      | { name: 'ctrlRestartDialogOpen'; startTime: string }
    // The controller was started anew: what is open shows the past.
    closeAppMainAllDialog: undefined
    closeSidebarAllDialog: undefined

    /** The installation that is in force is another one: its limits may not fit the arm. */
    insLimitIsChange: undefined
    listenerGetProgramTree: undefined
    handleScriptError: { data: string; traceback: string }
  }
}
