import { toast } from '@/kit/toast'
import { $service } from '@/link/api/service'
import { preferencesApi } from '@/shared/paths'
import { state } from '@/store'
import { language, setLanguage, t } from '@/texts'

/**
 * For the page and the box. False: its texts could not be fetched, so nothing has changed, and the operator knows.
 * `whenShown` runs before the box is told.
 */
export async function changeLanguage(code: string, whenShown?: () => void) {
  try {
    await setLanguage(code)
  } catch {
    toast(t('The texts of this language could not be loaded.'), 'error')
    return false
  }
  whenShown?.()
  if (state.ipConnect.backendIP)
    await $service(preferencesApi.setLanguage, 'patch', { lang: language.value })
  return true
}
