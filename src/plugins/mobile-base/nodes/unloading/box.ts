/*
 * Builds the script of an unloading node. Everything it writes sits in one `if` block on
 * `deliverIfFull` for the node's station, so the notice, the bin replacement and the bin states go
 * together or not at all.
 */
import { inBox } from '@box/kinds'
import { callOf } from '@box/script/quote'
import { everyNode } from '@/program/model/outline'
import { valuesOf } from '@/program/model/values'
import type { TextKey } from '@/texts/rows'
import { writeBinState } from '../picking/box'
import picking from '../picking/kind'
import unloading from './kind'

const NOTICE: TextKey[] = [
  'Waiting for Manual Bin Replacement',
  'Device has reached the target station. Replace the empty bin promptly, ensure a safe environment, then click Confirm to resume operation.',
]

export default inBox(unloading, {
  script(v, lua) {
    // Disabled picking nodes are left out, so no `writeBinState` call is written for them.
    const pickings = everyNode(lua.nodes).filter(
      ({ labelName, disabled }) => labelName === picking.type.document && !disabled,
    )
    lua.block(`if ${callOf('deliverIfFull', v.unload_station)} then`, () => {
      lua.call('popupTranslated', ...NOTICE)
      lua.call('replaceBin')
      for (const node of pickings) writeBinState(valuesOf(node, picking), lua, false)
    })
  },
})
