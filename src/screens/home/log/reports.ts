import { computed } from 'vue'
import { versionGte } from '@/shared/versions/versions'
import { state } from '@/store'

/** The log center takes the place of the plain download. */
export const hasReports = computed(
  () =>
    state.data.uniqueFunction.hasEventReport &&
    versionGte(state.data.robotOpsInterfaceVersion, '1.0'),
)
