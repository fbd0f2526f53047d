/**
 * A rejection that needs no further word: the operator has been told, or nobody waits for the answer any more.
 * It ends the flow that awaited it, and nobody has to catch it.
 */
export class Handled extends Error {}

/** No reply has come, which was shown. The backend may have done what it was asked all the same. */
export class Unanswered extends Handled {}

/** For a request after which the flow goes on unless it was refused: without a reply it may have been carried out. */
export async function unlessRefused(request: Promise<unknown>) {
  await request.catch((error) => {
    if (!(error instanceof Unanswered)) throw error
  })
}

/** What an `AbortSignal` ended counts too. */
export const isHandled = (error: unknown) =>
  error instanceof Handled || (error instanceof DOMException && error.name === 'AbortError')
