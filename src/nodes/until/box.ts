import { inBox } from '@box/kinds'
import until from './kind'
import { offeredAt, setAction } from './rules'

// Its condition is written with the move that it ends: see `writeMove`.
export default inBox(until, {
  script: (_, lua) => lua.children(),
  functions: ({ tree }) => ({
    'UntilNode.getActionType': (id) => offeredAt(tree.at(id)),
    'UntilNode.addAction'(id, operation) {
      tree.edit((draft) => setAction(draft, tree.at(id).id, operation === 'CREATE'))
      return true
    },
  }),
})
