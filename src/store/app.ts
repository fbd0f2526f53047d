/*
 * Keeps the colour theme and mirrors the current language from the texts module.
 */
import { language } from '@/texts'
import { derived, lasting } from './key'

export type Theme = 'orangeTheme' | 'blueTheme' | 'redTheme' | 'steeringTheme'

export const app = {
  i18N: derived(() => language.value), // `setLanguage` changes it
  theme: lasting<Theme>('redTheme'),
}
