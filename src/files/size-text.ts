import { t } from '@/texts'

/** A size as the box words it ("34 bytes", "12.5 KiB"), in the operator's language. */
export const sizeText = (size: string) => size.replace('bytes', t('bytes'))
