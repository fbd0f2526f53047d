import { inBox } from '@box/kinds'
import { quote } from '@box/script/quote'
import subProgram from './kind'

export default inBox(subProgram, {
  isLabelInside: true,
  script(v, lua) {
    lua.routine(`subPrograms[${quote(v.subProg)}] = function()`, () => {
      lua.label()
      lua.children()
    })
  },
})
