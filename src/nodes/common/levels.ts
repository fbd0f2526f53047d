import { t } from '@/texts'

/** The options of a digital signal. */
export const levels = () => [
  { value: false, label: t('Low') },
  { value: true, label: t('High') },
]
