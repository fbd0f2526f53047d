import { ask } from '@/kit/ask'
import { t } from '@/texts'

/** Unsaved work is about to be replaced. */
export async function mayDropUnsaved() {
  const answer = await ask({
    title: t('Continue?'),
    text: t('Program file or configure file is not saved, whether to continue.'),
    type: 'warning',
    buttons: { no: t('Cancel'), yes: t('Continue') },
  })
  return answer === 'yes'
}
