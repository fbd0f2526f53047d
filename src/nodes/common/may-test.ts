import { toast } from '@/kit/toast'
import { editor } from '@/program/editor'
import { maySetNow } from '@/program/may-edit'
import { isSame } from '@/program/model/fields'
import { isAt } from '@/shell/navigation/go'
import { t } from '@/texts'

/**
 * Before the box does at once what a tree's node shows. False: it must not, and the operator was told; or the box was
 * long in taking the last change, and he has gone on to something else.
 */
export async function mayTest(id: string) {
  const shown = editor().node(id)?.values
  await editor().settled()
  if (!isAt('Program') || editor().selected !== id) return false
  if (!maySetNow()) return false
  // After a refused update the box would do what the node held before.
  const isStored = isSame(shown, editor().node(id)?.values)
  if (!isStored) toast(t('Failed'), 'error')
  return isStored
}
