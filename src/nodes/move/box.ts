import { inBox } from '@box/kinds'
import move, { freshValues } from './kind'

// Its waypoints take their kind of motion from it.
export default inBox(move, {
  script: (_, lua) => lua.children(),
  functions: ({ tree }) => ({
    'MoveNode.reset'(id) {
      tree.edit((draft) => draft.set(tree.at(id).id, freshValues(draft.world)))
      return true
    },
  }),
})
