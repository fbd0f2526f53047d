import { isFileName } from '@/shared/formats/file-names'
import { t } from '@/texts'

/** What is wrong with a typed name of a file or folder. An empty one is not blamed: it can't be confirmed. */
export const nameFault = (typed: string) =>
  !typed.trim() || isFileName(typed.trim()) ? undefined : t('Contains invalid special characters.')
