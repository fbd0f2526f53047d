import { shallowRef } from 'vue'
import { currentInstallation, onOtherInstallation } from '@/link/installation/current'
import { isSame } from '@/program/model/fields'
import type { Page } from '@/screens/installation/frame/use-page'
import { Handled } from '@/shared/waiting/handled'
import { CURVE_TABLES, type CurveTableName, type WelderParameter } from '@/shared/wire/welder'
import { storeParameter } from '../settings'
import { readRecords, storeRecords, type CurveRecord } from './records'

/** Opens the curve editor, and stores what it gives back. Call it in `setup`. */
export function useCurves(page: Page<{ parameter: WelderParameter }>) {
  /** Set while the editor is open. */
  const loaded = shallowRef<CurveRecord[]>()
  onOtherInstallation(() => (loaded.value = undefined))

  async function store(before: CurveRecord[], edited: CurveRecord[], parameter: WelderParameter) {
    const { stored, tookAny, tookAll } = await storeRecords(before, edited)
    // The editor stays open with what wasn't taken, unless the operator has closed it meanwhile.
    if (loaded.value === before) loaded.value = tookAll ? undefined : stored
    if (!tookAny) throw new Handled('The box took none of the curves')

    const chosen = before.find(({ welder_name }) => welder_name === parameter.welder_type)
    const now = chosen && stored.find(({ id }) => id === chosen.id)
    const welder_type = now?.welder_name ?? parameter.welder_type
    // The installation has changed, also if this is refused.
    if (welder_type !== parameter.welder_type)
      await storeParameter({ ...parameter, welder_type }).catch(() => {})
  }

  return {
    loaded,
    /** The tab stays from one opening to the next. */
    table: shallowRef<CurveTableName>(CURVE_TABLES[0]),

    async open() {
      const meant = currentInstallation.value
      const records = await readRecords().catch(() => [])
      if (currentInstallation.value === meant) loaded.value = records
    },

    /** With the edited records after Confirm. The editor stays open if the operator keeps his program running. */
    async close(edited?: CurveRecord[]) {
      const before = loaded.value!
      if (edited && !isSame(edited, before))
        return page.change(({ parameter }) => store(before, edited, parameter))
      loaded.value = undefined
      if (edited) await page.reload()
    },
  }
}
