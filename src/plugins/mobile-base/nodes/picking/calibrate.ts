import { watch } from 'vue'
import { openDialog } from '@/kit/dialogs/open'
import { toast } from '@/kit/toast'
import { held } from '@/program/document/held'
import { editor } from '@/program/editor'
import { isAt } from '@/shell/navigation/go'
import { openRequest } from '@/shell/navigation/move'
import { t } from '@/texts'
import { teachPoint } from '../common/teach-point'
import CalibrationDialog from './CalibrationDialog.vue'
import type { Point } from './points'

const isAtMove = () => isAt('Move')

/** Gives whether the operator has been at the Move screen, and has come back here. */
async function visitMove(id: string, { field, label }: Point) {
  let hasOpened = false
  const stopWatching = watch(openRequest, () => (hasOpened = true), { flush: 'sync' })
  if (await teachPoint(id, field, { curName: label }).finally(stopWatching))
    toast(t('agv_ts_np.%1 Point Input Succeeded', label), 'success')

  if (isAtMove()) await new Promise((left) => watch(isAtMove, left, { once: true }))
  return hasOpened && isAt('Program')
}

/** Shows the points of the selected node's bin, and again after each that was to be taught. */
export async function calibrate(id: string) {
  const { signal } = held.value.life
  while (editor().selected === id) {
    const point = await openDialog<Point>(CalibrationDialog, {}, { signal })
    if (!point || !(await visitMove(id, point))) return
  }
}
