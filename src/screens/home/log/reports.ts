import { computed } from 'vue'
import { versionGte } from '@/shared/versions/versions'
import { state } from '@/store'

declare global {
  interface BusEvents {
    /** One of the log center's dialogs, wanted over the screen that is shown. */
    openLogCenterDialog: 'exportUSBDrive' | 'downloadDevice' | 'createReport'
  }
}

/** The log center takes the place of the plain download. */
export const hasReports = computed(
  () =>
    state.data.uniqueFunction.hasEventReport &&
    versionGte(state.data.robotOpsInterfaceVersion, '1.0'),
)
