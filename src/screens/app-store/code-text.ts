import { tellUpgrade } from '@/kit/dialogs/notices'
import { appStoreText } from '@/shared/messages/error-texts'
import { goTo } from '@/shell/navigation/go'
import { t } from '@/texts'

/** Nothing can be done in the store meanwhile, so the notice's button leads home. The signal takes it away. */
export async function showSelfUpgradingNotice(text: string, signal?: AbortSignal) {
  if (await tellUpgrade(text, { signal })) await goTo('Dashboard')
}

/** What a result code means. 404 has no text: it says that the store starts, which the notice tells. */
export function appStoreCodeText(code: number, signal?: AbortSignal) {
  const text = appStoreText(code)
  if (text) return t(`app.${text}`)
  if (Number(code) !== 404) return undefined
  void showSelfUpgradingNotice(
    t('app.Please wait VURO Store is starting or updating This process can take up to 2 minutes'),
    signal,
  )
}
