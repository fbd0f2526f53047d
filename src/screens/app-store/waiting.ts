import { ask } from '@/kit/ask'
import { t } from '@/texts'
import { StoreFailure } from './client'

/** Tells what the store is at, until that has ended. The operator may close the box sooner. */
export async function whileWaiting<Result>(text: string, work: Promise<Result>) {
  const life = new AbortController()
  void ask({ title: text, type: 'loading', buttons: {}, canClose: true, signal: life.signal })
  try {
    return await work
  } finally {
    life.abort()
  }
}

/** Gives the failure of a request, or nothing when it is done. The end of the connection still ends the flow. */
export const failureOf = (request: Promise<unknown>) =>
  request.then(
    () => undefined,
    (error: unknown) => {
      if (error instanceof StoreFailure) return error
      throw error
    },
  )

export const showErrorBox = (text: string, signal: AbortSignal) =>
  void ask({
    title: t('Prompt'),
    text,
    type: 'error',
    buttons: { cancel: t('Cancel'), ok: t('OK') },
    signal,
  })
