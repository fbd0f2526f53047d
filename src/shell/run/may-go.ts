import { currentArm } from '@/link/connection/connection'
import { openFilesKnown } from '@/program/what-is-open'
import { emit } from '@/store/bus'
import { endRelease } from './collision'
import { mayCommand } from './may-run'

/**
 * The last word before each start, step and resume of a program, whoever has asked for it. False: it stays as it is.
 * Much may have happened since the operator's tap, so the checks come before and after the wait.
 */
export async function mayGo() {
  const { signal } = currentArm()
  const isAllowed = () => !signal.aborted && mayCommand()
  emit('InsRecordRunstop')
  if (!isAllowed()) return false
  await openFilesKnown()
  return isAllowed() && (await endRelease()) && isAllowed()
}
