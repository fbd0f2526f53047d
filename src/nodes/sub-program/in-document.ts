import { toast } from '@/kit/toast'
import { bringPose, editDocument } from '@/program/document/edit'
import { learnLoaded, lifeHere, nodes, placeOf, review } from '@/program/document/held'
import { changingVariables, noteOtherPose } from '@/program/document/known'
import {
  deleteThings,
  restoreThings,
  setWaypoint,
  wholeWaypoint,
} from '@/program/document/named-things'
import type { Delta, Thing } from '@/program/model/delta'
import type { Draft } from '@/program/model/draft'
import { keyOf, NAMED_SORTS, type NamedSort, type Reference } from '@/program/model/named'
import { keysUsedBy } from '@/program/model/references'
import { isAtRest } from '@/program/may-edit'
import { sendInTurn, type Life } from '@/program/turns'
import type { ProgramNode } from '@/shared/program/vuro-program'
import type { LoadedProgram } from '@/shared/wire/programs'
import { t } from '@/texts'
import { broughtBy, stepsOf, thingsOnlyIn, unfitness } from './body'

/** Takes back what the box has made for an edit that didn't come about. */
export function takeBack(things: Reference<NamedSort>[], life: Life) {
  for (const sort of NAMED_SORTS) {
    const some = things.filter((thing) => thing.sort === sort)
    if (some.length) sendInTurn(() => deleteThings(sort, some, life)).catch(() => {})
  }
}

/** The box gives what a file brings another name while the steps before still have that one. */
const NAMED_ANEW = ['waypoint', 'loop', 'pallet', 'referencePoint'] as const

/**
 * Has the box read a file for a sub-program while it lacks what only that one's steps name, so that the names can stay.
 * After that it has all of it again. `taught`: what has become of their waypoints in the file.
 */
export async function readInPlaceOf(id: string, read: () => Promise<LoadedProgram | undefined>) {
  const life = lifeHere()
  if (isAtRest()) return
  return sendInTurn(async () => {
    const at = placeOf(id)
    const own = at ? thingsOnlyIn(at.node, nodes()) : []
    const sorts = NAMED_ANEW.map((sort) => ({
      sort,
      things: own.filter((thing) => thing.sort === sort) as Thing[],
    }))
    try {
      for (const { sort, things } of sorts) await deleteThings(sort, things, life)
      const file = await read()
      const taught: Delta['taught'] = []
      for (const { name, data } of file ? sorts[0].things : [])
        taught.push({ before: data!, after: await wholeWaypoint(name) })
      return file && { ...file, taught }
    } finally {
      for (const { sort, things } of sorts) {
        await restoreThings(sort, things, life).catch(() => {
          if (sort === 'waypoint') for (const thing of things) noteOtherPose(thing, life)
          review()
        })
      }
    }
  })
}

/**
 * One edit that makes a sub-program of a file that the box has loaded. `objection` is the caller's reason against it.
 * Unless all of it works, nothing of the file stays.
 */
export async function takeFile(
  { VuroProgram, taught = [] }: LoadedProgram & Partial<Pick<Delta, 'taught'>>,
  take: (draft: Draft, steps: readonly ProgramNode[], life: Life) => Promise<void>,
  objection?: string,
) {
  const reason = unfitness(VuroProgram.Nodes)
  if (reason) return void toast(t(reason), 'error')

  const life = lifeHere()
  const steps = stepsOf(VuroProgram.Nodes)
  const used = keysUsedBy(steps)
  // All of them: the box may have refused to take an old pose back.
  const moved = taught.filter(({ after }) =>
    used.has(keyOf({ sort: 'waypoint', name: after.name })),
  )
  if (objection) toast(objection, 'error')
  const isDone =
    !objection &&
    (await editDocument('Add Node.', async (draft, life) => {
      for (const { after } of moved) await sendInTurn(() => setWaypoint(after, life))
      draft.delta.taught.push(...moved)
      await take(draft, steps, life)
    }))
  if (!isDone) {
    for (const { before } of moved) void sendInTurn(() => bringPose(before, life))
    review()
    takeBack(broughtBy(steps, nodes()), life)
  }
  changingVariables()
  if (isDone) learnLoaded()
}
