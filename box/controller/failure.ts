import type { Failure } from '@/shared/messages/failures'
import { fill, numberMarks } from '@/texts/fill'

/** Words a failure so that the page can translate it. */
export const failureText = (text: Failure, ...values: unknown[]) =>
  fill(numberMarks(text, values.length), values.map(String))

/** For a function that scripts call: the error that the operator will read. */
export const failure = (text: Failure, ...values: unknown[]) =>
  new Error(failureText(text, ...values))
