import { writeLog } from '@/host/log'
import { t } from '@/texts'
import { ask } from './ask'

// A screen, a form or a dialog is fetched when it is first opened. By then the web server may have a newer page, whose
// files have other names, or the network may be away.

const PATIENCE = 5000 // ms

const errors = new WeakSet<object>()
let isAsking = false

/** The build reports each file that can't be fetched. Who needed it gets the same error. */
export const noteLostCode = () =>
  window.addEventListener('vite:preloadError', ({ payload }) => void errors.add(payload))

export const isLostCode = (error: unknown) => error instanceof Object && errors.has(error)

/** The page stays as long as there is no other to be had: it may have to stop an arm. */
export async function offerReload(error: unknown) {
  writeLog(String(error), { level: 'WARN' })
  if (isAsking) return
  isAsking = true
  const question = {
    owner: 'page',
    title: t('Prompt'),
    type: 'warning',
    text: t('This part could not be loaded. Please load the page anew.'),
    buttons: { cancel: t('Cancel'), reload: t('Reload') },
  } as const
  while ((await ask(question)) === 'reload') if (await isServed()) return location.reload()
  isAsking = false
}

const isServed = () =>
  fetch(location.href, { cache: 'no-store', signal: AbortSignal.timeout(PATIENCE) }).then(
    ({ ok }) => ok,
    () => false,
  )
