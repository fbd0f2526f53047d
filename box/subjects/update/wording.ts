import steps from '@/screens/settings/update/texts'
import { gates } from '@/shared/versions/gates'
import { checkVersion } from '@/shared/versions/versions'
import boards from '@/texts/messages/texts'
import { LANGUAGES } from '@/texts/rows'
import words from '@/texts/texts'
import { column } from '../../../tools/text-columns'
import type { Box } from '../../box'

/** A newer backend tells the steps of a firmware update in its own language; an older one leaves that to the page. */
export function firmwareWording({ options, settings }: Box) {
  const isOwn = checkVersion(options.interfaceVersion, ...gates.firmwareTexts)
  const language = (isOwn && LANGUAGES.find((one) => one === settings.now.lang)) || 'en'
  const texts = new Map(column({ steps, boards, words }, language))
  return (text: string) => texts.get(text) ?? text
}
