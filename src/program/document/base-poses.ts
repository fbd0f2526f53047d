import { $service } from '@/link/api/service'
import { visualApi } from '@/shared/paths'
import type { ProgramNode } from '@/shared/program/vuro-program'
import type { Pose } from '@/shared/wire/robot'
import type { Delta, Thing } from '../model/delta'
import { isSame } from '../model/fields'
import { basePosesOf } from '../model/references'
import { sendInTurn, type Life } from '../turns'
import { noteOtherPose, noteOwnPose } from './known'

// The box keeps, with a camera's variable, the pose from which it measures. It must be the one that the node shows.

export async function sendBasePose(featureName: string, basePose: Pose, life?: Life) {
  await $service(visualApi.updateCodeVariable, 'post', { basePose, featureName }, life)
  noteOwnPose({ sort: 'variable', name: featureName })
}

function resend({ name, pose }: { name: string; pose: Pose }, life: Life) {
  const noteFailure = () => noteOtherPose({ sort: 'variable', name }, life)
  void sendInTurn(() => sendBasePose(name, pose, life).catch(noteFailure))
}

/** A variable that was made or restored has none yet, unless it `mayHaveOther`. */
export function giveBasePoses(
  nodes: readonly ProgramNode[],
  added: Thing[],
  life: Life,
  mayHaveOther = false,
) {
  const names = added.filter(({ sort }) => sort === 'variable').map(({ name }) => name)
  if (!names.length) return
  for (const base of basePosesOf(nodes))
    if (names.includes(base.name) && (mayHaveOther || base.pose.some(Boolean))) resend(base, life)
}

/**
 * The box may have another for a variable that no node has shown before: it was just made or restored, or kept for the
 * copy buffer. Undo and Redo also bring back another for one that is shown (`isOld`).
 */
export function followBasePoses(
  before: readonly ProgramNode[],
  now: readonly ProgramNode[],
  { renamed }: Delta,
  isOld: boolean,
  life: Life,
) {
  const old = new Map(basePosesOf(before).map(({ name, pose }) => [name, pose]))
  for (const { from, to } of renamed) if (old.has(from)) old.set(to, old.get(from)!)
  for (const base of basePosesOf(now)) {
    const was = old.get(base.name)
    if (was ? isOld && !isSame(was, base.pose) : base.pose.some(Boolean)) resend(base, life)
  }
}
