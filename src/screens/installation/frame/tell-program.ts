import { tcps } from '@/link/installation/lists'
import { dropReferences, judgeReferences, renameReferences } from '@/program/references'

export type Thing =
  'variable' | 'tcp' | 'feature' | 'payload' | 'gripper' | 'conveyor' | 'signal' | 'track'

/** Nodes follow the new name of these. Of the others they keep the name, and are undefined while it is missing. */
const FOLLOWED: Thing[] = ['signal', 'track']

/** A list has changed in the box: the open program learns of it. */
export async function tellProgram(
  thing: Thing | undefined,
  { from = '', to = '', gone = [] as string[] } = {},
) {
  if (!thing) return
  if (thing === 'tcp') void tcps.reload()
  if (to && FOLLOWED.includes(thing)) return renameReferences(thing, from, to)
  if (thing === 'track') for (const name of gone) await dropReferences(thing, name)
  await judgeReferences()
}
