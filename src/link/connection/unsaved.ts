import { ask } from '@/kit/ask'
import { state } from '@/store'
import { t } from '@/texts'

/** Unsaved work is about to be replaced by what the operator has begun. */
export async function mayDropUnsaved() {
  const answer = await ask({
    title: t('Continue?'),
    text: t('Program file or configure file is not saved, whether to continue.'),
    type: 'warning',
    buttons: { no: t('Cancel'), yes: t('Continue') },
  })
  return answer === 'yes'
}

/**
 * The page has just connected, and still has a document with unsaved changes. Without an answer it stays: the next
 * question about it, when the box has opened another program meanwhile, takes the place of this one.
 */
export async function isDocumentGivenUp() {
  const answer = await ask({
    order: 'replace',
    title: t('Unsaved changes'),
    text: t(
      "The program '%1' was changed and is not saved. Choose whether to continue with the changes.",
      `${state.data.cacheprogramName}.pro`,
    ),
    type: 'info',
    buttons: { discard: t('Discard changes'), keep: t('Keep changes') },
    countdown: { keep: 15 },
    canClose: true,
  })
  return answer === 'discard'
}
