import { ask } from '@/kit/ask'
import { untilEndOf, type Owner } from '@/kit/owner'
import { t } from '@/texts'

/**
 * Lets the operator choose a file of this device; nothing when he gave up, or when its owner has ended: the device's own
 * dialog can't be closed.
 */
export async function chooseFile(accept = '', owner: Owner = 'arm') {
  const life = untilEndOf(owner)
  // A browser opens its dialog only right after a tap, and says nothing where that was seconds ago, as after a save.
  const isTapOld = navigator.userActivation?.isActive === false
  if (isTapOld && !(await askForTap(owner))) return
  return new Promise<File | undefined>((resolve) => {
    const input = document.createElement('input')
    input.type = 'file'
    input.accept = accept
    input.onchange = () => resolve(life.aborted ? undefined : input.files?.[0])
    input.oncancel = () => resolve(undefined)
    input.click()
  })
}

async function askForTap(owner: Owner) {
  const answer = await ask({
    owner,
    title: t('Open'),
    type: 'info',
    text: t('You can choose the file now.'),
    buttons: { cancel: t('Cancel'), choose: t('Choose file') },
  })
  return answer === 'choose'
}
