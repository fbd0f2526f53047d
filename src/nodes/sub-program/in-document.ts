import { toast } from '@/kit/toast'
import { editDocument } from '@/program/document/edit'
import { held, nodes } from '@/program/document/held'
import { changingVariables } from '@/program/document/known'
import { deleteThings } from '@/program/document/named-things'
import type { Draft } from '@/program/model/draft'
import { NAMED_SORTS, type NamedSort, type Reference } from '@/program/model/named'
import { inOrder, type Life } from '@/program/turns'
import type { ProgramNode } from '@/shared/program/vuro-program'
import type { LoadedProgram } from '@/shared/wire/programs'
import { t } from '@/texts'
import { broughtBy, stepsOf, unfitness } from './body'

/** Takes back what the box has made for an edit that didn't come about. */
export function takeBack(things: Reference<NamedSort>[], life: Life) {
  for (const sort of NAMED_SORTS) {
    const some = things.filter((thing) => thing.sort === sort)
    if (some.length) inOrder(() => deleteThings(sort, some, life)).catch(() => {})
  }
}

/**
 * One edit that makes a sub-program of a file that the box has loaded. `objection` is the caller's reason against it.
 * Unless all of it works, nothing of the file stays.
 */
export async function takeFile(
  { VuroProgram }: LoadedProgram,
  take: (draft: Draft, steps: readonly ProgramNode[], life: Life) => Promise<void>,
  objection?: string,
) {
  const reason = unfitness(VuroProgram.Nodes)
  if (reason) return void toast(t(reason), 'error')

  const { life } = held.value
  const steps = stepsOf(VuroProgram.Nodes)
  if (objection) toast(objection, 'error')
  const isDone =
    !objection && (await editDocument('Add Node.', (draft, life) => take(draft, steps, life)))
  if (!isDone) takeBack(broughtBy(steps, nodes()), life)
  changingVariables()
}
