/*
 * Writes a switch in three parts: its expression evaluated once into `_switched`, the steps that
 * aren't branches, then the branches with the default case last, wherever it stands among the
 * steps.
 */
import { inBox } from '@box/kinds'
import switchNode from './kind'

export default inBox(switchNode, {
  script(v, lua) {
    const all = (type: string) => lua.steps.filter(({ labelName }) => labelName === type)
    const branches = [...all('Case'), ...all('DefaultCase')]
    // The block keeps the local `_switched` to this switch, so a nested switch can declare its
    // own.
    lua.block('do', () => {
      lua.line(`local _switched = ${lua.expression(v.expression)}`)
      lua.children(lua.steps.filter((node) => !branches.includes(node)))
      lua.branches(branches)
    })
  },
})
