import { sdkErrorText } from '@/shared/messages/error-texts'
import { t } from '..'

/** What a result of the robot SDK means. A code without a text shows as its number, behind the call that gave it. */
export function resultText(code: number, call?: string) {
  const text = sdkErrorText(code)
  return text ? t(text) : `${call ? `${call}: ` : ''}${t('Error code')} ${code}`
}
