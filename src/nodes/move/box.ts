import { inBox } from '@box/kinds'
import { toolAt, toolChoiceOf } from '@box/script/moves'
import move from './kind'
import { reset } from './reset'

// The waypoints take their kind of motion from the Move.
export default inBox(move, {
  script(v, lua) {
    const [own, outer] = [toolChoiceOf(v), toolAt(lua.at)]
    lua.call('useTool', own)
    if (own === outer) lua.children()
    else lua.leaving('useTool', outer, lua.children)
  },
  functions: ({ tree }) => ({
    'MoveNode.reset'(id) {
      tree.edit((draft) => reset(draft, tree.at(id).id))
      return true
    },
  }),
})
