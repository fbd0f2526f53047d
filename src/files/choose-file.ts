import { untilEndOf, type Owner } from '@/kit/owner'

/**
 * Lets the operator choose a file of this device; nothing when he gave up, or when its owner has ended: the device's own
 * dialog can't be closed.
 */
export const chooseFile = (accept = '', owner: Owner = 'arm') =>
  new Promise<File | undefined>((resolve) => {
    const life = untilEndOf(owner)
    const input = document.createElement('input')
    input.type = 'file'
    input.accept = accept
    input.onchange = () => resolve(life.aborted ? undefined : input.files?.[0])
    input.oncancel = () => resolve(undefined)
    input.click()
  })
