import { inBox } from '@box/kinds'
import until from './kind'
import { offeredAt, setAction } from './rules'

// `writeMove` writes the condition, together with the move that it ends.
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
