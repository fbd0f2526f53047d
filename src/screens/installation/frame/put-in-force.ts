import { Unanswered } from '@/shared/waiting/handled'

/**
 * Stores a setting and puts it in force. One that the controller refuses is taken back: left stored, it would be shown
 * as if it were in force.
 */
export async function putInForce<Value>(
  wanted: Value,
  before: Value,
  { store, apply }: { store(value: Value): Promise<unknown>; apply(): Promise<unknown> },
) {
  await store(wanted)
  try {
    await apply()
  } catch (error) {
    if (!(error instanceof Unanswered)) await store(before)
    throw error
  }
}
