import { watch } from 'vue'
import { useScope } from '@/kit/scope'
import { $service } from '@/link/api/service'
import { amend, held, placeOf } from '@/program/document/held'
import { changingVariables } from '@/program/document/known'
import { withNode } from '@/program/model/outline'
import { valuesOf, withValues } from '@/program/model/values'
import { editInTurn, sendInTurn } from '@/program/turns'
import type { agvApi } from '@/shared/paths'
import { dispatch } from '@/store'
import { isModeUnknown, isProgramRunning, programActionDisabled } from '@/store/getters'

type Path = (typeof agvApi)['addVariable' | 'addInspectionVariable' | 'addPickVariable']

const mayEdit = () =>
  !programActionDisabled.value && !isProgramRunning.value && !isModeUnknown.value

/** No step of its own: an Undo that took the variable away would only have it asked for again. */
function giveVariable(id: string, field: string, path: Path) {
  const { life } = held.value
  const isWanted = () =>
    !life.signal.aborted && mayEdit() && !!placeOf(id) && !valuesOf(placeOf(id)!.node)[field]

  return editInTurn(async () => {
    if (!isWanted()) return
    const name = await sendInTurn(() => $service(path, 'get', undefined, life))
    changingVariables()
    if (!name || !isWanted()) return
    const at = placeOf(id)!
    amend(withNode(at, withValues(at.node, { [field]: name })))
    dispatch('data/isTempProgram', true)
  })
}

/** A shown node that lacks its variable gets one, as soon as it may be edited. After a failure the next form asks. */
export function useResultVariable(id: string, field: string, path: Path) {
  useScope().own(() =>
    watch(mayEdit, (may) => void (may && giveVariable(id, field, path)), { immediate: true }),
  )
}
