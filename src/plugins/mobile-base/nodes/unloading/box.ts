import { inBox } from '@box/kinds'
import { callOf } from '@box/script/quote'
import { everyNode } from '@/program/model/outline'
import { valuesOf } from '@/program/model/values'
import { writeBinState } from '../picking/box'
import picking from '../picking/kind'
import unloading from './kind'

export default inBox(unloading, {
  script(v, lua) {
    const pickings = everyNode(lua.nodes).filter(
      ({ labelName, disabled }) => labelName === picking.type.document && !disabled,
    )
    lua.block(`if ${callOf('unloadIfFull', v.unload_station)} then`, () => {
      for (const node of pickings) writeBinState(valuesOf(node, picking), lua, false)
    })
  },
})
