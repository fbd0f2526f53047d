import { toast } from '@/kit/toast'
import { beginAction } from '@/link/actions'
import { editor } from '@/program/editor'
import { maySetNow } from '@/program/may-edit'
import { isSame } from '@/program/model/fields'
import { t } from '@/texts'

/**
 * Before the box does at once what a tree's node shows. False: it must not, and the operator was told; or the box was
 * long in taking the last change, and he has gone on to something else.
 */
export const mayTest = (id: string) =>
  beginAction(async ({ signal }) => {
    const shown = editor().node(id)?.values
    await editor().settled()
    if (signal.aborted || !maySetNow()) return false
    // After a refused update the box would do what the node held before.
    const isStored = isSame(shown, editor().node(id)?.values)
    if (!isStored) toast(t('Failed'), 'error')
    return isStored
  })
