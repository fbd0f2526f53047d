import { onWatcherCleanup, watch } from 'vue'
import { openDialog } from '@/kit/dialogs/open'
import { openRequest } from '@/shell/navigation/move'
import IdentificationDialog from './IdentificationDialog.vue'

/** Each request for the dialog opens it anew, also after the one before was closed by hand. */
export function showIdentification() {
  watch(
    openRequest,
    (request) => {
      if (!request?.showLaserIdentificationDialog) return
      const shown = new AbortController()
      onWatcherCleanup(() => shown.abort())
      void openDialog(IdentificationDialog, {}, { signal: shown.signal })
    },
    { immediate: true },
  )
}
