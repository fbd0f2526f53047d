/**
 * A rejection that needs no further word: the operator has been told, or nobody waits for the answer any more.
 * It ends the flow that awaited it, and nobody has to catch it.
 */
export class Handled extends Error {}

/** What an `AbortSignal` ended counts too. */
export const isHandled = (error: unknown) =>
  error instanceof Handled || (error instanceof DOMException && error.name === 'AbortError')
