import { watch } from 'vue'
import { ask } from '@/kit/ask'
import { whileBusy } from '@/kit/dialogs/busy'
import { unlessAborted } from '@/link/connection/connection'
import { t } from '@/texts'
import { StoreFailure } from './client'
import type { StoreSession } from './session'

/** Tells what the store is at, until that has ended. The operator may close the box sooner. */
export const whileWaiting = <Result>(title: string, work: Promise<Result>) =>
  whileBusy(work, { title, canClose: true })

/** Gives the failure of a request, or nothing when it is done. The end of the connection still ends the flow. */
export const failureOf = (request: Promise<unknown>) =>
  request.then(
    () => undefined,
    (error: unknown) => {
      if (error instanceof StoreFailure) return error
      throw error
    },
  )

/** A dialog of the store must not cover a screen on which the arm is moved. */
export async function untilShown(store: StoreSession) {
  if (store.view.isShown) return
  const shown = new Promise((resolve) => watch(() => store.view.isShown, resolve, { once: true }))
  await unlessAborted(store, shown)
}

export async function showErrorBox(store: StoreSession, text: string) {
  await untilShown(store)
  const buttons = { cancel: t('Cancel'), ok: t('OK') }
  void ask({ title: t('Prompt'), text, type: 'error', buttons, signal: store.signal })
}
