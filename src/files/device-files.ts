import { hasHost } from '@/store/getters'
import { t } from '@/texts'

/** What a menu calls the files of this device. */
export const deviceFilesCaption = () => t(hasHost.value ? 'Tablet storage files' : 'Local files')
