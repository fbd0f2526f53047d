import { $service } from '@/link/api/service'
import { visualApi } from '@/shared/paths'
import type { ProgramNode } from '@/shared/program/vuro-program'
import type { Pose } from '@/shared/wire/robot'
import type { Thing } from '../model/delta'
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

/** A variable that was made or restored has none yet. */
export function giveBasePoses(nodes: readonly ProgramNode[], added: Thing[], life: Life) {
  const names = added.filter(({ sort }) => sort === 'variable').map(({ name }) => name)
  if (!names.length) return
  for (const base of basePosesOf(nodes))
    if (names.includes(base.name) && base.pose.some(Boolean)) resend(base, life)
}

/** Undo and Redo bring back another. */
export function followBasePoses(
  before: readonly ProgramNode[],
  now: readonly ProgramNode[],
  life: Life,
) {
  const old = new Map(basePosesOf(before).map(({ name, pose }) => [name, pose]))
  for (const base of basePosesOf(now))
    if (old.has(base.name) && !isSame(old.get(base.name), base.pose)) resend(base, life)
}
