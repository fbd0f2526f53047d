/*
 * Finds out whether the box has room for a package, and masks the panel while a request runs.
 * `waitFor` raises the shared `isWaiting` until its promise settles, and the storage check sends
 * its own request through it. If room is short, the operator is offered the way to the clean-up
 * panel.
 */
import { shallowRef } from 'vue'
import { ask } from '@/kit/ask'
import { $service } from '@/link/api/service'
import { updateApi } from '@/shared/paths'
import { goTo } from '@/shell/navigation/go'
import { has } from '@/store/has'
import { t } from '@/texts'

const PURPOSES = {
  download: {
    type: 1,
    title: 'Insufficient storage, download failed',
    text: 'Storage below download min (%1MB), free up space and retry.',
  },
  install: {
    type: 2,
    title: 'Insufficient storage, installation failed',
    text: 'Storage below installation min (%1MB), free up space and retry.',
  },
} as const

/** The panel is masked meanwhile. */
export const isWaiting = shallowRef(false)

/**
 * A rejection lowers the mask too and is passed on.
 */
export function waitFor<Answer>(answer: Promise<Answer>) {
  isWaiting.value = true
  return answer.finally(() => (isWaiting.value = false))
}

/** Gives whether there is room for a package. A box that doesn't tell is taken to have it. */
export async function checkSystemMemory(
  purpose: keyof typeof PURPOSES,
  name: string,
  signal: AbortSignal,
) {
  // An aborted `signal` gives false even without a check, so callers can stop on this one result.
  if (!has.storageCheck) return !signal.aborted
  const { type, title, text } = PURPOSES[purpose]
  const request = $service(updateApi.checkSystemMemory, 'post', { type, name }, { signal })
  const space = await waitFor(request).catch(() => undefined)
  // Exactly enough room passes.
  if (!space || space.softwareSpace <= space.availSpace) return !signal.aborted

  // A need of 1500 is shown as 2MB: 1500 / 1024 is rounded up.
  const answer = await ask({
    type: 'warning',
    title: t(title),
    text: t(text, Math.ceil(space.softwareSpace / 1024)),
    buttons: { later: t('Later'), clean: t('setting.Clean') },
    signal,
  })
  // Either answer ends in false: the operator has to start the download or installation again.
  if (answer === 'clean') await goTo('Setting', { toCleanUp: true })
  return false
}
