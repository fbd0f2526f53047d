import { sdkCarrier } from '../carriers'
import { WAITS } from '../waits'

/** The robot has answered that it can't do what it was asked. Any other failure is one of the link. */
export class Refused extends Error {}

/**
 * Takes a refusal for an answer: `await end().catch(ifRefused)`. A host may have opened its link anew, and there all is
 * refused until the page has logged in: that is none.
 */
export async function ifRefused(failure: unknown) {
  if (!(failure instanceof Refused)) throw failure
  await sdkCarrier().ping(WAITS.call)
  return undefined
}
